/*
 * Keeps tallies of impressions, attribution calls and granted rewards, logs each event as it
 * comes, and sums them up on request. An impression and the outcome of sending its revenue arrive
 * through separate calls, and PrintVerdicts compares the two sides. The integer counters change
 * through Interlocked, while the sum of revenue is guarded by a lock. Forget sets everything back
 * to zero, and Reset does so with a line in the log.
 */
using static System.FormattableString;

namespace VazuZududuv;

/// <summary>Counts the ads of this run and what became of their revenue, for the developer's log. Any thread may tell it of one.</summary>
public static class AdLogger
{
    const string Tag = "[AdRevenue]";

    /// <summary>
    /// Each impression raises the first count and exactly one of the other two, so the first is
    /// their sum once no call is under way.
    /// </summary>
    static int _impressionsReceived, _impressionsWithRevenue, _impressionsNullRevenue;
    static int _attributionCallsSuccess, _attributionCallsFailed, _attributionCallsSkipped;
    static int _rewardedViewsFromAd, _rewardedViewsFree;

    /// <summary>US dollars.</summary>
    static double _totalRevenueSent;

    /// <summary>
    /// Guards _totalRevenueSent: adding to a double is a read and a write, and Interlocked.Add has
    /// no form for doubles.
    /// </summary>
    [Lasting]
    static readonly Lock _revenueLock = new();

    public static int ImpressionsReceived => _impressionsReceived;
    public static int ImpressionsWithRevenue => _impressionsWithRevenue;
    public static int ImpressionsNullRevenue => _impressionsNullRevenue;
    public static int AttributionCallsSuccess => _attributionCallsSuccess;
    public static int AttributionCallsFailed => _attributionCallsFailed;

    public static void OnImpressionReceived(string adNetwork, string adFormat, string placement, double? revenue, string auctionId)
    {
        Interlocked.Increment(ref _impressionsReceived);
        // The conditional ref chooses the field to raise. Only null counts as missing: a revenue
        // of 0 goes to the impressions with revenue.
        Interlocked.Increment(ref revenue.HasValue ? ref _impressionsWithRevenue : ref _impressionsNullRevenue);
        // The invariant culture keeps the decimal point the same on every device: 0.0125 gives
        // 0.012500.
        var dollars = revenue.HasValue ? Invariant($"{revenue:F6}") : "NULL";
        Log.Info($"{Tag} IMPRESSION | network={adNetwork} format={adFormat} placement={placement} revenue={dollars} auctionId={auctionId} backgroundThread={Thread.CurrentThread.IsBackground}");
    }

    public static void OnAttributionCallSuccess(string adNetwork, double revenue, string auctionId)
    {
        Interlocked.Increment(ref _attributionCallsSuccess);
        // Revenue is summed here and not on the impression, so the total holds only what was sent.
        // Of impressions worth 0.01 and 0.02, with the second call failing, the report shows
        // $0.0100.
        lock (_revenueLock)
            _totalRevenueSent += revenue;
        Log.Info(Invariant($"{Tag} ATTRIBUTION OK | network={adNetwork} revenue={revenue:F6} auctionId={auctionId}"));
    }

    public static void OnAttributionCallFailed(string error)
    {
        Interlocked.Increment(ref _attributionCallsFailed);
        Log.Warning($"{Tag} ATTRIBUTION FAILED | error={error}");
    }

    /// <summary>
    /// The skipped count appears in the report, but no verdict depends on it.
    /// </summary>
    public static void OnAttributionCallSkipped(string auctionId)
    {
        Interlocked.Increment(ref _attributionCallsSkipped);
        Log.Info($"{Tag} ATTRIBUTION SKIPPED | reason=null_revenue auctionId={auctionId}");
    }

    /// <summary>
    /// The total is the caller's own figure and is only logged; the counters here tell views after
    /// an ad from free rewards.
    /// </summary>
    public static void OnRewardGranted(bool fromAd, string placement, int totalRewardedViews)
    {
        Interlocked.Increment(ref fromAd ? ref _rewardedViewsFromAd : ref _rewardedViewsFree);
        Log.Info(Invariant($"{Tag} REWARD | fromAd={fromAd} placement={placement} totalRewardedViews={totalRewardedViews}"));
    }

    public static void PrintReport()
    {
        double total;
        // Copied under the lock, which is then released before any logging.
        lock (_revenueLock)
            total = _totalRevenueSent;
        Log.Info($"{Tag} ===== SESSION AD REPORT =====");
        Log.Info($"{Tag} Impressions received : {_impressionsReceived} (with_revenue={_impressionsWithRevenue} null_revenue={_impressionsNullRevenue})");
        Log.Info($"{Tag} Attribution calls     : success={_attributionCallsSuccess} failed={_attributionCallsFailed} skipped={_attributionCallsSkipped}");
        Log.Info(Invariant($"{Tag} Sent to attribution   : ${total:F4}"));
        Log.Info($"{Tag} Rewarded views        : fromAd={_rewardedViewsFromAd} free(no_ad)={_rewardedViewsFree}");
        PrintVerdicts();
        Log.Info($"{Tag} ===== END REPORT =====");
    }

    static void PrintVerdicts()
    {
        // With 5 paid impressions and 4 successes this is true. With no paid impressions it is
        // false, and neither the mismatch nor the OK line is written.
        var isMismatch = _impressionsWithRevenue > 0 && _impressionsWithRevenue != _attributionCallsSuccess;
        if (_attributionCallsFailed > 0)
            Log.Error($"{Tag} FAIL: {_attributionCallsFailed} attribution call(s) threw an exception");
        if (isMismatch)
            Log.Error($"{Tag} FAIL: mismatch, {_impressionsWithRevenue} impression(s) with revenue but {_attributionCallsSuccess} sent to attribution");
        else if (_impressionsWithRevenue > 0)
            Log.Info($"{Tag} OK: all {_impressionsWithRevenue} impression(s) with revenue were sent to attribution");
        if (_impressionsNullRevenue > 0)
            Log.Warning($"{Tag} INFO: {_impressionsNullRevenue} impression(s) had null revenue — skipped (expected for non-bidding instances)");
        if (_rewardedViewsFree > 0)
            Log.Warning($"{Tag} INFO: {_rewardedViewsFree} FreeWithoutAdvertising reward(s) — NOT counted in rewarded_views (correct)");

        // The closing PASS needs at least one impression, no failed call and no mismatch. Two
        // impressions that both lack revenue therefore still pass, after their own warning. When a
        // call failed or the counts differ, the errors above stand alone.
        if (_impressionsReceived == 0)
            Log.Warning($"{Tag} INFO: no impressions recorded this session — watch an ad first");
        else if (_attributionCallsFailed == 0 && !isMismatch)
            Log.Info($"{Tag} PASS: ad revenue reporting looks correct");
    }

    public static void Reset()
    {
        Forget();
        Log.Info($"{Tag} Session stats reset");
    }

    /// <summary>
    /// Clears the counts without a word in the log; Reset is the same with one.
    /// </summary>
    public static void Forget()
    {
        (_impressionsReceived, _impressionsWithRevenue, _impressionsNullRevenue) = (0, 0, 0);
        (_attributionCallsSuccess, _attributionCallsFailed, _attributionCallsSkipped) = (0, 0, 0);
        (_rewardedViewsFromAd, _rewardedViewsFree) = (0, 0);
        // The same lock as for adding: a reset between the read and the write of an addition would
        // be undone by the old sum.
        lock (_revenueLock)
            _totalRevenueSent = 0;
    }
}
