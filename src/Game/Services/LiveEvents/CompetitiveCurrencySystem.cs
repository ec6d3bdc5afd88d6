namespace VazuZududuv;

/// <summary>On a competition's island, work also earns the currency that counts as score: as much as it is worth in energy.</summary>
public static class CompetitiveCurrencySystem
{
    const string Energy = "energy", Hard = "hard";

    public static void Update() => Game.CurrentWorld.Group().ForeachDeprecated<DropCompetitionCurrency>(static (entity, drop) =>
    {
        if (drop.DropInfo.Count > 0)
        {
            Resource.Add(drop.DropInfo, entity, IncomeSource.Reward, UpdateMode.Model);
            Game.Gui?.DropProfit.Drop(drop.DropPosition, drop.DropInfo);
        }
        entity.Remove<DropCompetitionCurrency>();
    });

    public static bool IsCompetitionIsland(string worldName)
    {
        foreach (var (_, island) in Game.HomeWorld.Group<Competition>().Enumerate<IslandBalance>())
            if (island.Name == worldName)
                return true;
        return LeaguesSystem.FindCompetitionOf(worldName) != null;
    }

    public static ResourceMeta GetCompetitionCurrencyFrom(string resource, int count) =>
        ResourcesSettings.CreateResourceMeta(Game.Settings.Resources.CompetitionCurrency, PriceOf(Energy) > 0 ? Round(PriceOf(resource) * count / PriceOf(Energy)) : 0);

    public static ResourceMeta GetCompetitionCurrencyFrom(ItemsSet resources) =>
        GetCompetitionCurrencyFrom(Hard, resources.Values.Sum(static resource => Round(PriceOf(resource.Name) * resource.Count)));

    /// <summary>An obstacle is worth what it costs without a discount; one that costs nothing, the energy that it gives.</summary>
    public static bool TryGetCompetitionCurrencyFromObstacle(ObstacleBalance balance, out ResourceMeta currency)
    {
        var (need, revenue) = (balance.NeedResources?.Values.FirstOrDefault(), balance.RevenueResources?.Values.FirstOrDefault());
        var worth = revenue == null ? null : need ?? (revenue.Name == Energy ? revenue : null);
        currency = worth == null ? new ResourceMeta() : GetCompetitionCurrencyFrom(worth.Name, worth.RawCount);
        return worth != null;
    }

    static float PriceOf(string resource) => Game.BalanceManager.ResourcesBalance.GetDescription(resource)?.Price ?? 0;

    /// <summary>A half goes to the even neighbour.</summary>
    static int Round(float amount) => (int)Math.Round((double)amount);
}
