using VazuZududuv.Tutorial;

namespace TestScenes;

// Doing what a lesson shows.
public sealed partial class GamePlayer
{
    /// <summary>Without it the lessons count as given. It is for a player who <see cref="FollowsTheStory"/>.</summary>
    public bool TakesLessons { get; set; }

    /// <summary>The step that is being shown; null when there is none.</summary>
    public static Tutorial? LessonStep =>
        Game.CurrentWorld.Group().Enumerate<TutorialComponent, QuestStageRuntime>().ToList()
            .Select(found => found.Component1.StepAt(found.Component2)).OfType<Tutorial>().FirstOrDefault(step => step.IsStarted);

    /// <summary>The elements of the interface that the step points at, or between which it has the player drag.</summary>
    public static IEnumerable<SceneObject> ShownByLesson =>
        Game.Gui!.TutorialDialog.Sweep is var (from, to) ? [from, to]
        : LessonStep switch
        {
            UISelectAction step => [UISelectAction.Find(Game.Gui.DialogsContainer, step.UIName)!],
            UIClickAction step => [Game.Tutorial!.GetButtonByName(step.UIName)!.RectTransform.Object],
            _ => [],
        };

    void KeepLessonsGiven()
    {
        if (!TakesLessons && Game.FieldView != null && Game.Tutorial is { Current: not null })
            States.LessonsGiven.Apply();
    }

    /// <summary>Follows the hand or taps where the arrow points, and waits until the step is over. It fails aloud when that doesn't help.</summary>
    public void FollowStep()
    {
        WaitFor(() => LessonStep != null, atMost: 10);
        var (step, overlay) = (LessonStep!, Game.Gui!.TutorialDialog);
        if (Happens(() => LessonStep != step, 1))
            return;
        if (overlay.Sweep is var (from, to))
            Carry(EventSystem.PlaceOf(from), EventSystem.PlaceOf(to));
        else if (step is StartBuildWaitAction)
            Decide("ok");
        else if (overlay.IsOpen)
            Tap(EventSystem.PlaceOf(overlay.Hole));
        else if (step is ClickAction)
            Tap(ScreenSize / 2);
        if (!Happens(() => LessonStep != step, 7) || !step.IsCompleted)
            throw Stuck($"{step.GetType().Name} \"{step.Id}\" {(step.IsStarted ? "doesn't end" : "was broken off")}; {CoverOf(EventSystem.PlaceOf(overlay.Hole))} lies in its hole.");
    }

    /// <summary>Follows the running lesson to its end.</summary>
    public void FollowLesson()
    {
        do
            FollowStep();
        while (Happens(() => LessonStep != null || !Game.Tutorial!.IsTutorialActive(), 10) && LessonStep != null);
    }
}
