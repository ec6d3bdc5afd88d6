using System.Numerics;
using VazuZududuv.Goals;

namespace VazuZududuv;

/// <summary>A quest's title, goals and reward, beside its item. The quest holds it while it is shown, and only one is.</summary>
public class QuestTooltip : Behaviour, IViewComponent, IGuiBehaviour
{
    public const float _defaultActiveDuration = 3;

    const float _highlightDuration = 1.5f;
    const float _showDuration = 0.4f;
    const float _hideDuration = 0.2f;
    const float ClickIgnorePeriod = 0.5f;
    const float ReadingPeriod = 0.5f;
    const float NoticePeriod = 0.8f;

    static readonly Vector2 _tooltipOffset = new(165, -10);

    [Field] Label _questHeader = null!;
    [Field] SceneObject _goalContainer = null!;
    [Field] QuestGoalSlot _slotPrototypeGoalSlot = null!;
    [Field] SceneObject _rewardContainer = null!;
    [Field] ResourceCountGui _rewardPrototype = null!;
    [Field] SceneObject _rewardRow = null!;
    [Field] Button _button = null!;
    [Field] Image _doneIcon = null!;
    [Field] SceneObject _doneHighlight = null!;

    CanvasGroup _canvasGroup = null!;
    QuestSettings _questSettings = null!;
    Entity _entity;
    SceneObject? _parentTransform;
    List<QuestGoalSlot> _goals = [];
    IDisposable? _autoHide;
    float _activeDuration;
    float _clickIgnoreTimer;
    float _iconDisabledTimer;
    float _noticeTimer;
    bool _hideByClick = true;
    bool _isDone;

    // These two outlast a showing: a tooltip points the way by itself once, and again after each goal that is reached.
    bool _questFollow;
    bool _questFollowHintUsed;

    /// <summary>It has shown a goal's hints since it was opened.</summary>
    public bool HasPointed { get; private set; }

    /// <summary>It has only just opened by itself. A click on it was meant for what lies below, and asks for no way.</summary>
    public bool IsUnnoticed => _noticeTimer > 0;

    /// <summary>The player may be reading another quest's, or be about to press its magnifier.</summary>
    public static bool HasRoomFor(Entity quest) => quest.Has<QuestTooltip>() || !Game.CurrentWorld.Group<QuestTooltip>().HasEntities();

    protected override void OnCreated()
    {
        _canvasGroup = Object.Get<CanvasGroup>()!;
        _button.Init(OnBodyClick, addDefaultSound: true);
    }

    public void Show(Entity entity, SceneObject parent, float activeDuration, bool isDone)
    {
        Game.Gui!.HideQuestTooltips();
        (_entity, _parentTransform, _isDone, _hideByClick, HasPointed) = (entity, parent, isDone, true, false);
        _activeDuration = entity.Has<HighlightGoal>() && !isDone ? _highlightDuration : activeDuration;
        UpdatePosition();
        if (!entity.Match(out Quest quest) || Game.Quests.GetQuestSettings(quest) is not { } settings)
        {
            Log.Warning("TOOLTIP - NO QUEST FIND!");
            _canvasGroup.Alpha = 0;
            Hide();
            return;
        }
        _questSettings = settings;
        entity.Set(this);

        Fill();
        ShowAnimation();
        _clickIgnoreTimer = _iconDisabledTimer = ClickIgnorePeriod;
        _noticeTimer = EventSystem.LastPressed?.IsBelow(parent) == true ? 0 : NoticePeriod;
        Follow(Highlighted);
    }

    /// <summary>A goal is further along. What the player may be about to press stays where it is.</summary>
    public void CountUp()
    {
        foreach (var (slot, goal) in _goals.Zip(_questSettings.Goals))
            slot.Initialize(this, goal, _isDone, goal == Highlighted);
        // In a lesson it stands until it is pressed.
        if (_hideByClick)
            HideLater();
        Follow(Highlighted);
    }

    Goals.Goal? Highlighted => !_isDone && _entity.Match(out HighlightGoal highlight) ? _questSettings.Goals.FirstOrDefault(goal => goal.Guid == highlight.Goal) : null;

    void Fill()
    {
        _questHeader.Text = Strings.Get("quests/" + _questSettings.ID);
        _goals = _goalContainer.Fill(_slotPrototypeGoalSlot, _questSettings.Goals, (slot, goal) => slot.Initialize(this, goal, _isDone, goal == Highlighted));
        _rewardRow.Active = _rewardContainer.Fill(_rewardPrototype, _questSettings.RewardItemsSet.Values, static (slot, reward) => slot.Initialize(reward, needX: false)).Count > 0;
    }

