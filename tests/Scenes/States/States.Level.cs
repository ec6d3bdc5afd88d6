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
