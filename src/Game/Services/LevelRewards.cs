namespace VazuZududuv;

/// <summary>A level's reward is owed from the moment the level is reached. The debt is saved with the level, and paid once.</summary>
public static class LevelRewards
{
    /// <summary>The levels whose rewards wait, the lowest first.</summary>
    public static IReadOnlyList<int> Owed => Game.HomeWorld.Singleton.Match(out OwedLevels owed) ? owed.Levels : [];

    /// <summary>The list begins with level 2, and its last set serves all levels beyond it.</summary>
    public static ItemsSet Of(int level) =>
        Game.BalanceManager.Profile.LevelUpRewardDescription.RewardList is { Count: > 0 } rewards ? rewards[Math.Clamp(level - 2, 0, rewards.Count - 1)] : [];

    public static void Owe(int level) => SetOwed([.. Owed.Union([level])]);

    /// <returns>What the player got. The counters don't show it yet.</returns>
    public static IReadOnlyDictionary<Guid, int> Pay(int level)
    {
        var reward = Resource.ToCounts(Owed.Contains(level) ? Of(level) : []);
        SetOwed([.. Owed.Except([level])]);
        Resource.Add(reward, "level_up", IncomeSource.Reward, UpdateMode.Model);
        Game.Save();
        return reward;
    }

    static void SetOwed(List<int> levels)
    {
        if (levels.Count > 0)
            Game.HomeWorld.Singleton.Set(new OwedLevels(levels));
        else
            Game.HomeWorld.Singleton.Remove<OwedLevels>();
    }
}
