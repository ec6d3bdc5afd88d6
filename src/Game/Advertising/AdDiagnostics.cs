/*
 * Runs a fixed series of checks on the ad setup and logs one line per verdict, then a summary.
 * RunAll zeroes three shared counters and calls the checks in turn; each ends in Pass, Fail or
 * Warn, which both count and log, and Judge picks between the first two. The checks read the home
 * world's analytics singleton, the advertising manager's placements and the counters that AdLogger
 * has gathered so far, so the outcome depends on when the run takes place.
 */
using static System.FormattableString;

namespace VazuZududuv;

/// <summary>Checks that ads are set up and counted as they should be, and writes its verdicts to the developer's log.</summary>
public static class AdDiagnostics
{
    const string Tag = "[AdDiag]";

    /// <summary>Each run begins them anew.</summary>
    [Lasting] static int _passed, _failed, _warned;

    static AdvertisingManager Ads => Game.AdvertisingManager;

    public static void RunAll()
    {
        (_passed, _failed, _warned) = (0, 0, 0);
        Log.Info($"{Tag} ===== RUNNING AD DIAGNOSTICS =====");
        TestZuviAnalyticsDataAccessible();
        TestRewardedViewsNotNegative();
        TestLtvNotNegative();
        TestAllPlacementsHaveEntities();
        TestAllPlacementsHaveBalanceDescription();
        TestPlacementMappingComplete();
        TestMediationAdReady();
        TestSessionImpressionStats();
        Log.Info($"{Tag} ===== RESULTS: {_passed} passed / {_failed} failed / {_warned} warnings =====");
    }

    /// <summary>
    /// Arguments are evaluated from left to right, so Match has filled data before the message
    /// reads it. Without the singleton a run shows one failure here and two warnings from the next
    /// two checks, which skip themselves.
    /// </summary>
    static void TestZuviAnalyticsDataAccessible() => Judge(Game.HomeWorld.Singleton.Match(out ZuviAnalyticsData data),
        Invariant($"ZuviAnalyticsData found: RewardedViews={data.RewardedViews} LTV={data.Ltv:F4} Sessions={data.TotalSessions}"),
        "ZuviAnalyticsData singleton not found — RewardedViews and LTV cannot be tracked");

    static void TestRewardedViewsNotNegative()
    {
        if (TryGetData(out var data))
            Judge(data.RewardedViews >= 0, $"RewardedViews >= 0: {data.RewardedViews}", Invariant($"RewardedViews is negative: {data.RewardedViews}"));
    }

    static void TestLtvNotNegative()
    {
        if (TryGetData(out var data))
            Judge(data.Ltv >= 0, Invariant($"LTV >= 0: {data.Ltv:F4}"), Invariant($"LTV is negative: {data.Ltv}"));
    }

    /// <summary>
    /// The lookup answers Entity.Null for a placement that no entity carries, which is what the
    /// test looks for.
    /// </summary>
    static void TestAllPlacementsHaveEntities()
    {
        var missing = ListWithout(static type => !Ads.GetAdvertisingPlacementWithEntity(type).Entity.IsNull);
        Judge(missing == "", "All placement types have ECS entities", "Missing ECS entities for placements: " + missing);
    }

    static void TestAllPlacementsHaveBalanceDescription()
    {
        var missing = ListWithout(static type => Ads.GetAdvertisingDescription(type) != null);
        Judge(missing == "", "All placement types have balance descriptions", "Missing balance descriptions for placements: " + missing);
    }

    /// <summary>
    /// A gap only warns, since a placement without rules still works: GetPlacementState then treats
    /// it as free. A passive player's cohort falls back to the plain one, so a placement is listed
    /// only if neither has rules, or if it has no description at all.
    /// </summary>
    static void TestPlacementMappingComplete()
    {
        var (cohort, missing) = (Ads.GetCurrentCohortName(), ListWithout(static type => Ads.GetAdvertisingDescriptionForCurrentCohort(type) != null));
        if (missing == "")
            Pass($"Cohort '{cohort}' has descriptions for all placements");
        else
            Warn($"Cohort '{cohort}' has no description for: {missing}");
    }

    static void TestMediationAdReady()
    {
        if (Ads.IsTestAviable())
            Pass("The rewarded video is ready to show");
        else
            Warn("The rewarded video is not ready: waiting for a load, or no fill");
    }

    static void TestSessionImpressionStats()
    {
        // Without impressions the comparisons below would pass on zeros and prove nothing, so the
        // check stops at a warning.
        if (AdLogger.ImpressionsReceived == 0)
        {
            Warn("No impressions recorded this session — watch an ad to populate stats");
            return;
        }
        // Copied once, so that each test and its message speak of the same number even if another
        // thread counts on meanwhile.
        var (failed, paid, sent) = (AdLogger.AttributionCallsFailed, AdLogger.ImpressionsWithRevenue, AdLogger.AttributionCallsSuccess);
        Judge(failed == 0, "No attribution call failed", $"{failed} attribution call(s) failed");
        // With 3 paid impressions, 2 sent and 1 failed, both this and the test above fail, which
        // adds 2 to the failures. With none paid the comparison is left out.
        if (paid > 0)
            Judge(paid == sent, $"All {paid} impression(s) with revenue were sent to attribution", $"{paid} impression(s) with revenue, but {sent} sent to attribution");
        if (AdLogger.ImpressionsNullRevenue > 0)
            Warn($"{AdLogger.ImpressionsNullRevenue} impression(s) had null revenue (non-bidding waterfall instances — expected)");
    }

    /// <summary>
    /// Callers may use data only when this returns true; otherwise the warning is already counted.
    /// </summary>
    static bool TryGetData(out ZuviAnalyticsData data)
    {
        if (Game.HomeWorld.Singleton.Match(out data))
            return true;
        Warn("ZuviAnalyticsData not found — skipping");
        return false;
    }

    /// <summary>Names the placements that lack something, and those for which the asking itself went wrong.</summary>
    static string ListWithout(Func<AdvertisingPlacementType, bool> has)
    {
        List<string> missing = [];
        // The try stands inside the loop, so a placement whose lookup throws is listed with its
        // error and the others are still asked.
        foreach (var type in Enum.GetValues<AdvertisingPlacementType>())
            try
            {
                if (!has(type))
                    missing.Add($"{type}");
            }
            catch (Exception exception)
            {
                missing.Add($"{type}({exception.Message})");
            }
        // An empty result is the callers' sign that nothing is missing. Two gaps, the second by an
        // exception, read like "A, B(message)".
        return string.Join(", ", missing);
    }

    /// <summary>
    /// Both texts are built before the call, whichever is used, so neither may rely on the test
    /// having passed.
    /// </summary>
    static void Judge(bool isGood, string passed, string failed)
    {
        if (isGood)
            Pass(passed);
        else
            Fail(failed);
    }

    static void Pass(string message)
    {
        _passed++;
        Log.Info($"{Tag} PASS | {message}");
    }

    static void Fail(string message)
    {
        _failed++;
        Log.Error($"{Tag} FAIL | {message}");
    }

    static void Warn(string message)
    {
        _warned++;
        Log.Warning($"{Tag} WARN | {message}");
    }
}
