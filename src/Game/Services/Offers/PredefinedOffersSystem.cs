namespace VazuZududuv;

// Not built yet.
/// <summary>The offers that objects on the field make. None makes one yet.</summary>
public static class PredefinedOffersSystem
{
    public static Entity GetOfferEntity(string offerId, string entityTag) => default;

    public static void SendDailyOfferShowAnalyticsEvent(Offer offer, string reason) { }

    public static PurchaseDescription? OnPurchase(World world, string inAppId, Action<ResourceMeta> addResource, bool ui, out PurchaseType type, string giverId)
    {
        type = PurchaseType.None;
        return null;
    }
}
