/*
 * Reports what the player gains and spends, and matches prices with goods.
 * StartLogResourceExchange opens an exchange; until it is closed, LogAccrual notes gains in the
 * innermost one and LogSpend notes which resources were already reported. EndLogResourceExchange
 * then reports the prices still owed against a gain and closes it. Each start needs its end,
 * innermost first, or later gains land in the wrong exchange. The stack, the pool and the scratch
 * dictionary are static and unlocked, so calls mustn't overlap on several threads.
 */
namespace VazuZududuv;

// Gains and spendings. An exchange brackets a payment and pairs it with what was gained meanwhile. Whatever it buys, and
// whoever names that, a price is reported once.
public static partial class Analytics
{
    const string Hard = "hard", Energy = "energy";

    static readonly string[] ItemsToCheck =
        ["flower", "mushroom", "fire_ore", "spice", "berry", "rainbow_stone", "decoration_point", "bomb", "amber", "chalk", "compass", "ruler", "scheme", "bark", "cone"];

    /// <summary>The open exchanges, the innermost last.</summary>
    static readonly List<Exchange> exchangeCacheStack = [];

    /// <summary>
    /// Closed exchanges wait here, already emptied, so a new one needn't allocate its collections.
    /// </summary>
    [Lasting] static readonly Stack<Exchange> exchangeCachePool = [];
    /// <summary>
    /// Scratch space, valid only within one call. It is enumerated while the spendings are sent, so
    /// nothing called from there may refill it.
    /// </summary>
    [Lasting] static readonly Dictionary<string, int> resourcesCache = [];

    static Exchange? exchangeCache => exchangeCacheStack.Count > 0 ? exchangeCacheStack[^1] : null;

    /// <summary>
    /// Empty parts are dropped along with their separator: "build", "mill", no level, "Island2" and
    /// no postfix give "build_mill_Island2".
    /// </summary>
    public static string GetCategory(string prefix, Entity entity, string postfix) =>
        string.Join('_', new[] { prefix, entity.GetId(), entity.Match(out Level level) ? $"{level.Value}" : null, Game.GetCurrentWorldName(), postfix }.Where(part => !string.IsNullOrEmpty(part)));

    public static void LogAccrual(string resource, int amount, Source reason, IncomeSource source)
    {
        if (amount <= 0 || !IsPlayerInitialized())
            return;
        // Gains of one resource add up: 3 and then 2 are kept as 5. An outer exchange doesn't see
        // them.
        if (exchangeCache is { } exchange)
            exchange.Bought[resource] = exchange.Bought.GetValueOrDefault(resource) + amount;
        if (GetEventPrefix(resource) is { } prefix)
            Event(prefix + "_accural",
                [HardBalance, EnergyBalance, CurrentWorld, StoryIsland, ("reason", reason.ToString()), ("source", source.ToString()), ("name", resource), ("amount", amount), .. GetItemBalance(resource)]);
        // Reached by resources without an event prefix too, so this report covers more than the
        // events above.
        ProductAnalytics.CurrencyAccrual(resource, amount, source.ToString(), isBought: source == IncomeSource.Purchase);
    }

    public static void LogSpend(string exchangeCategory, string buyResource, int buyCount, string soldResource, int soldCount)
    {
        if (!IsPlayerInitialized())
            return;
        // A price of 0 isn't noted, so it doesn't count as reported when the exchange ends.
        if (soldCount > 0)
            exchangeCache?.Reported.Add(soldResource);
        if (GetEventPrefix(soldResource) is { } prefix)
            Event(prefix + "_spend",
            [
                HardBalance, EnergyBalance, CurrentWorld, StoryIsland, ("reason", exchangeCategory), ("name", soldResource), ("amount", soldCount),
                ("buy_name", buyResource), ("buy_amount", buyCount), .. GetItemBalance(soldResource),
            ]);
        // Spending hard is reported from the side of the item bought, with its worth in hard;
        // spending an ordinary item from the side of that item. Energy gets neither, just its
        // "energy_spend" event.
        if (soldResource == Hard && Describe(buyResource) is { } bought)
            SendSpecificItemsSpentAnalyticsEvent(bought.AssetGuid, buyCount, "", exchangeCategory, GetHardValue(bought, buyCount), "bought");
        else if (soldResource is not (Hard or Energy) && Describe(soldResource) is { } sold)
            SendSpecificItemsSpentAnalyticsEvent(sold.AssetGuid, soldCount, buyResource, exchangeCategory, 0, "spent");
    }

