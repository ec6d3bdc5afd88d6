namespace TestScenes;

public static partial class States
{
    public const string FirstIsland = "teaspoon";

    /// <summary>The first island has started. That wipes what was told there, so the story is put behind it once more.</summary>
    public static State ReadyToSail => StoryTold + AtLevel(4) + new State("first island started", static () => Game.IslandsController.CheckStartCondition()) + StoryTold;

    public static void GiveMapText(string name, string text)
    {
        var folder = Directory.CreateDirectory(DataFolder.PathOf("Resources/Maps"));
        File.WriteAllText(Path.Combine(folder.FullName, $"{name.ToLowerInvariant()}.json"), text);
    }

    /// <summary>The bell of the active story island rings, and the player has had its gift and so many stars.</summary>
    public static State BellRung(int stars) => new($"bell rung for {stars}", () =>
    {
        var islands = Game.IslandsController;
        islands.CheckStartCondition();
        islands.ReadyToFinishStoryIsland();
        islands.GetIslandEntity(islands.activeStoryIsland).Set(new IsCollected());
        islands.activeStoryIsland.Meta!.Stars = stars;
        IslandsController.UpdateStarsPet();
    });

    /// <summary>The voyage to a story island is paid for, which finishes the one before it.</summary>
    public static State Unlocked(string island) => new($"{island} unlocked", () =>
    {
        Game.IslandsController.TryGetIslandEntity(island, out var entity);
        entity.Set(new UpgradeCompletedGoal([.. Enumerable.Range(0, Game.IslandsController.GetIslandBalance(island)!.ResourcesToUnlock.Count)]));
        Game.IslandsController.Unlock(entity);
    });
}
