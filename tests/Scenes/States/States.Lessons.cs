namespace TestScenes;

public static partial class States
{
    /// <summary>No lesson of the present island is left, nor any that a feature gives.</summary>
    public static State LessonsGiven => new("lessons given", static () =>
    {
        Game.Tutorial!.SkipAll();
        foreach (var lesson in Assets.LoadFolder<TutorialSettings>("Tutorials").Where(lesson => lesson.IslandName.Length == 0))
            Game.Quests.SetQuestDone(lesson.Guid);
    });

    /// <summary>The lessons that come with the quests that are done count as given.</summary>
    static void PassLessonsOfDoneQuests()
    {
        while (Game.Tutorial!.Current is { } lesson && Game.Quests.IsQuestCompleted(Game.Settings.Quests.FirstQuest) && !lesson.Conditions.Any(IsAhead))
            Game.Tutorial.Skip();

        static bool IsAhead(BaseCondition condition) => condition switch
        {
            QuestBeginCondition begin => !Game.Quests.IsQuestCompleted(begin.quest),
            QuestDoneCondition done => !Game.Quests.IsQuestCompleted(done.quest),
            _ => false,
        };
    }

    /// <summary>The sequence goes on with this lesson, even if it counted as given.</summary>
    public static State NextLesson(string name) => new($"lesson {name} next", () =>
    {
        // A lesson asks the quest itself, not the record that a story told in part has left of it.
        foreach (var (entity, quest) in Game.CurrentWorld.Group().Enumerate<Quest>().ToList())
            if (Game.Quests.IsQuestCompleted(quest))
            {
                entity.Set(new IsCompleted(finalized: true));
                entity.Set(new Serializable(nameof(Collections.Types.Quests)));
            }
        Game.CurrentWorld.Singleton.Set(new TutorialIndex(LessonOf(name).Number - 1));
    });

    /// <summary>A lesson of the present island, such as "cook".</summary>
    public static TutorialSettings LessonOf(string name) => Game.Tutorial!.Sequence.First(lesson => lesson.Key.EndsWith($"_{name}.asset"));
}
