namespace TestScenes;

public static partial class States
{
    /// <summary>The first chores of the day's list have reached their goals, and wait to be ticked off.</summary>
    public static State ChoresDone(int count) => new($"{count} chores done", () =>
    {
        Game.DailyQuests.GenerateNewSet();
        foreach (var (_, chore) in Game.HomeWorld.Group().Enumerate<DailyQuestRuntime>().Take(count).ToList())
            if (chore.Goal is VazuZududuv.Goals.Goal goal)
                goal.SetCurrentValue(goal.NeedValue);
    });
}
