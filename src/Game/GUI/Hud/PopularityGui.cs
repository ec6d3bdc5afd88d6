/*
 * Draws the player's popularity against the maximum of the porch's present level and leads to the
 * next level once that is reached. Init takes the porch and the surrounding dialog, draws without
 * animation and then listens to the resource, so that later changes arrive through OnChanged and
 * move the bar softly. Refresh settles IsLevelUp, on which TryLevelUp relies; a click that comes
 * too early shows the prize instead.
 */
namespace VazuZududuv;

/// <summary>How well the porch speaks of the player. Its present can be taken once the bar is seen to be full.</summary>
public class PopularityGui : EntityListener<ResourceView>, IGuiBehaviour
{
    const float ThrobScale = 1.2f;
    const float ThrobSeconds = 0.33f;

    [Field] SceneObject popularityRectTransform = null!;
    [Field] ProgressBar _bar = null!;
    [Field] Label _valueText = null!;
    [Field] SceneObject _maxMark = null!;
    [Field] Label popularityLevelText = null!;
    [Field] Label _titleText = null!;
    [Field] Button _popularityButton = null!;
    [Field] Image _giftImage = null!;

    Entity _porch;
    WindowBehaviour _dialog = null!;
    Action? _onLevelUp;

    /// <summary>Where its icons land.</summary>
    public SceneObject PopularityRectTransform => popularityRectTransform;

    public bool IsLevelUp { get; private set; }

    static Guid Popularity => Game.Settings.Resources.Popularity;

    Balance.Match3.PopularityLevel Design => Porch.Design.PopularityLevels[Porch.PopularityLevel(_porch)];

    public static string TitleOf(int level) => Strings.Get("gui/match3/popularity/" + Porch.Design.PopularityLevels[level].id);

    protected override void OnCreated() => _popularityButton.Init(OnRewardClick, addDefaultSound: true);

    public void Init(Entity entity, WindowBehaviour dialog, Action? onLevelUp)
    {
        (_porch, _dialog, _onLevelUp) = (entity, dialog, onLevelUp);
        Refresh(soft: false);
        ListenEntity = Resource.GetEntity(Popularity, init: true);
    }

    protected override void OnChanged(ResourceView value) => Refresh(soft: true);

    void Refresh(bool soft)
    {
        // A porch without this component leaves everything as it was, IsLevelUp included.
        if (!_porch.Match(out Match3 circle))
            return;
        var isLast = Porch.IsMostPopular(_porch);
        // On the last level the bar is simply drawn full, as 100 of 100. isFull leaves this case
        // out, so no level-up is offered there.
        var (value, maximum) = isLast ? (100, 100) : (Resource.GetValueView(Popularity), Design.PopularityMax);
        _valueText.Object.Active = _popularityButton.Object.Active = !isLast;
        _maxMark.Active = isLast;
        _bar.SetValues(value, maximum, soft, soft);
        (popularityLevelText.Text, _titleText.Text) = (Strings.Number(circle.Level + 1), TitleOf(circle.Level));

        var isFull = !isLast && value >= maximum;
        if (!isFull)
            GiftMotion.Rest(_giftImage);
        else if (!IsLevelUp)
            GiftMotion.Throb(_giftImage, ThrobScale, ThrobSeconds);
        // Set last, because the check above needs the old value: with a maximum of 50, the values
        // 49, 50 and 51 start the throbbing at 50 only.
        IsLevelUp = isFull;
    }

    void OnRewardClick()
    {
        if (!TryLevelUp())
            PorchGui.ShowPrize(Design.Reward, _popularityButton);
    }

    /// <summary>
    /// The answer rests on the last Refresh. When it is false nothing has been opened or closed,
    /// and the caller may do something else.
    /// </summary>
    public bool TryLevelUp()
    {
        if (!IsLevelUp)
            return false;
        _dialog.Close();
        SingletonWindowBehaviour.GetInstance<Match3LevelDialog>().Open(_porch, _onLevelUp);
        return true;
    }
}
