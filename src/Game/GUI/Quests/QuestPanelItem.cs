/*
 * Binds a pooled button to one quest entity, from its entrance to its return to the pool. Show
 * sets the entity and its settings, which the taps, the tooltip and the reward then read. A
 * finished quest goes through Hide, which waits, shrinks the item and ends in OnClose; Close gets
 * there at once. OnClose clears both references, so delayed work has to check that the item still
 * serves the same quest.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A running quest at the edge of the screen: who asks, and for what.</summary>
public class QuestPanelItem : Behaviour, IViewComponent, IGuiBehaviour, IPointerDownHandler, IPointerUpHandler
{
    const float _showDuration = 0.8f;
    /// <summary>
    /// Shorter than the delay below: the tooltip of a finished quest starts to fade after 2
    /// seconds, and the item shrinks only after 3.
    /// </summary>
    const float _tooltipDoneDuration = 2;
    const float _completeDelay = 3;
    const float _completeHideDuration = 0.6f;
    const float _upScale = 1.22f;
    const float RewardDelay = 0.5f;

    [Field] EntityImage _questIcon = null!;
    [Field] EntityImage _portrait = null!;
    [Field] SceneObject _scaleTransform = null!;
    [Field] SceneObject _needConfirm = null!;
    [Field] SceneObject _goalDish = null!;
    [Field] SceneObject _doneMark = null!;
    [Field] SceneObject _doneRays = null!;

    readonly CompositeDisposable _disposable = new();
    Button _button = null!;
    Entity _entity;
    QuestSettings? _quest;
    Tween? _highlightSequence;
    long _shownFrame;

    /// <summary>
    /// The mark's own active state is the only record that the quest is finished, so switching the
    /// mark also changes how taps and Hide behave.
    /// </summary>
    bool IsDone { get => _doneMark.Active; set => _doneMark.Active = _doneRays.Active = value; }

    protected override void OnCreated()
    {
        _button = Object.Get<Button>()!;
        // No default sound, because OnButtonClick plays one itself, and only when it opens the
        // tooltip.
        _button.Init(OnButtonClick, addDefaultSound: false);
    }

    public void Show(Entity entity)
    {
        _entity = entity;
        _quest = entity.Match(out QuestRuntime runtime) ? runtime.Quest as QuestSettings : null;
        _button.Object.Name = _quest?.ID ?? nameof(QuestPanelItem);
        // A reused instance may still carry the done mark of its previous quest.
        IsDone = false;
        ShowPictures();
        ShowConfirmMark(entity.Has<NeedConfirm>());

        (Object.LocalScale, _scaleTransform.LocalScale) = (Vector3.Zero, Vector3.One);
        Object.ScaleTo(1, _showDuration).Ease(EaseKind.BounceOut);
        GoToTop();
    }

    /// <summary>Of those that come together, as after a start, the later in the story stands higher: that is how they came the first time.</summary>
    void GoToTop()
    {
        _shownFrame = Engine.Stage.Frame;
        // Counts the items of this frame that belong above this one. If quests 2, 0 and 1 are
        // shown in that order, they get the indices 0, 1 and 1, and the column reads 2, 1, 0.
        // Items from earlier frames don't count and are pushed down.
        Object.SiblingIndex = Object.Parent!.GetAllInChildren<QuestPanelItem>(includeInactive: true)
            .Count(other => other._shownFrame == _shownFrame && other.PlaceInStory > PlaceInStory);
    }

    /// <summary>
    /// A quest that isn't among the definitions, or a null one, counts past them all and so ranks
    /// as the latest.
    /// </summary>
    int PlaceInStory => Game.Quests.Definitions.TakeWhile(quest => quest != _quest).Count();

    /// <summary>The goal shown is the first that is left. Where the quest has no face, the goal takes its place.</summary>
    void ShowPictures()
    {
        var goal = _quest?.Goals.FirstOrDefault(static goal => !goal.IsCompleted) ?? _quest?.Goals.LastOrDefault();
        var speaker = _quest?.FindFace();
        _portrait.Init(speaker ?? Guid.Empty);
        _goalDish.Active = goal != null && speaker != null;
        _portrait.Object.LocalScale = new Vector3(speaker != null ? 1 : 0.65f);
        // Has to follow the portrait's Init, because without a speaker the goal's icon goes into
        // that same image.
        goal?.SetIcon(speaker != null ? _questIcon : _portrait);
    }

    void ShowConfirmMark(bool isShown)
    {
        // The sequence loops without end and may be stopped in mid-swing, hence the reset of scale
        // and angle on the next line.
        _highlightSequence?.Stop();
        (_needConfirm.Active, _needConfirm.LocalScale, _needConfirm.LocalAngle) = (isShown, Vector3.One, 0);
        if (!isShown)
            return;
        _highlightSequence = TweenSequence.Start(_needConfirm)
            .Pause(5)
            .Append(_needConfirm.ScaleTo(1.2f, 0.4f).Ease(EaseKind.SineOut))
            .Join(_needConfirm.TurnTo(-12, 0.3f).Delay(0.2f).Ease(EaseKind.CubicInOut).Loops(2, LoopMode.BackAndForth))
            .Append(_needConfirm.ScaleTo(1, 0.4f).Ease(EaseKind.SineOut))
            .Loops(-1);
    }

    // ---- taps

    public void OnPointerDown(PointerEvent pointer) => Press(_upScale, 0.2f, EaseKind.ExpoOut);

    public void OnPointerUp(PointerEvent pointer) => Press(1, 0.4f, EaseKind.BounceOut);

    /// <summary>
    /// Works on the inner transform, so that a press doesn't disturb the entrance and shrinking
    /// tweens, which scale Object itself.
    /// </summary>
    void Press(float scale, float seconds, EaseKind ease)
    {
        Tween.StopAll(_scaleTransform);
        _scaleTransform.ScaleTo(scale, seconds).Ease(ease);
    }

    /// <summary>
    /// An open tooltip is closed before anything else is considered. Only then does an unconfirmed
    /// quest start its dialog; a finished one shows its tooltip instead.
    /// </summary>
    public void OnButtonClick()
    {
        if (_entity.Has<QuestTooltip>() && _entity.Match(out QuestTooltip tooltip))
        {
            tooltip.Hide();
        }
        else if (_entity.Has<NeedConfirm>() && _quest != null && !IsDone)
        {
            ShowConfirmMark(false);
            Game.Quests.QuestDialogQueue.AddDialog(new QuestDialog(_quest.ActionsStart, _entity), startDialog: true);
        }
        else
        {
            ShowTooltip();
            Game.Settings.Sounds.Gui.OpenQuest.Play();
        }
    }

    // ---- the tooltip

    public void MarkTooltipNeeded()
    {
        if (!IsDone)
            _entity.Set(new NeedTooltip());
    }

    public void ShowTooltip() => ShowTooltip(QuestTooltip._defaultActiveDuration, IsDone);

    public void ShowTooltip(float duration, bool isDone)
    {
        if (Game.FieldView?.Gui is not { } hud)
            return;
        ShowPictures();
        // An open tooltip is only refreshed and keeps its own duration, so the one passed in is
        // ignored. A finished quest opens it afresh, to show the done state.
        if (!isDone && _entity.Match(out QuestTooltip tooltip))
        {
            tooltip.CountUp();
            return;
        }
        ScrollPanel();
        Pool.GetInstance(Game.Gui!.QuestTooltip, hud.QuestPanel.TooltipContainer).Show(_entity, Object, duration, isDone);
    }

    /// <summary>
    /// Needs the HUD to exist; ShowTooltip checks that before calling.
    /// </summary>
    public void ScrollPanel() => Utils.ScrollToY(Game.FieldView!.Gui!.QuestPanel.ScrollRect, Object, center: false, fast: false);

    /// <summary>Points at the first goal that is left, unless the tooltip has just done so.</summary>
    public void ShowGoalIfNeeded()
    {
        var windows = Game.Gui!.WindowManager;
        if (_quest is not { ShowTarget: true } || _entity.Has<NeedConfirm>() || _entity.Has<HighlightGoal>() || windows.HasAnyWindowInQueue() || windows.HasOpen())
            return;
        if (!(_entity.Has<QuestTooltip>() && _entity.Match(out QuestTooltip tooltip) && tooltip.HasPointed))
            _quest.Goals.FirstOrDefault(static goal => !goal.IsCompleted)?.ShowHintsUnasked();
    }

    // ---- the end

    /// <summary>The reward is the player's already. Should the item be gone before it flies, the counters catch up by themselves.</summary>
    public void DropProfit()
    {
        if (_quest is not { RewardItemsSet: { Count: > 0 } reward } quest)
            return;
        var flights = Game.Gui!.DropProfit;
        flights.After(RewardDelay, () =>
        {
            // During the delay the item may have been closed or given to another quest, and the
            // reward would then fly from the wrong place.
            if (IsRunning && _quest == quest)
                flights.DropItemsSet(Object.Position, reward, isDoubleDrop: false);
        });
    }

    /// <summary>The quest is finished: the item says so for a moment, and goes.</summary>
    public void Hide()
    {
        if (_entity.IsNull)
        {
            Log.Error("empty");
            return;
        }
        // A second call would schedule a second Shrink.
        if (IsDone)
            return;
        IsDone = true;
        ShowConfirmMark(false);
        Motion.Pop([_doneMark.Get<Image>()!]);
        if (_quest is { Goals.Count: > 0 } && QuestTooltip.HasRoomFor(_entity))
            ShowTooltip(_tooltipDoneDuration, isDone: true);
        // Kept in _disposable, so that Close or destruction cancels a shrink that is still
        // waiting.
        _disposable.Add(Game.CallAfterSecondsOld(_completeDelay, Shrink));
    }

    /// <summary>Its height goes with it, so that the items below move up without a jump.</summary>
    void Shrink()
    {
        var rect = Object.Gui!;
        Object.To(() => rect.Size.Y, rect.SetHeight, 0, _completeHideDuration).Ease(EaseKind.ExpoInOut);
        Object.ScaleTo(0, _completeHideDuration).Ease(EaseKind.ExpoInOut).WhenDone(OnClose);
    }

    public void Close()
    {
        // Has to come before OnClose, which drops the entity through which the tooltip is found.
        if (_entity.Has<QuestTooltip>() && _entity.Match(out QuestTooltip tooltip))
            tooltip.Hide();
        OnClose();
    }

    void OnClose()
    {
        // The component is removed while _entity still points at the quest; the next line forgets
        // it.
        _entity.Remove<QuestPanelItem>();
        (_entity, _quest) = (Entity.Null, null);
        // Clear cancels what is pending but leaves the collection usable for the instance's next
        // quest.
        _disposable.Clear();
        ShowConfirmMark(false);
        Tween.StopAll(Object);
        Pool.RecycleInstance(this);
    }

    protected override void OnDestroyed() => _disposable.Clear();
}
