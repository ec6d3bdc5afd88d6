using System.Numerics;

namespace TestScenes;

public sealed partial class GamePlayer
{
    public static Merchant OfferOf(MerchantType type) => Game.MerchantSystem.GetMerchantEntity(type).Match(out Merchant offer) ? offer : throw new InvalidOperationException($"{type} is gone.");

    /// <summary>The cards that ask for something.</summary>
    public static List<MerchantDealSlotGui> CardsOf(MerchantOfferDialog dialog) =>
        dialog.Object.GetAllInChildren<MerchantDealSlotGui>().FindAll(card => card.DealSlot?.State == DealSlotState.Open);

    /// <summary>Looks at a place of the island and taps it.</summary>
    public void TapPlace(Vector2 place)
    {
        LookAt(place);
        if (!Happens(() => IsOpenField(ToPixel(place)), Patience))
            throw Stuck($"The place can't be touched: {CoverOf(ToPixel(place))} covers it.");
        Tap(ToPixel(place));
    }

    /// <summary>Taps the ship once it lies at the quay, or the bubble over Tia's house.</summary>
    public MerchantOfferDialog OpenMerchant(MerchantType type)
    {
        if (type == MerchantType.Ship)
        {
            WaitFor(() => Game.MerchantSystem.MerchantShip.Match(out MerchantShip ship) && ship.Object.FindChild("_bubbleTransform")!.IsActive);
            TapPlace(Game.FieldView!.MerchantContainer!.Position.XY() + new Vector2(0, 0.3f));
            return WaitFor<MerchantDialog>();
        }
        LookAt(MerchantSystem.GetBuilding(type));
        Answer(WaitFor<MerchantBubble>(), "_actionButton");
        return WaitFor<MerchantTiaDialog>();
    }

    /// <summary>Hands over what the cards ask for, as long as he has it and the merchant takes it.</summary>
    /// <returns>The number of deals.</returns>
    public int HandOver(MerchantOfferDialog dialog, int atMost = int.MaxValue)
    {
        var deals = 0;
        var type = dialog is MerchantTiaDialog ? MerchantType.Tia : MerchantType.Ship;
        for (; deals < atMost && dialog.IsOpen && !OfferOf(type).IsComplete && CardsOf(dialog).Find(card => Resource.Has(card.DealSlot!.Resource)) is { } card; deals++)
        {
            Frame();
            Answer(card, "_useTransform");
        }
        return deals;
    }

    public void TurnCards(MerchantRewardDialog dialog)
    {
        WaitFor(() => dialog.IsOpen);
        foreach (var card in dialog.Object.GetAllInChildren<RewardSlot>())
            if (Happens(card.IsReady, atMost: 3))
                Answer(card, "_selfButton");
        WaitFor(() => !dialog.Exists() || !dialog.IsOpen);
    }

    /// <summary>A whole visit, from the tap on the merchant to the last card of his reward. He must have the goods.</summary>
    public void TradeWith(MerchantType type)
    {
        HandOver(OpenMerchant(type));
        TurnCards(WaitFor<MerchantRewardDialog>());
    }
}
