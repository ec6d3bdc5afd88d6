using System.Text;
using Newtonsoft.Json;

namespace Engine;

/// <summary>The ways in which a store can let a game down.</summary>
public enum StoreFault
{
    None,

    /// <summary>It doesn't start.</summary>
    Closed,
    DeclinesPayment,

    /// <summary>It takes the payment, and says nothing more until the next start.</summary>
    Hangs,
    AnswersTwice,

    /// <summary>It doesn't hear confirmations.</summary>
    Deaf,
}

/// <summary>
/// Stands in for a store that sells for money, and charges none. It asks yes or no, keeps each sale on the disk until the
/// game confirms it, and reports what is still open at every start.
/// </summary>
public sealed class Store
{
    public const string Name = "Practice Store";
    public const string FileName = "store.sales";

    readonly Dictionary<string, Product> _products = [];
    readonly IStoreListener _listener;
    readonly List<Receipt> _open = ReadOpenSales();

    Store(IEnumerable<Product> products, IStoreListener listener)
    {
        _listener = listener;
        foreach (var product in products)
            _products.TryAdd(product.Id, product);
    }

    /// <summary>For tests.</summary>
    public static StoreFault Fault { get; set; }

    /// <summary>Paid for, and not confirmed yet.</summary>
    public static List<Receipt> ReadOpenSales()
    {
        try
        {
            return DataFolder.Read(FileName) is { } bytes ? JsonConvert.DeserializeObject<List<Receipt>>(Encoding.UTF8.GetString(bytes)) ?? [] : [];
        }
        catch (JsonException exception)
        {
            Log.Warning($"The store's open sales can't be read: {exception.Message}");
            DataFolder.KeepAside(FileName);
            return [];
        }
    }

    public static void Initialize(IReadOnlyList<Product> products, IStoreListener listener) => Delay.NextFrame(() =>
    {
        if (Fault == StoreFault.Closed || products.Count == 0)
        {
            listener.OnInitializeFailed(products.Count == 0 ? StoreStartFailure.NoProductsAvailable : StoreStartFailure.PurchasingUnavailable);
            return;
        }
        var store = new Store(products, listener);
        listener.OnInitialized(store);
        foreach (var receipt in store._open.ToArray())
            store.Report(receipt);
    });

    public Product? Find(string id) => _products.GetValueOrDefault(id);

    /// <param name="payload">Comes back with the receipt, also after a restart.</param>
    public void InitiatePurchase(Product product, string? payload) => StoreSheet.Ask(product, isYes =>
    {
        if (isYes)
            Charge(new Receipt(Guid.NewGuid().ToString("N"), product, payload));
        else
            Fail(product, PurchaseFailure.UserCancelled);
    });

    void Charge(Receipt receipt)
    {
        // A sale that the disk doesn't have could be lost, so it isn't made.
        if (Fault == StoreFault.DeclinesPayment || !Keep([.. _open, receipt]))
        {
            Fail(receipt.Product, Fault == StoreFault.DeclinesPayment ? PurchaseFailure.PaymentDeclined : PurchaseFailure.PurchasingUnavailable);
            return;
        }
        _open.Add(receipt);
        if (Fault != StoreFault.Hangs)
            Delay.NextFrame(() => Report(receipt));
        if (Fault == StoreFault.AnswersTwice)
            Delay.AfterRealTime(1, () => Report(receipt));
    }

    void Fail(Product product, PurchaseFailure reason) => Delay.NextFrame(() => _listener.OnPurchaseFailed(product, reason));

    void Report(Receipt receipt)
    {
        if (_listener.ProcessPurchase(receipt))
            Confirm(receipt);
    }

    /// <summary>The player has what he paid for, for good.</summary>
    public void Confirm(Receipt receipt)
    {
        if (Fault != StoreFault.Deaf && _open.Remove(receipt))
            Keep(_open);
    }

    static bool Keep(List<Receipt> open) => DataFolder.Write(FileName, Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(open)));
}
