namespace TestScenes;

public static partial class States
{
    /// <summary>At a level, with all buildings that it and the levels before it ask for.</summary>
    public static State BuiltUpTo(int level) => AtLevel(level) + new State("built up", () =>
    {
        for (var passed = 2; passed <= level; passed++)
            MeetRequirements(passed);
        Game.Olimp.CheckLevelUp();
    });

    // Not built yet. The islands' controller is to make these entities; until it does, they are made by hand.
    public static State IslandsKnown => new("islands known", static () =>
    {
        foreach (var (settings, island) in Game.Settings.Group().Enumerate<IslandBalance>())
            if (!Game.IslandsController.TryGetIslandEntity(island.Name, out _))
                Game.HomeWorld.CreateEntity(settings).Set(new Island(island.Name));
    });

    public static void MeetRequirements(int level)
    {
        foreach (var requirement in Game.Olimp.GetRequirementsListByLevel(level) ?? [])
        {
            var built = Game.Olimp.GetHomeWorldEntity(requirement.Entity);
            var reached = requirement.OlimpProgressionGoal == OlimpProgressionGoal.UpgradeLevel ? requirement.TargetLevel : 1;
            if (built.IsNull)
                BuildingStanding(requirement.Entity.GetId()!, reached).Apply();
            else
            {
                built.Remove<BuildStage>();
                built.Set(new Level(reached));
            }
        }
    }

    /// <summary>The player gets the experience of the present level, in the way in which it comes in play.</summary>
    public static void EarnLevel() =>
        Resource.Add(GuidOf("experience"), Game.BalanceManager.Profile.GetXpForLevelUp(Game.PlayerProfile.GetPlayerLevel()), "test", IncomeSource.Reward);
}
