namespace VazuZududuv;

public enum PurchaseType { None, Bank, Offer, PiggyBank, GoldPass, SweetPass }

/// <summary>Where a purchase comes from. Buttons that are no offers leave it empty.</summary>
/// <param name="Preset">The selection of offers that the button belongs to.</param>
/// <param name="TimeRemaining">Of the offer; zero without a timer.</param>
/// <param name="OfferGiverId">The object on the field that made the offer.</param>
public record struct PurchaseInfo(string? Preset = null, TimeSpan TimeRemaining = default, string? OfferGiverId = null);
