namespace VazuZududuv;

/// <summary>
/// Offers that objects on the field give, one each, from the moment they can be reached. The offer lives in the home world,
/// known by its name and its giver's tag. When it ends, bought or not, the giver leaves the island.
/// </summary>
public static class PredefinedOffersSystem
{
    const float PanSeconds = 0.5f;

    /// <summary>The camera isn't taken from a talk, a lesson, a new level, a voyage or a hand on its way.</summary>
    static bool IsPlayerFree =>
        Game.Gui is { LoadingAlpha: 0 } gui && !gui.WindowManager.HasAnyWindow() && !LevelUpDialog.IsAboutToOpen && Game.Tutorial?.IsTutorialActive() != true
        && PlayerRest.Lasts();

    public static void Process(World world) => CheckPredefinedOffers();

    /// <summary>What stands on another player's island offers nothing to his visitors.</summary>
    public static void CheckPredefinedOffers()
    {
        if (Game.FieldView == null || Game.CurrentWorldType == WorldType.Guest)
            return;
        var world = Game.CurrentWorld;
        world.Group<ActiveTag>().ForeachDeprecated<OfferGiver, ObjectTag>(static (entity, giver, tag) =>
        {
            if (!IsOfferStillActive(giver.OfferId, tag.Tag))
                DeactivateOfferGiver(entity);
        });
        world.Group<OfferGiver, ActiveTag, With<ShowOfferBubble, PrefabView>, Without<OfferFieldGui>>().ForeachDeprecated(ShowBubble);
        world.Group<Without<ActiveTag, DeprecatedTag>>().ForeachDeprecated<OfferGiver, ObjectTag>(static (entity, giver, tag) =>
        {
            if (IsPlayerFree && Game.FieldView!.IsReachable(entity))
                Begin(entity, giver, tag);
        });
    }

    static void ShowBubble(Entity giver)
    {
        var bubble = new OfferFieldGui(Pool.GetInstance(Game.Gui!.OfferBubbleTemplate, GameBehaviour.GuiContainer));
        bubble.Show(giver);
        giver.Add(bubble);
    }

    static void Begin(Entity entity, OfferGiver giver, ObjectTag tag)
    {
        entity.Set(new ActiveTag());
        entity.Set(new ShowOfferBubble());

        // Home and island are saved in two files, and a kill between them leaves an offer whose giver knows nothing of it.
        if (!GetOfferEntity(giver.OfferId, tag.Tag).IsNull || new Offer(giver.OfferId).GetBalance() is not { } description)
            return;
        var offer = CreatePredefinedOffer(giver.OfferId, tag.Tag);
        ActivateOffer(offer, description);
        Game.Camera!.MoveTo(entity, PanSeconds, () => OffersDialog.OpenUnasked(offer));
    }

    public static Entity GetOfferEntity(string offerId, string entityTag)
    {
        var last = Entity.Null;
        foreach (var entity in Game.HomeWorld.Offers[new Offer(offerId)])
            if (entity.Match(out PredefinedOfferTag predefined) && predefined.OfferGiver == entityTag)
                last = entity;
        return last;
    }

    public static bool IsOfferStillActive(string offerId, string giverId) => GetOfferEntity(offerId, giverId).Has<ActiveTag>();

    public static Entity CreatePredefinedOffer(string name, string giverTag)
    {
        var entity = OffersSystem.CreateOffer(name);
        entity.Add(new PredefinedOfferTag(giverTag));
        return entity;
    }

    public static void ActivateOffer(Entity entity, OfferDescription description) => OffersSystem.PutOnSale(entity, description);

    public static void OnOfferTimeExpire(Entity entity) => DeactivateOffer(entity);

    public static void DeactivateOffer(Entity entity)
    {
        entity.Remove<Timer>();
        entity.Remove<ActiveTag>();
    }

    public static void DeactivateOfferGiver(Entity entity)
    {
        entity.Remove<ActiveTag>();
        entity.Set(new DeprecatedTag());
        if (entity.Match(out OfferFieldGui bubble))
            bubble.Hide();
        if (entity.Match(out OfferGiver giver, out ObjectTag tag) && GetOfferEntity(giver.OfferId, tag.Tag) is { IsNull: false } offer)
            offer.SafeDestroy(immediately: false);
        Game.FieldView!.DestroyEntity(entity, immediately: false);
        Game.Save();
    }

    /// <summary>Ends that giver's offer, and names what it brings. Null when it isn't on sale.</summary>
    public static PurchaseDescription? OnPurchase(World world, string inAppId, Action<ResourceMeta> addResource, bool ui, out PurchaseType type, string giverId)
    {
        type = PurchaseType.None;
        if (!ui || string.IsNullOrEmpty(inAppId))
            return null;
        var (sold, _) = world.Group<Offer, ActiveTag>().Enumerate<PredefinedOfferTag>()
            .LastOrDefault(found => found.Component1.OfferGiver == giverId && OffersSystem.DescriptionOf(found.Entity)?.InAppId == inAppId);
        return sold.IsNull ? null : OffersSystem.OnOfferBought(sold, addResource, out type);
    }

    public static void SendDailyOfferShowAnalyticsEvent(Offer offer, string reason) => OffersSystem.ReportShow([offer.Name], reason, "predefined");
}
