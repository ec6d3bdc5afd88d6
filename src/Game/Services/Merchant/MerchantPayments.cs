/*
 * Takes the payments for merchant cards: goods for a delivery, hard currency for a reroll. Each
 * goes through CheckedPayment with a condition built on IsOnOffer and a callback that does the
 * rest. A delivery short of goods runs two payments in turn, hard currency and then the goods. The
 * deal's state isn't set to Done here; that is left to onDelivered.
 */
namespace VazuZududuv;

/// <summary>What the player pays for a card. An answer may come late, so nothing is taken once the deal or its offer is gone.</summary>
public static class MerchantPayments
{
    const string Item = "merchant_deal";

    /// <summary>What is lacking is bought at the price on the card's button.</summary>
    public static void Deliver(Merchant merchant, MerchantDealSlot deal, Action onDelivered)
    {
        var (category, goods) = (MerchantSystem.GetCategory(merchant.Type), deal.Resource);
        // Both are read before anything is bought, because HandOver reports them after the
        // purchase has changed the stock.
        var (stock, hardSpent) = (Resource.GetValue(goods.Guid), Resource.GetHardOfLacksResource(goods));
        if (Resource.Has(goods))
        {
            HandOver();
            return;
        }
        var lacking = new Shortfall(new() { [goods.Guid] = goods.Count });
        CheckedPayment.Pay(category, Game.Settings.Resources.Hard, hardSpent, () => IsOnOffer(merchant, deal) && !lacking.IsOutdated, () =>
        {
            Game.Settings.Sounds.Game.ActionWithHard.Play(fadeIn: true);
            lacking.Give(1);
            HandOver();
        });

        void HandOver() => CheckedPayment.Pay(category, goods.Guid, goods.Count, () => IsOnOffer(merchant, deal), () =>
        {
            // With 10 asked for, 4 in stock and a price above 0, this reports 4 from storage and 6
            // for hard currency.
            var (known, fromStorage) = (Game.Settings.Resources, hardSpent == 0 ? goods.Count : stock);
            Analytics.Event("merchant_resource_sent",
                ("resource_name", goods.Name), ("resource_count_storage", fromStorage), ("resource_count_hard", goods.Count - fromStorage),
                ("resource_balance", Resource.GetValue(goods.Guid)), ("hard_spend", hardSpent), ("merchant_name", category),
                ("hard_balance", Resource.GetValue(known.Hard)), ("energy_balance", Resource.GetValue(known.Energy)),
                ("current_story_island", Game.IslandsController.GetActiveStoryIsland().Name));
            Analytics.LogResourceExchange(category, Item, 1, goods.Name, goods.Count);
            onDelivered();
            Game.SaveOnNextFrame = true;
        });
    }

    /// <param name="onReplaced">Gets the new deal.</param>
    public static void Reroll(Merchant merchant, MerchantDealSlot deal, Action<MerchantDealSlot> onReplaced)
    {
        var (category, price) = (MerchantSystem.GetCategory(merchant.Type), MerchantSystem.GetResetHardCost(merchant.Type));
        CheckedPayment.Pay(category, Game.Settings.Resources.Hard, price, () => IsOnOffer(merchant, deal) && MerchantSystem.CanReroll(merchant, deal), () =>
        {
            Analytics.LogResourceExchange(category, Item, 1, "hard", price);
            // RerollDealSlot gives null only when CanReroll fails, which the condition above has
            // ruled out.
            onReplaced(MerchantSystem.RerollDealSlot(merchant, deal)!);
            Game.Save();
        });
    }

    /// <summary>
    /// A new offer has another deck, so IsRunning fails for the old one; a rerolled deal is no
    /// longer in its deck, so Contains fails.
    /// </summary>
    static bool IsOnOffer(Merchant merchant, MerchantDealSlot deal) =>
        Game.MerchantSystem.IsRunning(merchant) && !merchant.IsComplete && deal.State == DealSlotState.Open && merchant.Deck.Contains(deal);
}
