namespace VazuZududuv;

public sealed class PlayerProfile
{
    /// <summary>The player's level; 1 before the world has one.</summary>
    public int GetPlayerLevel() => Game.HomeWorld is { } home && home.Singleton.Match(out PlayerLevel level) ? level : 1;

    /// <summary>Counts all the hard currency that the player ever got.</summary>
    public static void UpdateHardCurrencyIncome(int amount)
    {
        var singleton = Game.HomeWorld.Singleton;
        var before = singleton.Match(out TotalIncome income)
            ? income.Hard
            : Game.BalanceManager.ResourcesBalance.GetDescription("hard")?.InitialCount ?? 0;
        singleton.Set(new TotalIncome(before + amount));
    }
}
