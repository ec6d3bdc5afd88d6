/*
 * Chooses what goes on sale next among the offers of one kind, marked by the tag T.
 * CheckAndRunOffer stops while that kind is taken, gathers the entities that pass IsCandidate,
 * empties the history of their type and then activates one at random or a packet. The checks
 * mostly read the offer's record, the marks on its entity and the player's data in the home world.
 * CheckRequirement also writes: it can mark a candidate as deprecated, which keeps it out of later
 * rounds.
 */
namespace VazuZududuv;

// Which offer comes next.
public static partial class OffersSystem
{
    public sealed record OfferWithEntity(OfferDescription Offer, Entity Entity);

    /// <param name="packet">Up to three offers at rising prices, in place of one.</param>
    public static void CheckAndRunOffer<T>(World world, bool packet) where T : IFilter
    {
        if (IsTaken<T>(world))
            return;
        var candidates = new List<OfferWithEntity>();
        // The group is copied first, because CheckRequirement may add a DeprecatedTag to the
        // entity at hand and so change the group during the loop.
        foreach (var entity in world.Group<Offer, T, Without<DeprecatedTag, CooldownTag>>().Enumerate().ToList())
            if (DescriptionOf(entity) is { IsEnabled: true } offer && IsCandidate(entity, offer))
                candidates.Add(new OfferWithEntity(offer, entity));
        // Leaving here keeps the last batch in the history, so a daily offer from it still can't
        // come again at once.
        if (candidates.Count == 0)
            return;

        // Must come before the activation: ActivateOffer appends each name to this list, which
        // then holds the new batch alone.
        CleanHistory(candidates[0].Offer.Type);
        if (packet)
            ActivatePacketWithPriceDifference(candidates, PriceDifference);
        else if (candidates.FindAll(static candidate => candidate.Offer.Type != OfferType.Predefined) is { Count: > 0 } valid)
            ActivateOffers(Dice.Pick(valid));
        else
            Log.Warning("No valid offers available!");
    }

    /// <summary>An offer of that kind is on sale, or was bought and has time left, or rests.</summary>
    static bool IsTaken<T>(World world) where T : IFilter => world.Group<Offer, T, WithAny<ActiveTag, Timer>>().HasEntities();

    static void ActivateOffers(params OfferWithEntity[] offers)
    {
        foreach (var (offer, entity) in offers)
            ActivateOffer(entity, offer);
    }

    /// <summary>
    /// The requirements are tested only once level, cohort, use and season fit, so an offer that
    /// fails one of those isn't deprecated here. Without PurchasingData the payment limits don't
    /// apply.
    /// </summary>
    static bool IsCandidate(Entity entity, OfferDescription offer) =>
        IsForLevel(offer, Game.PlayerProfile.GetPlayerLevel())
        && Game.AdvertisingManager.ContainsCurrentCohort(offer.Cohort)
        && !IsUsedUp(entity, offer.Type)
        && IsInSeason(offer, Game.GetServerTimeStamp())
        && offer.Requirements.TrueForAll(requirement => CheckRequirement(entity, requirement))
        && (!Home.Singleton.Match(out PurchasingData paid) || IsForPayments(offer, paid))
        && (offer.Type != OfferType.Daily || GetBatch(OfferType.Daily)?.Contains(offer.Name) != true);

    /// <summary>Unlike a pack's or a preset's, an offer's highest level is not included.</summary>
    static bool IsForLevel(OfferDescription offer, int level) => level >= offer.MinLevel && (offer.MaxLevel <= 0 || level < offer.MaxLevel);

    /// <summary>A usual offer comes once, a piggy bank until it is bought.</summary>
    static bool IsUsedUp(Entity entity, OfferType type) => type switch
    {
        OfferType.Usual => entity.Has<Purchased>() || entity.Has<TimeExpiredTag>(),
        OfferType.PiggyBank => entity.Has<Purchased>(),
        _ => false,
    };

    /// <summary>
    /// Both ends are included. A season needs both: with a start of 100 and an end of 0 the offer
    /// is always in season.
    /// </summary>
    static bool IsInSeason(OfferDescription offer, long now) =>
        offer.TimestampStart < 1 || offer.TimestampEnd < 1 || now >= offer.TimestampStart && now <= offer.TimestampEnd;

    /// <summary>A limit of 0 is none.</summary>
    static bool IsForPayments(OfferDescription offer, PurchasingData paid) =>
        (offer.CumulativePayMin <= 0 || paid.TotalDollarsSpent > offer.CumulativePayMin)
        && (offer.CumulativePayMax <= 0 || paid.TotalDollarsSpent <= offer.CumulativePayMax)
        && paid.AveragePurchase >= offer.ExpensivePaymentMin
        && (offer.ExpensivePaymentMax <= 0 || paid.AveragePurchase <= offer.ExpensivePaymentMax);

    /// <summary>A requirement that can never be met any more rules the candidate out for good.</summary>
    static bool CheckRequirement(Entity candidate, OfferRequirement requirement)
    {
        // An unnamed or unknown offer fails the requirement but leaves the candidate for later
        // rounds.
        if (requirement.RequiredOfferName is not { } name || !Home.Offers.TryGet(new Offer(name), out Entity other))
            return false;
        var (isBought, isExpired) = (other.Has<Purchased>(), other.Has<TimeExpiredTag>());
        // The second value counts only when the first is false. If the other offer must be bought
        // but has expired unbought, this gives (false, true) and the candidate is dropped; if it
        // must not be bought and isn't, (true, true) simply passes.
        var (isMet, isHopeless) = (requirement.RequiredOfferState, requirement.ReverseRequirement) switch
        {
            (OfferState.WaitForCondition, var isReversed) => (other.Has<WaitForConditionsTag>() != isReversed, false),
            (OfferState.Bought, false) => (isBought, isExpired),
            (OfferState.Bought, true) => (!isBought, true),
            (OfferState.TimeExpired, false) => (isExpired, isBought),
            (OfferState.TimeExpired, true) => (!isExpired, true),
            _ => throw new ArgumentOutOfRangeException(nameof(requirement), requirement.RequiredOfferState, "No offer can be in that state."),
        };
        if (!isMet && isHopeless)
            candidate.Set(new DeprecatedTag());
        return isMet;
    }
}
