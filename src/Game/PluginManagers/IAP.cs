using VazuZududuv;

namespace Valdrix;

/// <summary>
/// The way to the store. It lets one purchase run at a time, and confirms a sale only when the game says that it is granted.
/// There is one for the life of the process.
/// </summary>
public abstract class IAP : SingletonBehaviour<IAP>, IStoreListener
{
    public enum PurchaseResult
    {
        Unknown, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled, PaymentDeclined,
        DuplicateTransaction, NoProductsAvailable, AppNotKnown, NoInternetConnection, ServerError, Busy, Success,
    }

    static IReadOnlyList<(string Id, float Price)> _consumableIaps = [];
    static bool _canInitialize;
    static bool _isInitializing;
    static Store? _controller;
    static Action<PurchaseResult>? _onInitialized;

    /// <summary>The product about which the store was asked and hasn't answered.</summary>
    static string? _asked;

    /// <summary>The sales that the store has reported in this run.</summary>
    static readonly HashSet<string> _heard = [];

    /// <summary>Meanwhile the game neither reloads nor takes the loss of focus for the player's leaving.</summary>
    public static bool PurchaseInProgress { get; protected set; }

    public bool IsInitialized => _controller != null;

    /// <summary>What is still open from an earlier run is reported at the end of the start.</summary>
    protected static bool IsStarting => _isInitializing;

    protected static bool IsBusy => _asked != null;

    // ---- the start

    /// <summary>Takes what is for sale, with prices in dollars. Only the first call counts.</summary>
    public void Init(IReadOnlyList<(string Id, float Price)> consumableIaps)
    {
        if (_canInitialize)
            return;
        (_consumableIaps, _canInitialize) = (consumableIaps, true);
        Initialize(null);
    }

    /// <summary>A start that is running is not begun again: its second answer could come in the middle of a purchase.</summary>
    public void Initialize(Action<PurchaseResult>? onInitialized)
    {
        _onInitialized = onInitialized;
        if (IsInitialized)
            onInitialized?.Invoke(PurchaseResult.Success);
        if (IsInitialized || _isInitializing)
            return;
        _isInitializing = true;
        Store.Initialize([.. _consumableIaps.Select(static product => new Product(product.Id, (decimal)product.Price))], this);
    }

    /// <summary>Gives a store that didn't start another try.</summary>
    public void Sync()
    {
        if (_canInitialize && !IsInitialized)
            Initialize(null);
    }

    protected override void OnFocus(bool focused)
    {
        if (focused)
            Sync();
    }

    void IStoreListener.OnInitialized(Store store)
    {
        (_controller, _isInitializing) = (store, false);
        _onInitialized?.Invoke(PurchaseResult.Success);
    }

    void IStoreListener.OnInitializeFailed(StoreStartFailure reason)
    {
        _isInitializing = false;
        _onInitialized?.Invoke(ToResult(reason));
    }

    /// <summary>The store calls its reasons by the same words.</summary>
    static PurchaseResult ToResult(Enum reason) => Enum.TryParse(reason.ToString(), out PurchaseResult result) ? result : PurchaseResult.Unknown;

    // ---- prices

    /// <summary>The price in the design data, in dollars.</summary>
    public virtual bool TryGetPrice(string id, out float price)
    {
        (var found, price) = _consumableIaps.FirstOrDefault(product => product.Id == id);
        return found != null;
    }

    /// <summary>The store's price; 0 for what it doesn't know.</summary>
    public double GetPrice(string id) => (double)(_controller?.Find(id)?.Price ?? 0);

    /// <summary>The store's price as it writes it; empty for what it doesn't know.</summary>
    public string GetPriceText(string id) => _controller?.Find(id)?.PriceText ?? "";

    public virtual void CheckInternet(Action<bool> callback) => callback(ServerBase.IsNetworkAvailable());

    // ---- a purchase

    /// <summary>Ends in <see cref="OnPurchaseSuccess"/> or <see cref="OnPurchaseFailed"/>.</summary>
    /// <param name="payload">Comes back with the receipt, also after a restart.</param>
    protected void Purchase(string id, string? payload)
    {
        Log.Info("User initiated purchase: " + id);
        if (IsBusy)
        {
            OnPurchaseFailed(null, PurchaseResult.Busy);
        }
        else if (_controller?.Find(id) is { } product)
        {
            _asked = id;
            _controller.InitiatePurchase(product, payload);
        }
        else
        {
            OnPurchaseFailed(null, PurchaseResult.Unknown);
        }
    }

    bool IStoreListener.ProcessPurchase(Receipt receipt)
    {
        Log.Info("ProcessPurchase(Product p): " + receipt.Product.Id);

        // The echo of an earlier sale doesn't answer the question that is open now.
        var isAnswer = _heard.Add(receipt.TransactionId) && receipt.Product.Id == _asked;
        if (isAnswer)
            _asked = null;
        return OnPurchaseSuccess(receipt, isAnswer);
    }

    void IStoreListener.OnPurchaseFailed(Product product, PurchaseFailure reason)
    {
        Log.Warning($"The store didn't sell {product.Id}: {reason}");
        if (reason != PurchaseFailure.UserCancelled)
            SingletonWindowBehaviour.GetInstance<MessageDialog>().Open(
                Strings.Errors.Error, Strings.Get("store/failed", ("reason", reason.ToString()), ("product", product.Id)), TextAlignment.Left, null, WindowPriority.OnTop);
        _asked = null;
        OnPurchaseFailed(product, ToResult(reason));
    }

    /// <summary>True when the sale is granted and saved. Otherwise it stays open until <see cref="ConfirmPendingPurchase"/>, or the next start.</summary>
    /// <param name="isAnswer">It ends the purchase that is under way.</param>
    protected abstract bool OnPurchaseSuccess(Receipt receipt, bool isAnswer);

    /// <param name="product">Null when the store wasn't asked.</param>
    protected abstract void OnPurchaseFailed(Product? product, PurchaseResult result);

    protected static void ConfirmPendingPurchase(Receipt receipt) => _controller!.Confirm(receipt);

    public static void Forget()
    {
        (_consumableIaps, _controller, _onInitialized, _asked) = ([], null, null, null);
        (_canInitialize, _isInitializing, PurchaseInProgress) = (false, false, false);
        _heard.Clear();
        Store.Fault = StoreFault.None;
    }
}
