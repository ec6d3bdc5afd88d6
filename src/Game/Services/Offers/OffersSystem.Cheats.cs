namespace VazuZududuv;

// What the debug panel does to offers.
public static partial class OffersSystem
{
    /// <summary>Ends a sale at once, as if its time had run out. The null entity is passed over.</summary>
    public static void DisableOffer(Entity entity)
    {
        if (entity.IsNull)
            return;
        entity.Remove<Timer>();
        if (entity.Has<ActiveTag>())
            OnOfferTimeExpire(entity);
        entity.Remove<Resource>();
    }

    /// <summary>Puts the offer on sale in place of those of its kind, whoever it is meant for.</summary>
    public static void CheatActivateOffer(Entity entity, OfferDescription description)
    {
        CleanHistory(description.Type);
        var running = description.Type switch
        {
            OfferType.Usual => GetAllOfferEntities<UsualOfferTag>(),
            OfferType.Daily => GetAllOfferEntities<DailyOfferTag>(),
            OfferType.PiggyBank => GetAllOfferEntities<PiggyBankTag>(),
            _ => [],
        };
        running.ForEach(DisableOffer);
        entity.Remove<CooldownTag>();
        ActivateOffer(entity, description);
    }

    /// <summary>Ends the offer, and chooses again among its kind.</summary>
    public static void CheatDisableOffer(OfferType type, string name)
    {
        switch (type)
        {
            case OfferType.Usual:
                DisableOffer(GetOfferEntity<UsualOfferTag>(name));
                CheckAndRunOffer<UsualOfferTag>(Home, packet: false);
                break;
            case OfferType.Daily:
                DisableOffer(GetOfferEntity<DailyOfferTag>(name));
                CheckAndRunDailyOffers();
                break;
            case OfferType.PiggyBank:
                DisableOffer(GetOfferEntity<PiggyBankTag>(name));
                CheckAndRunOffer<PiggyBankTag>(Home, packet: false);
                break;
        }
    }

    /// <summary>Puts the preset in place of the day's offers, bought or not.</summary>
    public static void CheatActivatePreset(Balance.DailyOffers.Preset preset)
    {
        Home.Group<Offer, DailyOfferTag>().ForeachDeprecated(static entity =>
        {
            entity.Remove<ActiveTag>();
            entity.Remove<Timer>();
        });
        CleanHistory(OfferType.Daily);
        ActivatePreset(preset);
    }
}