    void ShowAnimation()
    {
        StopMoving();
        HideLater();
        (_canvasGroup.Alpha, _canvasGroup.BlocksRaycasts, Object.LocalScale, Object.LocalAngle) = (0, true, Vector3.UnitY, 6);
        _canvasGroup.FadeTo(1, _showDuration).Ease(EaseKind.ExpoOut);
        Object.ScaleTo(1, _showDuration).Ease(EaseKind.ExpoOut);
        Object.TurnTo(0, 0.5f).Delay(0.2f).Ease(Engine.Ease.Elastic(2.2f, 0.8f));

        _doneIcon.Object.Active = _doneHighlight.Active = _isDone;
        if (!_isDone)
            return;
        Utils.SetAlpha(_doneIcon, 0);
        _doneIcon.Object.LocalScale = Vector3.Zero;
        _doneIcon.FadeTo(1, 0.5f).Delay(0.5f).Ease(EaseKind.SineOut);
        _doneIcon.Object.ScaleTo(1, 0.8f).Delay(0.5f).Ease(Engine.Ease.Elastic(2.5f, 1.5f));
    }

    // ---- pointing the way

    void Follow(Goals.Goal? highlighted)
    {
        if (highlighted != null && _questFollow)
            _questFollowHintUsed = ShowHintByGoal(highlighted);
        _questFollow = !_isDone && IsQuestFollow();
        if (!_questFollow || _questFollowHintUsed)
            return;
        _questFollowHintUsed = true;
        ShowHints();
    }

    /// <summary>One of the goals is found on the field.</summary>
    public bool IsQuestFollow() => _questSettings.Goals.Any(static goal => goal.Type
        is GoalType.CollectResource or GoalType.AccumulateResource or GoalType.RemoveObstacle or GoalType.RemoveSpecificObstacle
        or GoalType.RestoreObject or GoalType.RestoreFullObject);

    public void ShowHints()
    {
        foreach (var goal in _questSettings.Goals)
            if (ShowHintByGoal(goal))
                return;
    }

    public bool ShowHintByGoal(Goals.Goal goal)
    {
        if (goal.IsCompleted)
            return false;
        HasPointed = true;
        goal.ShowHintsUnasked();
        return true;
    }

    void OnBodyClick()
    {
        if (!_isDone && !IsUnnoticed)
            _goals.FirstOrDefault(static slot => !slot.IsDone)?.DoClick();
        Hide();
    }

    // ---- staying and going

    protected override void OnFrame()
    {
        if (_parentTransform == null)
            return;
        _clickIgnoreTimer -= Time.Delta;
        _noticeTimer -= Time.Delta;
        if (!_parentTransform.IsActive || Game.FieldView?.Gui is not { IsHidden: false })
            _iconDisabledTimer -= Time.Delta;

        // A tap on the item is the item's to answer.
        var isTappedAway = _clickIgnoreTimer <= 0 && _hideByClick && !_isDone && Input.PressWentUp && !IsUnderPointer(_button.Object) && !IsUnderPointer(_parentTransform);
        if (isTappedAway || _iconDisabledTimer < 0)
            Hide();
    }

    protected override void OnFrameEnd() => UpdatePosition();

    static bool IsUnderPointer(SceneObject element) => element.Gui!.Rect.Contains(element.Gui.ScreenToLocal(Input.MousePosition));

    public void UpdatePosition()
    {
        if (_parentTransform is not { IsActive: true })
            return;
        var place = Object.Parent!.WorldToLocal(_parentTransform.Gui!.WorldRect.Center) + _tooltipOffset;

        // It doesn't follow an item that the list carries out of the window.
        var foot = Object.Parent.Gui!.ScreenToLocal(Vector2.Zero).Y;
        place.Y = Math.Max(place.Y, foot - _button.Object.LocalPosition.Y + _button.Object.Gui!.Rect.Height);
        Object.LocalPosition = new Vector3(place, 0);
    }

    void HideLater()
    {
        CancelAutoHide();
        _autoHide = Game.CallAfterSecondsOld(_activeDuration, HideUnlessRead);
    }

    /// <summary>It lasts for as long as the pointer rests on it or on its item.</summary>
    void HideUnlessRead()
    {
        if (!_isDone && _parentTransform != null && (IsUnderPointer(_button.Object) || IsUnderPointer(_parentTransform)))
            _autoHide = Game.CallAfterSecondsOld(ReadingPeriod, HideUnlessRead);
        else
            Hide();
    }

    public void SetHideByClick(bool value) => _hideByClick = value;

    public void CancelAutoHide() => _autoHide?.Dispose();

    public void Hide()
    {
        if (_parentTransform == null)
            return;
        LetGo();
        _canvasGroup.BlocksRaycasts = false;
        _canvasGroup.FadeTo(0, _hideDuration).Ease(EaseKind.ExpoOut);
        Object.ScaleTo(0, _hideDuration).Ease(EaseKind.ExpoOut).WhenDone(() => Pool.RecycleInstance(this));
    }

    void LetGo()
    {
        _entity.Remove<QuestTooltip>();
        (_entity, _parentTransform, _goals) = (Entity.Null, null, []);
        StopMoving();
    }

    void StopMoving()
    {
        CancelAutoHide();
        foreach (var part in (ReadOnlySpan<Living>)[Object, _canvasGroup, _doneIcon, _doneIcon.Object])
            Tween.StopAll(part);
    }

    protected override void OnDisabled() => CancelAutoHide();
}
