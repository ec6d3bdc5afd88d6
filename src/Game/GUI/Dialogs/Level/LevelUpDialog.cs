using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Celebrates one new level: first what it took, then what it unlocks and brings. The reward is paid when the dialog
/// closes, in whatever way.
/// </summary>
public class LevelUpDialog : WindowBehaviour
{
    /// <summary>Seconds in which the field is seen as the new level finds it.</summary>
    const float Countdown = 1.5f;

    const float RevealAfter = 1;
    const float NewNumberAfter = 1.5f;
    const float SlotGap = 0.15f;
    const float FadeSeconds = 0.2f;

    /// <summary>A long row of cards shrinks this far to be seen whole. Beyond that it scrolls.</summary>
    const float SmallestCards = 0.78f;

    /// <summary>Content that high levels need, and that a new player doesn't download.</summary>
    const string LateBundle = "old";

    /// <summary>Seconds until it opens; below 0 none is due.</summary>
    public static float ShowLevelUp = -1;

    /// <summary>A celebration is due or open. It holds back new quests.</summary>
    public static bool WaitForLevelUp;

    [Field] RequirementsForLevelUpDialog requirementsForLevelUpDialog = null!;
    [Field] LevelHeader _header = null!;
    [Field] Label _title = null!;
    [Field] SceneObject _starParticles = null!;
    [Field] SceneObject _raysParticles = null!;
    [Field] CanvasGroup _canvasGroup = null!;
    [Field] SceneObject _unlocks = null!;
    [Field] ScrollView _newObjectsScroll = null!;
    [Field] SceneObject _newObjectsContainer = null!;
    [Field] SceneObject _resourcesContainer = null!;
    [Field] SceneObject _rewardContainer = null!;
    [Field] LevelUpItemSlot _objectSlot = null!;
    [Field] LevelUpResourceSlot _resourceSlot = null!;
    [Field] LevelUpRewardResource _rewardSlot = null!;
    [Field] Image _separator = null!;
    [Field] Label rewardText = null!;
    [Field] CanvasGroup _buttonCanvas = null!;
    [Field] Button _continueButton = null!;

    /// <summary>Until it has been open it asks again whenever the queue has lost it, as on the way to another island.</summary>
    bool _needToShow;
    List<Entity> _newEntities = [];
    List<Entity> _resourceEntities = [];
    ItemsSet _reward = [];
    int _newLevelNumber;

    public int Level => _newLevelNumber;

    /// <summary>Celebrations that the last run didn't get to are due again.</summary>
    public static void Initialize()
    {
        Forget();
        if (LevelRewards.Owed.Count > 0)
            (ShowLevelUp, WaitForLevelUp) = (0, true);
    }

    /// <summary>It takes the screen in a moment, so nothing should begin there unasked.</summary>
    public static bool IsAboutToOpen => ShowLevelUp >= 0 && Game.Tutorial?.IsTutorialActive() != true;

    public static void Forget() => (ShowLevelUp, WaitForLevelUp) = (-1, false);

    public static void Schedule() => (ShowLevelUp, WaitForLevelUp) = (Countdown, true);

    protected override void OnCreated() => _continueButton.Init(CollectReward, addDefaultSound: true);

    public void Add(int level)
    {
        (_newLevelNumber, _reward, _needToShow) = (level, LevelRewards.Of(level), true);
        (_newEntities, _resourceEntities) = (LevelUnlocks.Objects(level), LevelUnlocks.Resources(level));
        var threshold = Game.BalanceManager.Profile.GetXpForLevelUp(level - 1);
        _header.Show(level - 1, threshold, threshold);
        _canvasGroup.Alpha = _buttonCanvas.Alpha = 0;
        Utils.SetAlpha(rewardText, 0);
        Utils.SetAlpha(_separator, 0);
        ShowSecondPage(false);
        Show();
    }

    public void Show() => Enqueue(WindowPriority.Low);

    /// <summary>It stays, and asks again.</summary>
    protected override void OnDroppedFromQueue() { }

    protected override void OnFrame()
    {
        if (_needToShow && Game.Gui?.WindowManager is { } windows && !windows.HasOpen() && !windows.HasAnyWindowInQueue())
            Show();
    }

