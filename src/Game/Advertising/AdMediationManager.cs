/*
 * Starts the ad service, creates its ad units and passes on what they report. Initialize
 * subscribes to the outcome and asks for the start; only on success does EnableAds hook up the
 * impressions and create the units. Until then RewardedVideoAd is null, and loading or showing
 * does nothing. Each impression is brought to the main thread and handed to AdLogger, attribution
 * and analytics in that order.
 */
namespace VazuZududuv;

/// <summary>All that the game says to the ad service, and the way of each ad's revenue to those who count it.</summary>
public sealed class AdMediationManager
{
    /// <summary>
    /// Kept so that Shutdown can destroy them; nothing in this class loads or shows these two
    /// units.
    /// </summary>
    AdUnit? _bannerAd;
    AdUnit? _interstitialAd;

    public AdService Service { get; } = new();

    /// <summary>Null until the service has started.</summary>
    public AdUnit? RewardedVideoAd { get; private set; }

    public void Initialize()
    {
        Log.Info("Ads: starting");
        ValidateIntegration();
        Log.Info($"Ads: stage version {typeof(Engine.Stage).Assembly.GetName().Version}");
        // Both handlers are attached before the start is asked for, so an answer that comes at
        // once isn't missed.
        Service.Initialized += SdkInitializationCompletedEvent;
        Service.InitializationFailed += SdkInitializationFailedEvent;
        Log.Info("Ads: asking the service to start");
        // Without a signed-in Auth the support ID is passed as null.
        Service.Initialize(AdMediationConfig.AppKey, Game.Auth?.ServerSupportID);
    }

    public void ValidateIntegration() => Service.ValidateIntegration();

    void SdkInitializationCompletedEvent(string configuration)
    {
        Log.Info($"Ads: the service has started with {configuration}");
        EnableAds();
    }

    /// <summary>
    /// A failed start is only logged. No units exist then, so IsRewardedVideoAdReady stays false.
    /// </summary>
    static void SdkInitializationFailedEvent(AdError error) => Log.Info($"Ads: the service didn't start: {error}");

    /// <summary>
    /// Must run on the main thread, because the current thread's ID is remembered as the main one.
    /// It must also run only once: a second run would add another impression handler, and each
    /// impression would be counted twice.
    /// </summary>
    void EnableAds()
    {
        // A real service reports impressions on a thread of its own, and those who count them live on the main one.
        var mainThread = Environment.CurrentManagedThreadId;
        Service.ImpressionDataReady += impression =>
        {
            // On the main thread the impression is handled before the event returns. From another
            // thread it waits until the stage runs the posted call, so the counts may lag a little
            // behind the ad.
            if (Environment.CurrentManagedThreadId == mainThread)
                ImpressionDataReadyEvent(impression);
            else
                Engine.Stage.Post(() => ImpressionDataReadyEvent(impression));
        };

        // From here on the rewarded ad can be loaded and shown. The names beside the events serve
        // only as text for the log.
        RewardedVideoAd = CreateLoggedUnit(AdFormat.Rewarded, AdMediationConfig.RewardedVideoAdUnitId,
            (AdEvent.Loaded, "RewardedVideoOnLoadedEvent"), (AdEvent.LoadFailed, "RewardedVideoOnAdLoadFailedEvent"),
            (AdEvent.Displayed, "RewardedVideoOnAdDisplayedEvent"), (AdEvent.DisplayFailed, "RewardedVideoOnAdDisplayedFailedEvent"),
            (AdEvent.Rewarded, "RewardedVideoOnAdRewardedEvent"), (AdEvent.Clicked, "RewardedVideoOnAdClickedEvent"),
            (AdEvent.Closed, "RewardedVideoOnAdClosedEvent"), (AdEvent.InfoChanged, "RewardedVideoOnAdInfoChangedEvent"));
        _bannerAd = CreateLoggedUnit(AdFormat.Banner, AdMediationConfig.BannerAdUnitId,
            (AdEvent.Loaded, "BannerOnAdLoadedEvent"), (AdEvent.LoadFailed, "BannerOnAdLoadFailedEvent"),
            (AdEvent.Displayed, "BannerOnAdDisplayedEvent"), (AdEvent.DisplayFailed, "BannerOnAdDisplayFailedEvent"),
            (AdEvent.Clicked, "BannerOnAdClickedEvent"), (AdEvent.Collapsed, "BannerOnAdCollapsedEvent"),
            (AdEvent.LeftApplication, "BannerOnAdLeftApplicationEvent"), (AdEvent.Expanded, "BannerOnAdExpandedEvent"));
        _interstitialAd = CreateLoggedUnit(AdFormat.Interstitial, AdMediationConfig.InterstitalAdUnitId,
            (AdEvent.Loaded, "InterstitialOnAdLoadedEvent"), (AdEvent.LoadFailed, "InterstitialOnAdLoadFailedEvent"),
            (AdEvent.Displayed, "InterstitialOnAdDisplayedEvent"), (AdEvent.DisplayFailed, "InterstitialOnAdDisplayFailedEvent"),
            (AdEvent.Clicked, "InterstitialOnAdClickedEvent"), (AdEvent.Closed, "InterstitialOnAdClosedEvent"),
            (AdEvent.InfoChanged, "InterstitialOnAdInfoChangedEvent"));
    }

