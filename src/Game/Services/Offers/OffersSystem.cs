namespace VazuZududuv;

// Not built yet.
/// <summary>Special offers. Without a store there are none.</summary>
public static class OffersSystem
{
    public static void Initialize() { }

    public static void OnBaseLoaded() { }

    public static void Process(World world) { }

    /// <summary>The offer of that kind which is on sale now; of several the last.</summary>
    public static Entity GetOfferEntity<T>() where T : IFilter
    {
        var last = Entity.Null;
        foreach (var entity in Game.HomeWorld.Group<Offer, T, ActiveTag>().Enumerate())
            last = entity;
        return last;
    }

    public static void OpenDailyOffersDialog(string reason) => Game.Gui?.ShowPopupMessageWithKey("errors/NotAvailable");

    /// <summary>Ends the offer on sale that was bought, and names what it brings. Null when none is on sale.</summary>
    public static PurchaseDescription? OnPurchase(World world, string inAppId, Action<ResourceMeta> addResource, bool ui, out PurchaseType type)
    {
        type = PurchaseType.None;
        return null;
    }
}
