namespace TestScenes;

public static partial class States
{
    /// <summary>A building of the home island, such as "house", waits for the materials of a stage; the first is 1.</summary>
    public static State BuildingAtStage(string id, int stage) => new($"{id} at stage {stage}", () => SetBuilding(id, stage, isFinished: false));

    /// <summary>The work on a stage is paid, and goes on for a while yet.</summary>
    public static State BuildingAtWork(string id, int stage, int seconds) => BuildingAtStage(id, stage) + new State($"at work for {seconds} s", () =>
    {
        var building = GamePlayer.Thing(id);
        building.Remove<UpgradeCompletedGoal>();
        building.Add(new BuildSession());
        building.Add(new Timer(seconds));
    });

    public static State BuildingAtLevel(string id, int level) => new($"{id} at level {level}", () => SetBuilding(id, level, isFinished: true));

    static void SetBuilding(string id, int level, bool isFinished)
    {
        var building = GamePlayer.Thing(id);
        building.Match(out BuildingBalance balance);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(level, isFinished ? balance.Levels.Count : balance.BuildLevelsCount);
        if (isFinished)
            building.Remove<BuildStage>();
        else
            building.Set(new BuildStage());
        building.Set(new Level(level));
        building.Set(new UpgradeCompletedGoal([]));
        if (building.Match(out BuildingLevelView view))
            view.UpdateView(building);
        StorageSystem.UpdateCapacity();
    }
}
