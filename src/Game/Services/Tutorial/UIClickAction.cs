/*
 * Holds the player to one named button or tab until it is clicked. OnBegin finds the element among
 * those registered with Game.Tutorial, frees it from its parents' canvas groups, blocks raycasts
 * around it and puts the overlay on it. A click completes the step, and so does an element that
 * vanishes or goes inactive, which OnUpdate checks. OnEnd takes back the blocks and listeners, and
 * subclasses hook in through the virtual members.
 */
namespace VazuZududuv.Tutorial;

/// <summary>Points at a named button or tab. Nothing else can be touched until it is clicked.</summary>
public class UIClickAction : Tutorial
{
    [Field] public TutorialArrowState ArrowState;
    [Field] float offsetFromEdge;
    [Field] string _buttonName = "";

    SceneObject? _component;
    ScrollView? _scroll;

    public string UIName { get => _buttonName; init => _buttonName = value; }

    protected virtual bool ShowLight => true;

    /// <summary>Brings back an element that has been faded out.</summary>
    protected virtual bool ShowComponent => false;

    /// <summary>Without the overlay nothing would say which button it is.</summary>
    protected override bool IsDisturbed => base.IsDisturbed || !Windows.HasWindowOpenOrQueue(typeof(TutorialDialog));

    protected override void OnBegin()
    {
        _component = Game.Tutorial!.GetButtonByName(_buttonName)?.RectTransform.Object;
        // A TutorialGui is registered only while enabled. If none has this name, the whole lesson
        // ends here, before any touch is blocked.
        if (_component == null)
        {
            Game.Tutorial.FinishTutorial(Lesson);
            return;
        }
        var group = _component.GetOrAdd<CanvasGroup>();
        if (ShowComponent)
        {
            group.FadeTo(1);
            group.BlocksRaycasts = true;
        }
        _component.Parent!.Get<QuestGoalSlot>()?.CancelAutoHide();
        SetExclusive(_component, true);
        SetRaycasts(false);
        // An inactive element gets no listener and no overlay. The next OnUpdate finds it inactive
        // and completes the step.
        if (!_component.IsActive)
            return;

        _component.Get<Button>()?.Clicked += OnButtonClick;
        _component.Get<Tab>()?.AddListener(OnButtonClick);
        // The offset is turned round on the way: a field value of 0.2 reaches the overlay as 0.8.
        Overlay.BeginAction(_component, ShowLight, ArrowState, 1 - offsetFromEdge);
        OnBeginAction();
        // Scrolling could carry the element away from the arrow, so the view is held still and
        // remembered for OnEnd.
        _scroll = _component.GetInParents<ScrollView>();
        _scroll?.Enabled = false;
    }

    /// <summary>The element takes touches although all around it doesn't, and a tooltip that holds it stays.</summary>
    static void SetExclusive(SceneObject element, bool isExclusive)
    {
        element.GetOrAdd<CanvasGroup>().IgnoreParentGroups = isExclusive;
        element.Parent?.Get<QuestGoalSlot>()?.SetHideByClick(!isExclusive);
        element.Parent?.Get<Tooltip>()?.SetHideByClick(!isExclusive);
    }

    void OnButtonClick()
    {
        OnEndAction();
        Complete();
    }

    protected override void OnUpdate()
    {
        if (!_component.Exists() || !_component.IsActive)
            Complete();
    }

    protected override void OnEnd()
    {
        // Comes before the existence check, so touches return even when the element has been
        // destroyed.
        SetRaycasts(true);
        if (_component.Exists())
        {
            // Also runs when OnBegin left early. Removing a handler that was never added does
            // nothing.
            _component.Get<Button>()?.Clicked -= OnButtonClick;
            _component.Get<Tab>()?.RemoveListener();
            SetExclusive(_component, false);
        }
        // Checked apart from the element, because the scroll view can outlive a button destroyed
        // inside it.
        if (_scroll.Exists())
            _scroll.Enabled = true;
        (_component, _scroll) = (null, null);
    }

    protected virtual void OnBeginAction() { }

    protected virtual void OnEndAction() { }
}
