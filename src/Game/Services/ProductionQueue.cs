namespace VazuZududuv;

/// <summary>What the player can do to a building's orders: add one, and end the running one early. None is ever cancelled.</summary>
public static class ProductionQueue
{
    public static bool IsFull(Entity building) =>
        building.Match(out QueueSettings queue) && new Multi<ProductionSession>(building).Count >= Math.Max(queue.GetSize(), 1);

    /// <summary>A full queue takes one more order while its first one is about to be collected.</summary>
    public static bool HasRoom(Entity building) =>
        !IsFull(building) || new Multi<ProductionSession>(building)[0] is { IsDone: true, Revenue: var first } && Resource.CanAdd(first.Guid, first.Count);

    /// <summary>Takes the ingredients and appends the order. Missing ones are offered for sale, so it may happen later or never.</summary>
    public static void Order(Entity building, ResourceMeta product, Action onOrdered)
    {
        if (!HasRoom(building) || !building.Has<BuildingBalance>() || !building.Match(out BuildingLevelView view, out ID id))
            return;
        var ingredients = Game.BalanceManager.GetDescription<ResourceDescription>(product.Guid).RequiredItems ?? [];
        Resource.Remove(id.Value, ingredients, () =>
        {
            building.Add(new ProductionSession(product.Name, product.Count));
            Analytics.LogResourceExchange(id.Value, product.Name, product.Count, ingredients);
            Game.Settings.Sounds.Game.Deal.Play(fadeIn: true);
            view.StartSession();
            onOrdered();
            Game.Save();
        })?.SetHintEntity(building);
    }

    // ---- haste

    /// <summary>During an upgrade the building's countdown is not the order's.</summary>
    public static bool TryGetTimer(Entity building, out Timer timer) => building.Match(out timer) && !building.Has<Upgrading>();

    /// <summary>What ending the running order costs; null when none runs.</summary>
    /// <param name="hard">In hard currency, also at a building that takes something else.</param>
    public static (Guid Resource, int Count)? GetHastePrice(Entity building, bool hard)
    {
        if (!building.Match(out BuildingBalance balance) || !TryGetTimer(building, out var timer))
            return null;
        var price = Game.BalanceManager.ConvertTimeToHard(timer.Remain, HasteType.Process);
        return hard || balance.HastingResource == Guid.Empty
            ? (Game.Settings.Resources.Hard, price)
            : (balance.HastingResource, ConvertHardPrice(price, Game.BalanceManager.GetDescription<ResourceDescription>(balance.HastingResource).Price));
    }

    /// <summary>Halves go to the even neighbour.</summary>
    public static int ConvertHardPrice(int hard, float unitPrice) => (int)Math.Round(hard / unitPrice);

    /// <summary>Where the order stands in the queue, if that very order still runs; else -1.</summary>
    public static int FindRunning(Entity building, ProductionSession order) =>
        order.IsProgress && TryGetTimer(building, out _) ? new Multi<ProductionSession>(building).IndexOf(order) : -1;

    /// <summary>Ends the running order for a price, unless it ends by itself while the player is asked.</summary>
    public static void BuyHaste(Entity building, ProductionSession order, Guid resource, int count) =>
        CheckedPayment.Pay(building.GetId() ?? "", resource, count, () => FindRunning(building, order) >= 0, () => Haste(building, order, resource, count));

    /// <summary>The running order was paid for: it is done, and collected if it is the first.</summary>
    public static void Haste(Entity building, ProductionSession order, Guid resource, int count)
    {
        building.Match(out Timer timer);
        if (count > 0)
            Analytics.LogResourceExchange(building.GetId() ?? "", "haste_resource", 1, ResourcesSettings.GetResourceName(resource), count);
        var sounds = Game.Settings.Sounds.Game;
        (count > 0 ? sounds.ActionWithHard : sounds.GrowFinished).Play(fadeIn: true);
        Finish(building, FindRunning(building, order), (int)timer.Remain.TotalSeconds, count);
    }

    /// <summary>The first order that ever runs in a kind of building is done at once.</summary>
    public static void FinishFirstForFree(Entity building, int index)
    {
        if (building.Has<Upgrading>() || building.GetId() is not { } id)
            return;
        var home = Game.HomeWorld.Singleton;
        var ids = home.Match(out UsedProductionBuildings used) ? used.ids ?? [] : [];
        if (!ids.Add(id))
            return;
        home.Set(new UsedProductionBuildings(ids));
        Finish(building, index, 0, 0);
    }

    static void Finish(Entity building, int index, int secondsLeft, int spent)
    {
        var orders = new Multi<ProductionSession>(building);
        var order = orders[index];
        building.Remove<Timer>();
        order.Haste(building.GetId() ?? "", secondsLeft, spent);
        orders[index] = order;
        building.Set(new Collect());
        Game.Save();
    }
}
