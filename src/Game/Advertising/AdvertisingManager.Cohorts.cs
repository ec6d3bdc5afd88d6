namespace VazuZududuv;

// Players are grouped by what they have spent, and each group has its own rules at every placement.
public sealed partial class AdvertisingManager
{
    public const string PassivePayerPostfix = "_passive";

    /// <summary>The system forgets them at each garbage collection, and they are asked for in every frame.</summary>
    [Lasting] static readonly string[] _placementNames = Enum.GetNames<AdvertisingPlacementType>();

    /// <summary>The passive name is made once, since it is asked for in every frame.</summary>
    List<(CohortDescription Cohort, string PassiveName)> _orderedCohorts = [];
    CategoryBalance<CohortDescription>? _orderedFrom;

    /// <summary>Follows the design data, which the server may replace while the game starts.</summary>
    List<(CohortDescription Cohort, string PassiveName)> OrderedCohorts
    {
        get
        {
            if (Game.BalanceManager.CohortsBalance is var cohorts && cohorts != _orderedFrom)
                (_orderedFrom, _orderedCohorts) = (cohorts,
                    [.. cohorts.Settings.Values.OrderBy(static cohort => cohort.DollarsSpent).Select(static cohort => (cohort, cohort.Name + PassivePayerPostfix))]);
            return _orderedCohorts;
        }
    }

    static PurchasingData Purchases => Game.HomeWorld.Singleton.Match(out PurchasingData data) ? data : default;

    public int GetCohortsCount() => OrderedCohorts.Count;

    public CohortDescription GetCohort(int index) => OrderedCohorts[index].Cohort;

    public CohortDescription GetCurrentCohort() => GetCohort(GetCurrentCohortIndex());

    /// <summary>The cohort with the highest threshold that the player has passed; to have reached it is not enough.</summary>
    public int GetCurrentCohortIndex()
    {
        var (spent, best, result) = (Purchases.TotalDollarsSpent, 0f, 0);
        for (var i = 0; i < GetCohortsCount(); i++)
            if (GetCohort(i).DollarsSpent is var threshold && spent > threshold && best < threshold)
                (result, best) = (i, threshold);
        return result;
    }

    public bool IsCurrentCohortActive() =>
        GetCurrentCohort().TimeToBecomePassive is var patience
        && (patience <= 0 || Game.GetServerTimeStamp() - TimeUtils.ConvertToTimestamp(Purchases.LastPaymentTime) <= patience);

    /// <summary>Empty when the design data has no cohorts.</summary>
    public string GetCurrentCohortName() => GetCohortsCount() == 0 || IsCurrentCohortActive() ? PlainCohortName : OrderedCohorts[GetCurrentCohortIndex()].PassiveName;

    string PlainCohortName => GetCohortsCount() == 0 ? "" : GetCurrentCohort().Name ?? "";

    /// <summary>A list that names nobody means everybody.</summary>
    public bool ContainsCurrentCohort(IReadOnlyList<string?>? anyCohort) => anyCohort is null or [] or [null or "", ..] || anyCohort.Contains(GetCurrentCohortName());

    public AdvertisingPlacementDescription? GetAdvertisingDescription(AdvertisingPlacementType placementType) =>
        Game.BalanceManager.AdvertisingBalance.GetDescription(_placementNames[(int)placementType]);

    /// <summary>A passive player without rules of his own keeps those of his cohort: to have none means free and without limit.</summary>
    public AdvertisingCohortDescription? GetAdvertisingDescriptionForCurrentCohort(AdvertisingPlacementType placementType) =>
        GetAdvertisingDescription(placementType) is { } placement ? RulesOf(placement, GetCurrentCohortName()) ?? RulesOf(placement, PlainCohortName) : null;

    static AdvertisingCohortDescription? RulesOf(AdvertisingPlacementDescription placement, string cohort)
    {
        foreach (var rules in placement.CohortsDescription)
            if (rules.CohortName == cohort)
                return rules;
        return null;
    }

    /// <summary>The design data's own set, which is paid on top of what the place gives.</summary>
    public ItemsSet GetReward(AdvertisingPlacementType placementType) => GetAdvertisingDescriptionForCurrentCohort(placementType)?.Reward ?? [];
}
