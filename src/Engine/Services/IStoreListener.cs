namespace Engine;

public enum StoreStartFailure { PurchasingUnavailable, NoProductsAvailable, AppNotKnown }

public enum PurchaseFailure
{
    PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown,
}

/// <summary>Hears from the <see cref="Store"/>: on the main thread, and never within the call that asked.</summary>
public interface IStoreListener
{
    void OnInitialized(Store store);

    void OnInitializeFailed(StoreStartFailure reason);

    /// <summary>Something was paid for, in this run or an earlier one. False leaves the sale open until <see cref="Store.Confirm"/>.</summary>
    bool ProcessPurchase(Receipt receipt);

    void OnPurchaseFailed(Product product, PurchaseFailure reason);
}
