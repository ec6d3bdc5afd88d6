using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Celebrates a reward. The player has it from the moment the dialog is asked to open, however long it then waits for its
/// turn. The counters get it when the dialog closes, in whatever way.
/// </summary>
public class RevenueDialog : WindowBehaviour
{
    /// <summary>More rewards than these stand in two rows.</summary>
    const int OneRow = 7;

    /// <summary>Longer rows shrink.</summary>
    const float LongestRow = 8;

    [Field] RewardRaysAnimation? _rays;
    [Field] Label? description;
    [Field] VerticalLayout _rewardContainer = null!;
    [Field] HorizontalLayout _rowTemplate = null!;
    [Field] ResourceCountGui _counterTemplate = null!;
    [Field] CanvasGroup _buttons = null!;
    [Field] Button _continueButton = null!;

    /// <summary>The two that take its place when an ad can double the reward.</summary>
    [Field] SceneObject _continueButtons = null!;
    [Field] Button _X1Button = null!;
    [Field] Button _X2Button = null!;
    [Field] Sprite _energySprite = null!;
    [Field] Sprite _hardSprite = null!;
    [Field] float _sloatInitialDelay = 1;
    [Field] float _sloatDelay = 0.18f;

    Dictionary<Guid, int> reward = [];
    IReadOnlyList<Sprite> sprites = [];
    Analytics.Source _reason;
    IncomeSource _incomeSource;
    bool _addReward;
    bool _x2mode;

    /// <summary>How many times the player has got the reward without the counters showing it.</summary>
    int _unshown;

    protected override bool IsWorthKeeping => _x2mode;

    protected override void OnCreated()
    {
        _continueButton.Init(OnGetClick, addDefaultSound: true);
        _X1Button.Init(OnX1Click, addDefaultSound: true);
        _X2Button.Init(OnX2Click, addDefaultSound: true);
    }

    public void Open(ItemsSet reward, string? text, Analytics.Source reason, IncomeSource incomeSource, bool addReward, WindowPriority priority, bool x2mode = false) =>
        Open(Resource.ToCounts(reward), null, text, reason, incomeSource, addReward, priority, x2mode);

    /// <param name="sprites">Rewards that are no resources, and are only shown.</param>
    /// <param name="addReward">The player doesn't have it yet.</param>
    /// <param name="x2mode">An ad can double it.</param>
    public void Open(
        IReadOnlyDictionary<Guid, int>? reward, IReadOnlyList<Sprite>? sprites, string? text, Analytics.Source reason, IncomeSource incomeSource,
        bool addReward, WindowPriority priority, bool x2mode = false)
    {
        (this.reward, this.sprites) = (reward == null ? [] : new(reward), sprites ?? []);
        (_reason, _incomeSource, _addReward, _x2mode) = (reason, incomeSource, addReward, x2mode);
        description?.Text = text ?? "";
        if (Count > 0)
            AddRewardModel();
        Enqueue(priority);
    }

    int Count => reward.Count + sprites.Count;

    void AddRewardModel()
    {
        if (!_addReward)
            return;
        Resource.Add(reward, _reason, _incomeSource, UpdateMode.Model);
        _unshown++;
        Game.Save();
    }

    protected override void OnOpen()
    {
        Game.FieldView?.Gui?.Hide(includeResource: true);
        if (Count == 0)
        {
            Close(hard: true);
            return;
        }
        Game.Settings.Sounds.Gui.OpenRewardWindow.Play();
        _rays?.Show(_sloatInitialDelay);
        _buttons.Object.Active = false;

        var counters = MakeCounters();
        foreach (var (counter, (resource, count)) in counters.Zip(reward))
            Fill(counter, resource, count);
        foreach (var (counter, sprite) in counters.Skip(reward.Count).Zip(sprites))
            counter.Initialize(sprite, 0, needX: false, needValue: false);
        for (var i = 0; i < counters.Count; i++)
            PopIn(counters[i].Object, _sloatInitialDelay + i * _sloatDelay);
        Own(Game.CallAfterSecondsOld(2 * _sloatInitialDelay + counters.Count * _sloatDelay, ShowButtons));
    }

    /// <summary>A second row makes the dialog that much taller.</summary>
    List<ResourceCountGui> MakeCounters()
    {
        var perRow = Count > OneRow ? (Count + 1) / 2 : Count;
        var counters = new List<ResourceCountGui>();
        var rows = _rewardContainer.Object.Fill(_rowTemplate, Enumerable.Range(0, Count).Chunk(perRow),
            (row, places) => counters.AddRange(row.Object.Fill(_counterTemplate, places, static (_, _) => { })));
        var more = new Vector2(0, (rows.Count - 1) * (_rowTemplate.Object.Gui!.Size.Y + _rewardContainer.Spacing));
        _rewardContainer.Object.Gui!.SizeDelta += more;
        _rewardContainer.Object.LocalScale = new Vector3(Math.Min(LongestRow / perRow, 1));
        Object.Gui!.SizeDelta += more;
        return counters;
    }

    void Fill(ResourceCountGui counter, Guid resource, int count)
    {
        var known = Game.Settings.Resources;
        if (resource == known.Energy || resource == known.Hard)
            counter.Initialize(resource == known.Energy ? _energySprite : _hardSprite, ResourcesSettings.CreateResourceMeta(resource, count), needX: false);
        else
            counter.Initialize(resource, count, needX: false);
    }

    /// <summary>The tween is the dialog's, so that it doesn't follow the counter into the pool.</summary>
    void PopIn(SceneObject counter, float delay)
    {
        counter.LocalScale = new Vector3(0, 0, 1);
        this.To(() => counter.LocalScale, scale => counter.LocalScale = scale, Vector3.One, 0.9f).Delay(delay).Ease(Engine.Ease.Elastic(1.5f, 0.6f));
    }

    void ShowButtons()
    {
        _buttons.Object.Active = true;
        _buttons.Alpha = 0;
        _buttons.FadeTo(1);
        _continueButtons.Active = _x2mode && Game.AdvertisingManager.GetPlacementState(AdvertisingPlacementType.X2, out _, true).IsAvailable();
        _continueButton.Object.Active = !_continueButtons.Active;
    }

    public void OnGetClick() => Take(_continueButton.Object.Position);

    public void OnX1Click() => Take(_X1Button.Object.Position);

    public void OnX2Click()
    {
        var start = _X2Button.Object.Position;
        Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.X2, () =>
        {
            AddRewardModel();
            Take(start);
        });
    }

    /// <summary>An ad may pay out after the dialog has gone.</summary>
    void Take(Vector3 start)
    {
        AddRewardView(start);
        if (this.Exists())
            Close();
    }

    void AddRewardView(Vector3 start)
    {
        if (_unshown > 0)
            foreach (var (resource, count) in reward)
                Game.Gui?.DropProfit.Fly(start, resource, count * _unshown);
        _unshown = 0;
        Game.FieldView?.Gui?.UpdateBombButton();
    }

    protected override void OnClosing()
    {
        Game.FieldView?.Gui?.Show();
        AddRewardView(_rewardContainer.Object.Position);
    }
}
