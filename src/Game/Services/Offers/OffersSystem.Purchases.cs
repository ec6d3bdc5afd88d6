namespace VazuZududuv;

// From an offer's button to its reward.
public static partial class OffersSystem
{
    /// <summary>The offer whose button started the last purchase. The store only knows the product, which several may share.</summary>
    static Entity _pressed;

    /// <param name="preset">Is reported in place of the offer's own.</param>
    public static void Buy(Entity entity, string? preset = null)
    {
        if (DescriptionOf(entity) is not { } description)
            return;
        if (!Valdrix.IAP.PurchaseInProgress)
            _pressed = entity;
        Game.IAP.Purchase(description.InAppId, new PurchaseInfo(
            preset ?? (entity.Match(out Preset own) ? own.Name : null),
            entity.Match(out Timer timer) ? timer.Remain : TimeSpan.Zero,
            entity.Match(out PredefinedOfferTag predefined) ? predefined.OfferGiver : null));
    }

    /// <summary>Ends the offer on sale that was bought, and names what it brings. Null when none is on sale.</summary>
    /// <param name="ui">Without it no sale ends, and the product brings what its record says.</param>
    public static PurchaseDescription? OnPurchase(World world, string inAppId, Action<ResourceMeta> addResource, bool ui, out PurchaseType type)
    {
        type = PurchaseType.None;
        if (string.IsNullOrEmpty(inAppId))
            return null;
        if (!ui)
            return GrantRecord(PurchaseRoutes.Find(Game.BalanceManager.OffersBalance, inAppId), addResource, out type);
        var sold = world.Group<Offer, ActiveTag, Without<PredefinedOfferTag>>().Enumerate().Where(entity => DescriptionOf(entity)?.InAppId == inAppId).ToList();
        return sold.Count == 0 ? null : OnOfferBought(sold.Contains(_pressed) ? _pressed : sold[^1], addResource, out type);
    }

    public static PurchaseDescription OnOfferBought(Entity entity, Action<ResourceMeta> addResource, out PurchaseType type)
    {
        var description = DescriptionOf(entity)!;
        if (entity.Has<PiggyBankTag>())
        {
            type = PurchaseType.PiggyBank;
            ReportPiggyBankEnd(entity, bought: true);
            addResource(new ResourceMeta(Game.Settings.Resources.Energy, GetFill(entity)));
        }
        else
        {
            GrantRecord(description, addResource, out type);
        }

        if (entity.Has<PredefinedOfferTag>())
        {
            PredefinedOffersSystem.DeactivateOffer(entity);
        }
        else
        {
            DeactivateOffer(entity);
            entity.Add(new Purchased(description.InAppId, Game.GetServerTime()));
            CheckMultiOfferReward();
        }
        Game.Save();
        return description;
    }

    /// <summary>Names what an offer brings by its record alone: a piggy bank all that it can hold.</summary>
    public static OfferDescription? GrantRecord(OfferDescription? offer, Action<ResourceMeta> addResource, out PurchaseType type)
    {
        type = offer switch { null => PurchaseType.None, PiggyBankDescription => PurchaseType.PiggyBank, _ => PurchaseType.Offer };
        if (offer is PiggyBankDescription piggyBank)
            addResource(new ResourceMeta(Game.Settings.Resources.Energy, piggyBank.MaxValue));
        else if (offer != null)
            foreach (var (_, amount) in offer.Reward)
                addResource(amount);
        return offer;
    }
}