    AdUnit CreateLoggedUnit(AdFormat format, string adUnitId, params ReadOnlySpan<(AdEvent Event, string Name)> lines)
    {
        var unit = Service.CreateUnit(format, adUnitId);
        // Each pass has its own name variable, so every handler logs the name it was registered
        // with.
        foreach (var (adEvent, name) in lines)
            unit.On(adEvent, notice => Log.Info($"Ads: {name} {notice.Info} {notice.Error} {notice.Reward}".TrimEnd()));
        return unit;
    }

    /// <summary>
    /// The pattern is also false for null, so it can be asked before the service has started.
    /// </summary>
    public bool IsRewardedVideoAdReady() => RewardedVideoAd is { IsReady: true };

    public void LoadAd() => RewardedVideoAd?.Load();

    /// <summary>
    /// When no ad is loaded this only logs; it neither loads one nor shows it later. Before the
    /// service has started it returns without a line.
    /// </summary>
    public void ShowAd(string? placement)
    {
        if (RewardedVideoAd is not { } ad)
            return;
        Log.Info(ad.IsReady ? $"Ads: showing a rewarded ad at {placement}" : "Ads: the rewarded ad is not ready");
        if (ad.IsReady)
            ad.Show(placement);
    }

    static void ImpressionDataReadyEvent(AdImpression? impressionData)
    {
        // A null impression is left out of every count, so it can't upset the comparison of paid
        // and sent impressions.
        if (impressionData == null)
        {
            Log.Warning("[AdRevenue] ImpressionDataReadyEvent received null impressionData");
            return;
        }
        // Counted first, so the impression is already in the tallies when the outcome of its
        // attribution call is reported.
        AdLogger.OnImpressionReceived(impressionData.AdNetwork, impressionData.AdFormat, impressionData.Placement, impressionData.Revenue, impressionData.AuctionId);
        AttributionManager.SendImpressionDataEvent(impressionData);
        Analytics.OnImpressionDataReady(impressionData);
        // Only this receiver needs a revenue: null is held back, but 0 is passed on. The receivers
        // above get the impression either way.
        if (impressionData.Revenue is { } revenue)
            GameAnalytics.RewardedAd(impressionData.AdNetwork, impressionData.AdUnitName, impressionData.Placement, revenue);
    }

    /// <summary>The rewarded ad stays, since the service is started only once in a run.</summary>
    public void Shutdown()
    {
        // Both are null if the service never started, and then there is nothing to destroy.
        _bannerAd?.Destroy();
        _interstitialAd?.Destroy();
    }
}
