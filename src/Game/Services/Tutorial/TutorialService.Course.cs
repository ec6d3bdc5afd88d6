using Step = VazuZududuv.Tutorial.Tutorial;

namespace VazuZududuv;

// How a lesson begins and ends.
public partial class TutorialService
{
    /// <summary>Lessons from outside the sequence that wait for their first step.</summary>
    readonly List<TutorialSettings> _unseen = [];

    protected override void OnFrame()
    {
        if (_all == null || Game.CurrentWorld == null)
            return;
        NoteSeenLessons();
        if (IsTutorialActive())
            Supervise();
        else
            CheckForStartTutorial();
    }

    // ---- beginning

    void CheckForStartTutorial()
    {
        if (Index == null)
        {
            Game.CurrentWorld.Singleton.Add(new TutorialIndex(0));
            if (Game.IsNewPlayer && LaunchLink.Url.Length > 0)
                SingletonWindowBehaviour.GetInstance<DeepLinkDialog>().Open();
        }

        // A player who is quicker than a lesson must not keep all later ones waiting.
        while (Current is { } needless && (!needless.Enabled || needless.IsAutoComplete()))
            SetIndex(needless.Number);
        if (Current is { } lesson && lesson.CanStartTutorial() && IsGoodMoment(lesson))
            lesson.Start();
    }

    /// <summary>Saving and celebrations rest while a lesson runs, so it doesn't begin only to wait.</summary>
    static bool IsGoodMoment(TutorialSettings lesson) =>
        Game.Gui is { LoadingAlpha: <= 0 } gui && lesson.Actions[0].CanStart()
        && (lesson.Actions[0] is Step { WindowType: not null }
            || !gui.WindowManager.HasAnyWindowInQueue() && !LevelUpDialog.IsAboutToOpen && !HasStoryToTell() && PlayerRest.HasPause());

    static bool HasStoryToTell() =>
        Game.Quests.QuestDialogQueue.HasPendingDialog()
        || Game.CurrentWorld.Group<DialogNeeded, Without<NeedConfirm>>().HasEntities()
        || Game.CurrentWorld.Group<With<IsOpen, IsCompleted>, Without<GoldPassQuest>>().HasEntities();

    /// <summary>Gives a lesson from outside the sequence, unless the player has had it. One that finds no room on the screen comes at the next call.</summary>
    public void StartOnce(TutorialSettings? tutorial)
    {
        if (tutorial is not { Enabled: true } || IsTutorialFinished(tutorial) || _unseen.Contains(tutorial))
            return;
        _unseen.Add(tutorial);
        tutorial.Start();
    }

    /// <summary>A lesson from outside the sequence counts as given once its first step is on the screen.</summary>
    void NoteSeenLessons()
    {
        for (var i = _unseen.Count - 1; i >= 0; i--)
        {
            if (_unseen[i].Actions[0].IsStarted)
                Game.Quests.SetQuestDone(_unseen[i].Guid);
            else if (IsTutorialActive())
                continue;
            _unseen.RemoveAt(i);
        }
    }

    // ---- running

    /// <summary>Ends a lesson that is no longer needed, or that gets no further.</summary>
    void Supervise()
    {
        foreach (var (entity, lesson, stage) in Game.CurrentWorld.Group().Enumerate<TutorialComponent, QuestStageRuntime>())
        {
            var step = lesson.StepAt(stage) as Step;
            var isInSequence = lesson.Number > 0;
            if (isInSequence && Current?.IsAutoComplete() == true || step?.RunsOutOfPatience() == true)
                FinishTutorial(entity);
            // Nothing has been learnt yet, so it waits for a better moment.
            else if (isInSequence && stage.Index == 0 && step is { IsStarted: false } && !step.CanStart())
                entity.SafeDestroy(immediately: true);
            else
                continue;
            return;
        }
    }

    // ---- ending

    /// <summary>Ends every lesson that runs.</summary>
    public void FinishTutorial()
    {
        foreach (var (entity, _) in Game.CurrentWorld.Group().Enumerate<TutorialComponent>().ToList())
            FinishTutorial(entity);
    }

    /// <summary>Only a lesson of the sequence moves the sequence on.</summary>
    public void FinishTutorial(Entity entity)
    {
        if (!entity.Match(out TutorialComponent lesson))
            return;
        EndSteps(lesson.Actions ?? []);
        if (lesson.Number > Index)
            SetIndex(lesson.Number);
        lesson.OnDone();
        entity.Remove<TutorialComponent>();
        entity.SafeDestroy(immediately: true);
        if (!IsTutorialActive())
            Finish();
    }

    public void Skip()
    {
        if (IsTutorialActive())
            FinishTutorial();
        else if (Current is { } next)
            SetIndex(next.Number);
    }

    public void SkipAll()
    {
        FinishTutorial();
        if (Index < tutorials.Count)
            SetIndex(tutorials.Count);
    }

    static void EndSteps(IReadOnlyList<IQuestRuntime> steps)
    {
        foreach (var step in steps)
            if (step.IsStarted)
                step.End();
    }

    /// <summary>Gives the player everything back that a step may have taken.</summary>
    void Finish()
    {
        FieldEntity = Entity.Null;
        FieldIgnoreTap = FieldIgnoreLongTap = FieldIgnoreDrag = GameBehaviour.IsOverrideInputRaycast = false;
        Game.Gui!.IsRaycasts = Game.Gui.IsInnerRaycasts = true;
        Game.Camera!.Unblok();
    }

    static void SetIndex(int index)
    {
        Game.CurrentWorld.Singleton.Set(new TutorialIndex(index));
        Game.Save();
    }
}
