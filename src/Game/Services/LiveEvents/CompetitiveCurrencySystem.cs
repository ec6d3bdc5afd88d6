namespace VazuZududuv;

// Not built yet.
/// <summary>The currency that counts in competitions. Without a competition nothing earns any.</summary>
public static class CompetitiveCurrencySystem
{
    public static void Update() { }

    public static bool IsCompetitionIsland(string worldName)
    {
        foreach (var (_, island) in Game.HomeWorld.Group<Competition>().Enumerate<IslandBalance>())
            if (island.Name == worldName)
                return true;
        return false;
    }

    public static ResourceMeta GetCompetitionCurrencyFrom(ItemsSet resources) => new();

    public static ResourceMeta GetCompetitionCurrencyFrom(string resource, int count) => new();

    public static bool TryGetCompetitionCurrencyFromObstacle(ObstacleBalance balance, out ResourceMeta currency)
    {
        currency = new ResourceMeta();
        return false;
    }
}
