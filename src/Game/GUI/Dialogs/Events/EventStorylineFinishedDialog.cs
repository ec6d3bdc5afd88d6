/*
 * Plays the closing scene of an event island's story and leads the player on from it. Open moves
 * the flags and figures off the stage, noting where they stood, and queues the window; OnOpen
 * brings them back in a tween sequence. ShowChoice then fades in one of two button groups, chosen
 * by whether this island is the last. OnClosing stops the tweens and brings back the field's
 * interface, which OnOpen has hidden.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The story of an event's island is told. Sophie and Jack come in under the bunting, and say how it goes on.</summary>
public class EventStorylineFinishedDialog : WindowBehaviour
{
    const float OffStage = 1000;
    /// <summary>
    /// The choice starts to fade in after 0.8 + 0.25 + 0.25 + 0.2 = 1.5 seconds, and the close
    /// button works 0.25 seconds after that.
    /// </summary>
    const float FlagsSeconds = 0.8f, StepSeconds = 0.25f, PauseSeconds = 0.2f, TurnSeconds = 20;

    [Field] Label text = null!;
    [Field] Image _islandImage = null!;
    [Field] Button closeButton = null!;
    [Field] Button nextEventButton = null!;
    [Field] Button currentEventButton = null!;
    [Field] CanvasGroup continueEventGroup = null!;
    [Field] CanvasGroup continueLastGroup = null!;
    [Field] CanvasGroup contentAreaCanvasGroup = null!;
    [Field] SceneObject flagsLeftRectTransform = null!;
    [Field] SceneObject flagsRightRectTransform = null!;
    [Field] SceneObject jackRectTransform = null!;
    [Field] SceneObject sophieRectTransform = null!;
    [Field] SceneObject rayFXTransform = null!;
    [Field] SoundInstanceSettings _sound;

    TweenSequence? _startSequence;
    /// <summary>
    /// Where the things belong on the stage, read by ClearStage before it moves them and used by
    /// OnOpen as the tweens' targets.
    /// </summary>
    Vector2 _leftFlagStartPos, _rightFlagStartPos, _jackStartPos, _sophieStartPos;
    /// <summary>
    /// Set when the choice has faded in; the close button does nothing before that.
    /// </summary>
    bool _animationCompleted;
    bool last;

    /// <param name="last">No other island follows.</param>
    public static void Open(bool last)
    {
        var dialog = SingletonWindowBehaviour.GetInstance<EventStorylineFinishedDialog>();
        // Has to be set before ClearStage, which picks the button group by it.
        dialog.last = last;
        dialog.ClearStage();
        dialog.Enqueue(WindowPriority.Low);
    }

    protected override void OnCreated()
    {
        closeButton.Init(OnCloseButtonClick, addDefaultSound: true);
        nextEventButton.Init(OnNextEventClick, addDefaultSound: true);
        currentEventButton.Init(OnCurrentEventClick, addDefaultSound: true);
    }

    /// <summary>
    /// Takes the present places as the ones to come back to, so everything has to stand where it
    /// belongs when this is called. The flags leave upwards, Jack to the left and Sophie to the
    /// right.
    /// </summary>
    void ClearStage()
    {
        (_leftFlagStartPos, _rightFlagStartPos) = (MoveOff(flagsLeftRectTransform, Vector2.UnitY), MoveOff(flagsRightRectTransform, Vector2.UnitY));
        (_jackStartPos, _sophieStartPos) = (MoveOff(jackRectTransform, -Vector2.UnitX), MoveOff(sophieRectTransform, Vector2.UnitX));
        contentAreaCanvasGroup.Alpha = continueEventGroup.Alpha = continueLastGroup.Alpha = 0;
        // A group with no alpha could still catch taps, so both are shut off until ShowChoice
        // opens one of them.
        continueEventGroup.BlocksRaycasts = continueLastGroup.BlocksRaycasts = false;
        (continueLastGroup.Object.Active, continueEventGroup.Object.Active) = (last, !last);

        static Vector2 MoveOff(SceneObject item, Vector2 direction)
        {
            // Read before the move: a flag at (0, -40) goes to (0, 960), and (0, -40) is returned.
            var place = item.Gui!.AnchoredPosition;
            item.Gui.AnchoredPosition = place + direction * OffStage;
            return place;
        }
    }

    protected override void OnOpen()
    {
        // Turns without end, once in 20 seconds. The linear ease hides the seam between rounds,
        // and OnClosing has to stop it.
        Tween.Start(rayFXTransform, TurnSeconds, share => rayFXTransform.LocalAngle = 360 * share).Ease(EaseKind.Linear).Loops(-1);
        Game.FieldView!.Gui!.Hide(includeResource: true);
        _islandImage.Sprite = Game.IslandsController.GetIslandIcon(Game.IslandsController.activeEventIsland.Name);
        text.Text = Strings.Get(last ? "gui/event_storyline_finished_dialog/event_finished_text" : "gui/event_storyline_finished_dialog/event_finished_choice");
        _sound.Play(fadeIn: false);
        // Append waits for the step before it and Join runs along with it: both flags, then both
        // figures, then the words, then a short pause.
        _startSequence = TweenSequence.Start(Object)
            .Append(flagsLeftRectTransform.MoveAnchoredTo(_leftFlagStartPos, FlagsSeconds).Ease(EaseKind.BounceOut))
            .Join(flagsRightRectTransform.MoveAnchoredTo(_rightFlagStartPos, FlagsSeconds).Ease(EaseKind.BounceOut))
            .Append(jackRectTransform.MoveAnchoredTo(_jackStartPos, StepSeconds).Ease(EaseKind.Linear))
            .Join(sophieRectTransform.MoveAnchoredTo(_sophieStartPos, StepSeconds).Ease(EaseKind.Linear))
            .Append(contentAreaCanvasGroup.FadeTo(1, StepSeconds))
            .Append(Tween.Start(Object, PauseSeconds, static _ => { }));
        _startSequence.WhenDone(ShowChoice);
    }

    void ShowChoice()
    {
        var choice = last ? continueLastGroup : continueEventGroup;
        // Taps are let through as the fade begins, so the buttons in this group needn't wait for
        // its end as the close button does.
        choice.BlocksRaycasts = true;
        choice.FadeTo(1, StepSeconds).WhenDone(() => _animationCompleted = true);
    }

    public void OnCloseButtonClick()
    {
        if (!_animationCompleted)
            return;
        Close();
        EventWindow.Open(showLastChance: true);
    }

    public void OnCurrentEventClick()
    {
        Close();
        Report("stay");
        EventWindow.Open(showLastChance: true);
    }

    public void OnNextEventClick()
    {
        Close();
        // The event may have ended while the window stood open; the window then just closes, with
        // no report and no map.
        if (!Game.IslandsController.IsEventIslandActive())
            return;
        Report("proceed");
        MapWindow.MarkToOpen(Game.IslandsController.activeEventIsland.Name, null);
        SingletonWindowBehaviour.GetInstance<MapWindow>().Open();
    }

    static void Report(string action) => Analytics.Event("island_finished_screen", ("action", action), Analytics.CurrentWorld,
        ("hard_balance", Resource.GetValue(Game.Settings.Resources.Hard)), ("energy_balance", Resource.GetValue(Game.Settings.Resources.Energy)));

    protected override void OnClosing()
    {
        _startSequence?.Stop();
        Tween.StopAll(rayFXTransform);
        // The field view may be gone by the time the window closes, so unlike in OnOpen it is
        // checked here.
        Game.FieldView?.Gui?.Show();
    }
}
