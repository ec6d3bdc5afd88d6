using System.Globalization;

namespace Engine;

/// <summary>Something that the <see cref="Store"/> sells, again and again.</summary>
public sealed record Product(string Id, decimal Price)
{
    public string Currency => "USD";

    /// <summary>The price as the store writes it, with the sign of its currency and the point or comma of the player's language.</summary>
    public string PriceText
    {
        get
        {
            var digits = Price.ToString("0.00", CultureInfo.InvariantCulture).Split('.');
            return Texts.Get("store/price", ("dollars", digits[0]), ("cents", digits[1]));
        }
    }
}

/// <summary>One sale. The store reports it until it is confirmed, so it may come more than once.</summary>
/// <param name="Payload">What the game handed in with the purchase.</param>
public sealed record Receipt(string TransactionId, Product Product, string? Payload);
