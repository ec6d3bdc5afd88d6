namespace Valdrix;

// Not built yet.
/// <summary>The way to a shop for real money. None is connected, so nothing can be bought.</summary>
public abstract class IAP : SingletonBehaviour<IAP>
{
    public static bool PurchaseInProgress { get; protected set; }

    public bool IsInitialized => false;

    /// <summary>Takes what is for sale, with prices in dollars.</summary>
    public void Init(IReadOnlyList<(string Id, float Price)> products) { }

    public void Sync() { }

    public static void Forget() => PurchaseInProgress = false;
}