    /// <param name="action">"spent", "bought" or "earned".</param>
    public static void SendSpecificItemsSpentAnalyticsEvent(Guid itemGuid, int itemAmount, string product, Source reason, int hardAmount, string action)
    {
        var name = ResourcesSettings.GetResourceName(itemGuid);
        // The short fixed list is tried first; the search through all buildings and animals runs
        // only if that fails.
        if (!ItemsToCheck.Contains(name) && !IsProductionItem(name))
            return;
        Event("items_earned_spent",
            ("action", action), ("reason", itemGuid == Game.Settings.Resources.Bombs && action == "spent" ? "use_bomb" : reason), ("item_name", name), ("product", product),
            ("item_amount", itemAmount), ("item_balance", Resource.GetValue(itemGuid)), ("hand_spent", hardAmount), CurrentWorld, HardBalance, EnergyBalance);
    }

    /// <summary>
    /// The "or" joins the two production types within the pattern, so a queue and a garden both
    /// still have to list the item.
    /// </summary>
    public static bool IsProductionItem(string itemName) =>
        Game.BalanceManager.BuildingsBalance.Settings.Values.Any(building => building.ProductionType is ProductionType.Queue or ProductionType.Garden && building.ProductionItems.ContainsKey(itemName))
        || Game.BalanceManager.AnimalBalance.Settings.Values.Any(animal => animal.ProductionItem?.Name == itemName);

    public static void LogResourceExchange(string exchangeCategory, string buyResource, int buyCount, string soldResource, int soldCount)
    {
        if (!CanLog(buyResource) || !CanLog(soldResource) || soldCount <= 0)
            return;
        LogSpend(exchangeCategory, buyResource, buyCount, soldResource, soldCount);
        // One tracked resource on either side is enough for a payment report.
        if (_analyticsResources.Contains(soldResource) || _analyticsResources.Contains(buyResource))
            SendPayment(exchangeCategory, buyResource, buyCount, new Dictionary<string, int> { [soldResource] = soldCount });
    }

    public static void LogResourceExchange(string exchangeCategory, string resourceBuy, int resourceBuyAmount, ItemsSet itemsSold)
    {
        resourcesCache.Clear();
        // Repeated names don't add up: the last count stays.
        foreach (var (_, meta) in itemsSold)
            resourcesCache[meta.Name] = meta.Count;
        LogResourceExchange(exchangeCategory, resourceBuy, resourceBuyAmount, resourcesCache);
    }

    public static void LogResourceExchange(string exchangeCategory, string resourceBuy, int resourceBuyAmount, IReadOnlyDictionary<string, int> itemsSold)
    {
        if (!CanLog(resourceBuy))
            return;
        // Stays null until a tracked price turns up, which later tells whether there is a payment
        // to send.
        Dictionary<string, int>? prices = null;
        foreach (var (name, amount) in itemsSold)
        {
            if (amount <= 0)
                continue;
            // Each price is its own spending, with the full amount bought. With 10 wood, 5 hard
            // and 0 stone, two spendings go out, then at most one payment that holds the tracked
            // prices together.
            LogSpend(exchangeCategory, resourceBuy, resourceBuyAmount, name, amount);
            if (_analyticsResources.Contains(name))
                (prices ??= [])[name] = amount;
        }
        if (prices != null)
            SendPayment(exchangeCategory, resourceBuy, resourceBuyAmount, prices);
    }

    public static void StartLogResourceExchange() => exchangeCacheStack.Add(exchangeCachePool.TryPop(out var exchange) ? exchange : new Exchange());

    // What the payment's own code hasn't reported goes to the first thing that was gained.

