using System.Globalization;

namespace VazuZududuv;

/// <summary>
/// What every button that costs money calls. A sale is granted exactly once: its id is saved together with what it
/// brought, and only then is it confirmed to the store, which until then reports it at every start.
/// </summary>
public class IAP : Valdrix.IAP
{
    /// <summary>Sales that came while there was no island to bring them to.</summary>
    readonly Queue<Receipt> _waiting = [];

    /// <summary>The purchase that is under way; empty between two.</summary>
    (string? ProductId, PurchaseInfo Info) _running;

    /// <summary>The scene may have changed since it was shown.</summary>
    WaitPanel? _waitPanel;

    /// <summary>Nothing is offered that couldn't be bought right now.</summary>
    public bool IsOpen => IsInitialized && Game.Server.IsStarted && Valdrix.ServerBase.IsNetworkAvailable();

    /// <summary>A sale may be on its way to the player, from this run or from an earlier one.</summary>
    public bool IsSettling => PurchaseInProgress || IsStarting || _waiting.Count > 0;

    static bool CanGrant => Game.FieldView != null && Game.Gui is { LoadingAlpha: 0 } && !Loading.IsReloading && !Game.IsException;

    /// <summary>Tells the player why the shop that he asked for doesn't open.</summary>
    public static void SayClosed() => SayClosed(WindowPriority.Low);

    public static void SayClosed(WindowPriority priority) =>
        SingletonWindowBehaviour.GetInstance<MessageDialog>().Open(Strings.Errors.Error, Game.Server.GetServerErrorMessage(), TextAlignment.Center, null, priority);

    // ---- prices

    /// <summary>Everything that costs money, with its price in dollars.</summary>
    public static List<(string Id, float Price)> ListProducts()
    {
        var (balance, products) = (Game.BalanceManager, new List<(string, float)>());
        foreach (var (_, pack) in balance.BankBalance)
            Add(pack);
        foreach (var (_, offer) in balance.OffersBalance)
            Add(offer);
        foreach (var (_, offer) in balance.DailyOffers.Offers)
            Add(offer.GetBalance());
        products.Add((balance.GoldPass.InApp, balance.GoldPass.Price));
        products.Add((balance.SweetPass.InApp, balance.SweetPass.Price));
        return products;

        void Add(PurchaseDescription product)
        {
            if (!string.IsNullOrEmpty(product.InAppId))
                products.Add((product.InAppId, product.Price));
        }
    }

    /// <summary>What a button shows: the store's price, or the one in the design data while the store isn't ready.</summary>
    public string GetPriceText(string id, float designPrice) => IsInitialized ? GetPriceText(id) : designPrice.ToString(CultureInfo.InvariantCulture) + "$";

    public override bool TryGetPrice(string id, out float price) =>
        TryGetPrice(Game.BalanceManager.BankBalance, id, out price) || TryGetPrice(Game.BalanceManager.OffersBalance, id, out price) || base.TryGetPrice(id, out price);

    public static bool TryGetPrice<T>(CategoryBalance<T> collection, string id, out float price) where T : PurchaseDescription, new()
    {
        var product = PurchaseRoutes.Find(collection, id);
        price = product?.Price ?? 0;
        return product != null;
    }

    // ---- a purchase

    public void Purchase(string id, PurchaseInfo purchaseInfo)
    {
        Event("purchase_process_start", (id, purchaseInfo));

        // A second button leaves the first purchase as it is.
        if (IsBusy)
        {
            Event("purchase_process_failed", (id, purchaseInfo), nameof(PurchaseResult.Busy));
            return;
        }
        (_running, _waitPanel, PurchaseInProgress) = ((id, purchaseInfo), Game.Gui?.WaitPanel, true);
        _waitPanel?.Show();
        Purchase(id, payload: purchaseInfo.OfferGiverId);
    }

    protected override bool OnPurchaseSuccess(Receipt receipt, bool isAnswer)
    {
        Log.Info("OnPurchaseSuccess(Product product): " + receipt.Product.Id);
        var context = isAnswer ? EndPurchase() : default;
        if (isAnswer && CanGrant)
            return Grant(receipt, context);
        _waiting.Enqueue(receipt);
        return false;
    }

    protected override void OnPurchaseFailed(Product? product, PurchaseResult result)
    {
        Event("purchase_process_failed", EndPurchase(), result.ToString());
        PurchaseFailed(result);
        Log.Warning("VazuZududuv::IAP::OnPurchaseFailed: " + result);
    }

    (string?, PurchaseInfo) EndPurchase()
    {
        var ended = _running;
        if (_waitPanel.Exists())
            _waitPanel.Hide();
        (_running, _waitPanel, PurchaseInProgress) = (default, null, false);
        return ended;
    }

    public static void PurchaseFailed(PurchaseResult result)
    {
        if (result is PurchaseResult.Unknown or PurchaseResult.ServerError or PurchaseResult.NoInternetConnection)
            SingletonWindowBehaviour.GetInstance<MessageDialog>().Open(
                Strings.Errors.Error, result == PurchaseResult.NoInternetConnection ? Strings.Errors.NoInternet : Strings.Errors.ServerError,
                TextAlignment.Left, null, WindowPriority.Low);
    }

    /// <summary>A lesson can't be saved in its middle, so what nobody is waiting for comes after it.</summary>
    protected override void OnFrame()
    {
        if (!CanGrant)
            return;
        PurchaseRoutes.RedeemGoldPass();
        if (_waiting.Count > 0 && !PurchaseInProgress && Game.Tutorial?.IsTutorialActive() != true && _waiting.Dequeue() is var receipt && Grant(receipt, default))
            ConfirmPendingPurchase(receipt);
    }

    /// <summary>True when the disk has what the sale brought.</summary>
    static bool Grant(Receipt receipt, (string?, PurchaseInfo) context)
    {
        Game.Server.ReportPayment(receipt.TransactionId, receipt.Product.Id);
        if (PurchaseRoutes.IsGranted(receipt))
            return Game.SaveForce();

        var product = receipt.Product;
        Event("purchase_process_success", context);
        if (!PurchaseRoutes.PurchaseSuccess(product.Id, ui: true, receipt))
        {
            Log.Warning($"Nothing is known of {product.Id}, so its sale stays open.");
            return false;
        }
        if (Game.IAP.TryGetPrice(product.Id, out var price))
        {
            Analytics.Payment(product.Id, receipt.TransactionId, price);
            AttributionManager.SendIAPEvent(product, price, restored: false);
        }
        if (!Game.SaveForce())
            return false;
        Game.UploadSave(true);
        return true;
    }

    static void Event(string eventName, (string? ProductId, PurchaseInfo Info) purchase, string? reason = null) => Analytics.Event(eventName,
        ("pack_name", purchase.ProductId),
        ("preset_id", purchase.Info.Preset),
        Analytics.HardBalance,
        Analytics.EnergyBalance,
        ("time_remaining", (int)Math.Round(Math.Max(purchase.Info.TimeRemaining.TotalSeconds, 0))),
        ("type", (string?)null),
        ("reason", reason),
        Analytics.CurrentWorld,
        Analytics.StoryIsland);
}
