namespace VazuZududuv;

public enum DealSlotState { Closed, Open, Skipped, Done }

// Not built yet.
/// <summary>One deal of a merchant's visit. The deck and the dialog's card share it.</summary>
public sealed class MerchantDealSlot
{
    public ResourceMeta? Resource { get; set; }
    public DealSlotState State { get; set; }
}