    public static void EndLogResourceExchange(string exchangeCategory, Guid soldResource, int soldCount)
    {
        if (exchangeCache is not { } exchange)
            return;
        // Must come before Close, which empties the gains that are read here. Nothing owed means
        // no report, but the exchange is closed all the same.
        if (exchange.Owes(soldResource, out var sold))
            LogResourceExchange(exchangeCategory, exchange.Gain.Key, exchange.Gain.Value, sold, soldCount);
        Close(exchange);
    }

    public static void EndLogResourceExchange(string exchangeCategory, IReadOnlyDictionary<Guid, int> itemsSold)
    {
        if (exchangeCache is not { } exchange)
            return;
        resourcesCache.Clear();
        foreach (var (resource, amount) in itemsSold)
            if (exchange.Owes(resource, out var sold))
                resourcesCache[sold] = amount;
        LogResourceExchange(exchangeCategory, exchange.Gain.Key, exchange.Gain.Value, resourcesCache);
        Close(exchange);
    }

    static void Close(Exchange exchange)
    {
        // Takes off the last entry, so the exchange passed in has to be the innermost.
        exchangeCacheStack.RemoveAt(exchangeCacheStack.Count - 1);
        exchange.Bought.Clear();
        exchange.Reported.Clear();
        exchangeCachePool.Push(exchange);
    }

    /// <summary>
    /// Before the player is initialized the answer is a quiet false; after that an empty name is
    /// also logged as an error.
    /// </summary>
    static bool CanLog(string resource)
    {
        if (IsPlayerInitialized() && string.IsNullOrEmpty(resource))
            Log.Error("Empty Resource Name For Log");
        return IsPlayerInitialized() && !string.IsNullOrEmpty(resource);
    }

    static void SendPayment(string category, string item, int amount, Dictionary<string, int> prices)
    {
        var world = Game.GetCurrentWorldName();
        // The world is added unless the category already names it, in whatever case: "shop"
        // becomes "shop_Island2", while "build_island2" stays.
        ProductAnalytics.VirtualCurrencyPayment(item, category.Contains(world, StringComparison.OrdinalIgnoreCase) ? category : $"{category}_{world}", amount, prices);
    }

    static ResourceDescription? Describe(string resource) => Game.BalanceManager.ResourcesBalance.GetDescription(resource);

    /// <summary>Null for a resource that has no events of its own.</summary>
    static string? GetEventPrefix(string resource) => resource is Hard or Energy ? resource : Describe(resource) is { Storage: StorageType.Rare } ? "rare_item" : null;

    /// <summary>
    /// Empty for an unknown resource, so spreading it adds no pair.
    /// </summary>
    static (string, Source)[] GetItemBalance(string resource) => Describe(resource) is { } known ? [("item_balance", Resource.GetValue(known.AssetGuid))] : [];

    /// <summary>Bombs come in packs with prices of their own.</summary>
    static int GetHardValue(ResourceDescription resource, int count)
    {
        var packs = resource.AssetGuid == Game.Settings.Resources.Bombs ? Game.BalanceManager.BombsBalance.Settings.Values.FirstOrDefault()?.PackDescription : null;
        // Only a pack of exactly this size counts, the last one if several match. With a pack of 5
        // for 40, a count of 5 is worth 40, while 6 goes through the general conversion.
        return packs?.FindLast(pack => pack.BombToGet == count)?.CrystalCost ?? Resource.ConvertToHard(resource.Name!, count);
    }

    sealed class Exchange
    {
        public readonly Dictionary<string, int> Bought = [];

        /// <summary>Resources whose spending was reported while it was open.</summary>
        public readonly HashSet<string> Reported = [];

        /// <summary>
        /// With nothing gained, the price is booked against one "action", so the report still has
        /// something bought.
        /// </summary>
        public KeyValuePair<string, int> Gain => Bought.FirstOrDefault(new KeyValuePair<string, int>("action", 1));

        /// <summary>The spending of this resource is still to be reported.</summary>
        public bool Owes(Guid resource, out string name)
        {
            name = Game.Settings.TryGet(resource, out ID id) ? id : "";
            // Without a gain only hard and energy are owed: 10 hard go out as the price of an
            // "action", 10 wood aren't reported. A guid that the settings don't know has an empty
            // name and is never owed.
            return name != "" && !Reported.Contains(name) && (Bought.Count > 0 || name is Hard or Energy);
        }
    }
}
