namespace TestScenes;

public static partial class States
{
    /// <summary>The Kitchen stands, and has had its free first order.</summary>
    public static State UsedKitchen => BuildingStanding("kitchen", 1) + new State("used before", static () =>
        Game.HomeWorld.Singleton.Set(new UsedProductionBuildings(["kitchen"])));

    /// <summary>Orders in a building's queue, of which the first so many are done.</summary>
    public static State Ordered(string id, int done, params string[] products) => new($"{id} with {done} done of {string.Join(' ', products)}", () =>
    {
        foreach (var (index, product) in products.Index())
        {
            var order = new ProductionSession(product, 1);
            if (index < done)
                order.Done();
            GamePlayer.Thing(id).Add(order);
        }
    });

    /// <summary>The same crop is ripe on every bed.</summary>
    public static State Ripe(string crop) => new($"ripe {crop}", () => GamePlayer.Things("garden_field").ForEach(bed => bed.Set(new GardenFieldSession(crop))));

    public static State LongTable => BuildingAtLevel("altar", 1);
}
