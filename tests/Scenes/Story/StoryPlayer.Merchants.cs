using System.Numerics;

namespace TestScenes;

// He trades when a goal or a hint sends him to a merchant, and spends no crystals there.
public sealed partial class StoryPlayer
{
    /// <summary>What a card asks for may need something that only a merchant has.</summary>
    bool _isFetchingWares;

    /// <summary>The merchant over whose ship, timer or house the arrow stands.</summary>
    static MerchantType? PointedMerchant()
    {
        if (!IsAtHome)
            return null;
        var (field, above) = (Game.FieldView!, new Vector2(0, 3));
        bool IsArrowAt(Vector2 place, float reach) => Stage.Root.GetAllInChildren<HintGui>().Exists(arrow => Vector2.Distance(arrow.Object.Position.XY(), place) < reach);

        // The arrow over a building on the quay is as near to the timer as the timer's own.
        if (IsArrowAt(field.MerchantContainer!.Position.XY() + above, 0.2f) || IsArrowAt(field.MerchantTimerContainer!.Position.XY(), 1.1f) && GamePlayer.PointedThing().IsNull)
            return MerchantType.Ship;
        return MerchantSystem.GetBuilding(MerchantType.Tia).Match(out PrefabView house) && IsArrowAt(house.Object.Position.XY() + above, 0.2f) ? MerchantType.Tia : null;
    }

    bool Visit(MerchantType merchant, Need? need)
    {
        // A regular calls on them anyway, with what he can spare.
        if (_isRegular && need != null && need != Need.Upgrade)
            return false;
        if (_isFetchingWares || !MerchantSystem.IsTrading(Game.MerchantSystem.GetMerchantEntity(merchant)))
            return false;
        _player.Wait(Glance);
        return Serve(_player.OpenMerchant(merchant), need);
    }

    /// <summary>An offer's time runs from the first look at it, so he looks once he has half of what it asks for.</summary>
    bool Supply(MerchantType type)
    {
        var merchant = Game.MerchantSystem.GetMerchantEntity(type);
        if (!Game.MerchantSystem.IsAtHand(type) || !merchant.Match(out Merchant offer) || offer.IsComplete)
            return false;
        var deals = offer.Deck.Where(deal => deal.State != DealSlotState.Done).OrderBy(deal => deal.State != DealSlotState.Open).ToList();
        bool CanSpare(MerchantDealSlot deal) => Spare(deal.Resource.Guid) >= deal.Resource.Count;
        var isWorthACall = merchant.Has<IsOpen>()
            ? deals.Exists(deal => deal.State == DealSlotState.Open && CanSpare(deal))
            : 2 * deals.Count(CanSpare) >= offer.Description!.SlotsCount;
        if (IsAtHome && MerchantSystem.IsTrading(merchant) && isWorthACall && Try(type, Call))
            return true;
        return deals.DistinctBy(deal => deal.Resource.Guid).Any(deal => Provide(deal.Resource.Guid, deal.Resource.Count));

        bool Call()
        {
            var (dialog, hasDealt) = (_player.OpenMerchant(type), false);
            for (_player.Wait(Glance); !GamePlayer.OfferOf(type).IsComplete && dialog.IsOpen && GamePlayer.CardsOf(dialog).Find(card => CanSpare(card.DealSlot!)) is { } card; hasDealt = true)
            {
                Answer(card, "_useTransform");
                Diary.Count($"deals with {type}");
            }
            return Leave(hasDealt);
        }
    }

    /// <summary>Hands over what he holds, and asks the way to the cheapest thing that he lacks and that isn't being made.</summary>
    bool Trade(MerchantOfferDialog dialog)
    {
        var hasDealt = false;
        for (; _player.HandOver(dialog, atMost: 1) > 0; hasDealt = true)
        {
            Diary.Note("strikes a deal");
            _player.Wait(Glance);
        }
        if (!dialog.IsOpen || GamePlayer.OfferOf(dialog is MerchantTiaDialog ? MerchantType.Tia : MerchantType.Ship).IsComplete)
            return _player.Happens(() => !dialog.IsOpen, atMost: 4);

        static Need NeedOf(MerchantDealSlotGui card) => new(card.DealSlot!.Resource.Guid, card.DealSlot.Resource.Count);
        GamePlayer.CardsOf(dialog).ConvertAll(NeedOf).ForEach(Wish);
        var lacking = GamePlayer.CardsOf(dialog).Where(card => NeedOf(card) is var need && !IsPutAside(need.Resource) && Resource.IsEnable(need.Resource) && Outstanding(need) > 0)
            .MinBy(card => Resource.GetHardOfLacksResource(card.DealSlot!.Resource));
        if (lacking == null)
            return Leave(hasDealt);
        var wanted = NeedOf(lacking);
        Answer(lacking, "_magnifierButton");
        _isFetchingWares = true;
        try
        {
            return Try(wanted.Resource, () => FollowHint(wanted)) || hasDealt;
        }
        finally
        {
            _isFetchingWares = false;
        }
    }

    bool TurnCards(MerchantRewardDialog reward)
    {
        _player.TurnCards(reward);
        return true;
    }
}
