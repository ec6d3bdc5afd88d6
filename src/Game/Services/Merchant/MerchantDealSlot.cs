namespace VazuZududuv;

/// <summary>Still in the deck; on a card; passed over; delivered.</summary>
public enum DealSlotState { Closed, Open, Skipped, Done }

/// <summary>One deal of a merchant's visit. The deck and the dialog's card share it.</summary>
public sealed class MerchantDealSlot
{
    public ResourceMeta Resource { get; set; } = null!;
    public DealSlotState State { get; set; }
}
