namespace Engine;

/// <summary>Stands in for the two services that count where players come from. What they are told goes into the <see cref="ServiceLog"/>.</summary>
public sealed class Attribution(string service)
{
    /// <summary>Hears of levels, milestones and revenue.</summary>
    public static readonly Attribution Progress = new("attribution");

    /// <summary>Hears of purchases and of the first island.</summary>
    public static readonly Attribution Installs = new("installs");

    public bool IsStarted { get; private set; }

    public void Start() => IsStarted = true;

    public void SetUserId(string userId) => Event("$user", ("id", userId));

    public void Event(string name, params IEnumerable<(string Key, object? Value)> values)
    {
        if (IsStarted)
            ServiceLog.Write(service, name, values);
    }

    public void Purchase(string name, Product product, bool restored, IEnumerable<(string Key, object? Value)> values) =>
        Event(name, [.. values, ("product_id", product.Id), ("restored", restored)]);

    public void AdRevenue(string platform, string currency, double revenue, AdImpression ad) => Event("$ad_revenue",
        ("platform", platform), ("currency", currency), ("revenue", revenue), ("ad_unit_id", ad.AdUnitId), ("ad_unit_name", ad.AdUnitName),
        ("impression_id", ad.AuctionId), ("network", ad.AdNetwork), ("placement_id", ad.Placement));
}