    protected override void OnOpen()
    {
        _needToShow = false;
        // What is still in the air would cross the words, on its way to counters that are gone.
        Game.Gui!.DropProfit.Cancel();
        Game.FieldView?.Gui?.Hide(includeResource: true);
        requirementsForLevelUpDialog.Initialize(_newLevelNumber - 1, LevelHeader.ExperienceAt(_newLevelNumber - 1), ShowNewLevelData);
    }

    void ShowSecondPage(bool isShown) =>
        _title.Object.Active = _canvasGroup.Object.Active = _buttonCanvas.Object.Active = _starParticles.Active = _raysParticles.Active = isShown;

    void ShowNewLevelData()
    {
        Game.Gui!.HideQuestTooltips();
        Game.Settings.Sounds.Game.NewLevel.Play(fadeIn: true);
        ShowSecondPage(true);
        Motion.Pop([_title]);
        _raysParticles.LocalScale = new Vector3(0, 0, 1);
        _raysParticles.ScaleTo(1, RevealAfter).Ease(EaseKind.CubicOut);
        Own(Game.CallAfterSecondsOld(RevealAfter, Reveal));
        Own(Game.CallAfterSecondsOld(NewNumberAfter, () => _header.Rise(_newLevelNumber, LevelHeader.ExperienceAt(_newLevelNumber))));
    }

    void Reveal()
    {
        _canvasGroup.FadeTo(1, 0.8f).Ease(EaseKind.SineOut);
        var objects = _newObjectsContainer.Fill(_objectSlot, _newEntities, (slot, entity) => slot.Initialize(entity, entity.Has<Island>(), 0, _newLevelNumber));
        var resources = _resourcesContainer.Fill(_resourceSlot, _resourceEntities, static (slot, entity) => slot.Initialize(entity));
        var rewards = _rewardContainer.Fill(_rewardSlot, _reward.Values, static (slot, reward) => slot.Initialize(reward));
        (_newObjectsContainer.Active, _resourcesContainer.Active) = (objects.Count > 0, resources.Count > 0);
        FitCards(objects.Count + resources.Count);

        // A beat of rest follows each group.
        var time = ShowInTurn(resources, ShowInTurn(objects, 0) + SlotGap) + SlotGap;
        _separator.FadeTo(1, FadeSeconds).Delay(time);
        rewardText.FadeTo(1, FadeSeconds).Delay(time);
        _buttonCanvas.FadeTo(1, FadeSeconds).Delay(ShowInTurn(rewards, time) + SlotGap);
    }

    /// <returns>When the turn after the last one comes.</returns>
    static float ShowInTurn(IReadOnlyList<LevelUpSlot> slots, float start)
    {
        for (var i = 0; i < slots.Count; i++)
            slots[i].Show(start + i * SlotGap);
        return start + slots.Count * SlotGap;
    }

    /// <summary>Few cards stand in the middle. Without any, the rewards move up in their place.</summary>
    void FitCards(int count)
    {
        _unlocks.Active = count > 0;
        var (view, content) = (_newObjectsScroll.Object, _newObjectsScroll.Content!);
        var wanted = count * (_objectSlot.Object.Gui!.Size.X + content.Get<HorizontalLayout>()!.Spacing);
        var scale = Math.Clamp(view.Gui!.Size.X / wanted, SmallestCards, 1);
        view.LocalScale = new Vector3(scale, scale, 1);
        view.Gui.SizeDelta = view.Gui.SizeDelta with { X = view.Gui.Size.X / scale };
        content.Get<LayoutElement>()!.Minimum = new Vector2(view.Gui.Size.X, 0);
    }

    public void CollectReward()
    {
        if (_buttonCanvas.Alpha > 0)
            Close();
    }

    protected override void OnClosing()
    {
        Game.FieldView?.Gui?.Show();
        foreach (var (resource, count) in LevelRewards.Pay(_newLevelNumber))
            Game.Gui?.DropProfit.Drop(Object.Position, resource, count);
        Game.FieldView?.Gui?.UpdateBombButton();
        World.CheckQuestsSoon();
        if (Game.PlayerProfile.GetPlayerLevel() >= Game.Settings.Addressable.BaseMaxLevel && AddressableResources.GetDownloadSize(LateBundle) > 0)
            Game.DownLoadBundle(LateBundle);
        WaitForLevelUp = LevelRewards.Owed.Count > 0;
    }
}
