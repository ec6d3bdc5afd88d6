namespace VazuZududuv;

// Not built yet.
/// <summary>Counts what becomes of the revenue of ads.</summary>
public static class AdLogger
{
    public static void OnAttributionCallSuccess(string adNetwork, double revenue, string auctionId) { }

    public static void OnAttributionCallSkipped(string auctionId) { }

    public static void OnAttributionCallFailed(string message) { }
}
