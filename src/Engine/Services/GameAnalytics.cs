namespace Engine;

/// <summary>Stands in for the service that sums up what a game earns. What it is told goes into the <see cref="ServiceLog"/>.</summary>
public static class GameAnalytics
{
    static bool _isStarted;

    public static void Initialize() => _isStarted = true;

    public static void InAppPurchase(string store, Product product, string category) =>
        Event("$in_app", ("store", store), ("currency", product.Currency), ("price", product.Price), ("product_id", product.Id), ("category", category));

    /// <param name="revenue">In US dollars.</param>
    public static void RewardedAd(string provider, string adUnitName, string location, double revenue) =>
        Event("$ad", ("type", "rewarded"), ("provider", provider), ("ad_unit_name", adUnitName), ("location", location), ("revenue", revenue));

    static void Event(string name, params IEnumerable<(string Key, object? Value)> values)
    {
        if (_isStarted)
            ServiceLog.Write("game_analytics", name, values);
    }
}
