/*
 * Checks how AdvertisingManager turns the service's events into one reward, and how it handles
 * cooldowns, cohorts and reports. The player starts at level 11, and most tests work on the game's
 * own manager; the reload test builds a separate one. Events are either sent straight to the
 * rewarded ad or produced by WatchFilm, and a frame is run where reports or impressions have to be
 * passed on. The placement rules are changed in place, on the description the manager itself hands
 * out.
 */
using static VazuZududuv.AdvertisingPlacementState;

namespace Tests;

public sealed class AdvertisingTests : PlayerTest
{
    const AdvertisingPlacementType Placement = AdvertisingPlacementType.X2;

    static AdvertisingManager Ads => Game.AdvertisingManager;

    public AdvertisingTests() => _player.StartIn(States.AtLevel(11));

    /// <summary>
    /// In "Closed Rewarded" the early close calls the second action, and the late reward still
    /// pays, hence "unwatched paid". Repeated events add nothing: three Rewarded and three Closed
    /// in the third row give a single "paid".
    /// </summary>
    [Theory]
    [InlineData("Rewarded Closed", "paid")]
    [InlineData("Closed Rewarded", "unwatched paid")]
    [InlineData("Rewarded Rewarded Closed Closed Rewarded Closed", "paid")]
    [InlineData("Closed Displayed Closed", "unwatched")]
    [InlineData("DisplayFailed Rewarded", "unwatched")]
    public void An_ad_pays_once_whatever_the_service_reports_and_leaves_the_game_running(string events, string expected)
    {
        List<string> heard = [];
        Ads.ShowAdvertising(Placement, () => heard.Add("paid"), () => heard.Add("unwatched"));
        // Asked for while the first ad is still on, so this request must be dropped: no row
        // expects its words.
        Ads.ShowAdvertising(AdvertisingPlacementType.Altar, () => heard.Add("paid to the second"));
        foreach (var name in events.Split())
            Ads.Mediation.RewardedVideoAd!.Send(Enum.Parse<AdEvent>(name), new AdNotice(null));
        Assert.Equal(expected.Split(), heard);
        Assert.False(Ads.IsWatching || Audio.IsPaused);
    }

    [Fact]
    public void An_ad_that_throws_at_its_start_is_logged_and_pays_once()
    {
        var paid = 0;
        Ads.Mediation.RewardedVideoAd!.On(AdEvent.Displayed, _ => throw new InvalidOperationException("torn reel"));

        Ads.ShowAdvertising(Placement, () => paid++);
        // Checked before any film has played: the failed start pays at once and leaves neither the
        // watching flag nor the pause behind. The film that follows must not pay again.
        Assert.Equal((1, false, false), (paid, Ads.IsWatching, Audio.IsPaused));
        _player.WatchFilm();
        _player.Frame();

        Assert.Equal((1, true), (paid, Ads.IsTestAviable()));
        // RemoveAll returns how many it removed, so this line both proves that the error was
        // logged once and takes it off the list.
        Assert.Equal(1, _player.Errors.RemoveAll(error => error.Contains("torn reel")));
        Assert.Contains("torn reel", Assert.Single(_player.ReadReports(), report => report.Service == "crash").Text("text"));
    }

    [Fact]
    public void A_reload_before_the_service_has_started_leaves_the_run_its_ads()
    {
        var ads = new AdvertisingManager();
        ads.Initialize();
        ads.Shutdown();
        // The second start comes before the first has had time to finish. No ad is ready yet, and
        // one must be after the wait.
        ads.Initialize();
        Assert.False(ads.IsTestAviable());

        _player.Wait(0.1);

        Assert.True(ads.IsTestAviable());
    }

    [Fact]
    public void A_placement_rests_between_its_steps_and_is_closed_after_the_last_until_its_day_is_over()
    {
        var rules = Ads.GetAdvertisingDescriptionForCurrentCohort(Placement)!;
        (rules.WatchCountBeforeCooldown, rules.Cooldowns) = (2, [600, 3600]);
        // Each row holds the seconds to wait, the ads to take, the cooldown left and the count
        // watched. Two ads bring the 600-second rest, and the next two the 3600-second one. After
        // the last pair 600 + 3600 = 4200 seconds of the day have gone, so 86400 - 4200 = 82200
        // remain. When they are over, the count returns to 0 and the steps begin again at 600.
        foreach (var (wait, ads, cooldown, watched) in new[] { (0, 1, 0, 1), (0, 1, 600, 2), (599, 0, 1, 2), (1, 0, 0, 0), (0, 2, 3600, 2), (3600, 2, 82200, 2), (82199, 0, 1, 2), (1, 0, 0, 0), (0, 2, 600, 2) })
        {
            _player.Away(TimeSpan.FromSeconds(wait));
            for (var i = 0; i < ads; i++)
                Ads.SkipAdvertising(Placement);
            Assert.Equal(cooldown > 0 ? NotAvailableByCooldown : Available, Ads.GetPlacementState(Placement, out var left, checkReady: true));
            Ads.GetAvailableCount(Placement, out var max, out var counted);
            Assert.Equal((cooldown, 2, watched), ((int)left, max, counted));
        }
    }

    [Fact]
    public void Spending_chooses_the_cohort_and_one_who_has_lapsed_keeps_its_limits()
    {
        States.AtLevel(25).Apply();
        // Rows hold dollars spent, days since the last payment, the cohort and the state of
        // MainScreen at level 25. Half a dollar still makes a guest and 0.99 a regular; 29 days
        // keep a payer regular, while 31 make him passive, with the same level limit.
        foreach (var (dollars, days, cohort, eggTimer) in new[] { (0, 900, "guest", Available), (0.5f, 0, "guest", Available), (0.99f, 29, "regular", NotAvailableByLevel), (50, 31, "regular_passive", NotAvailableByLevel) })
        {
            Game.HomeWorld.Singleton.Set(new PurchasingData { TotalDollarsSpent = dollars, LastPaymentTime = _player.Now.AddDays(-days) });
            Assert.Equal((cohort, eggTimer), (Ads.GetCurrentCohortName(), Ads.GetPlacementState(AdvertisingPlacementType.MainScreen, checkReady: true)));
            Assert.All(Enum.GetValues<AdvertisingPlacementType>(), type => Assert.NotNull(Ads.GetAdvertisingDescriptionForCurrentCohort(type)));
        }
        // The loop leaves the player in regular_passive. "regular" doesn't match it, so names are
        // compared whole and not by their beginning.
        Assert.False(Ads.ContainsCurrentCohort(["guest", "regular"]));
        Assert.True(Ads.ContainsCurrentCohort(["", "guest"]));
    }

    [Fact]
    public void A_film_is_reported_in_order_and_a_free_gift_counts_as_no_view()
    {
        // Earlier reports, such as those of the start, are counted here so that they can be
        // skipped below.
        var known = _player.ReadReports().Count;
        Ads.ShowAdvertising(AdvertisingPlacementType.MiniGameSwipe, null);
        _player.WatchFilm();
        _player.Frame();
        Ads.ShowAdvertising(AdvertisingPlacementType.Bank, null);

        var (ad, rest) = ("type=REWARDED network=short_films placement=mini_game_swipe revenue=0", $"hard_balance={Held("hard")} energy_balance={Held("energy")} island=base");
        var reports = _player.ReadReports().Skip(known).ToList();
        Assert.Equal(
            [$"adv_start {ad} {rest}", $"adv_end {ad} reward_type=mini_game_swipe reward_amount=1 {rest}", $"adv_request type= {rest}"],
            reports.Where(report => report.Name.StartsWith("adv_", StringComparison.Ordinal)).Take(3).Select(report => report.ToString()));
        Assert.Single(reports, report => report.Name == "$ad_revenue");
        Assert.Single(reports, report => report.Name == "$ad");
        // Two placements were shown but only one film was watched, so one view is counted. The
        // gift from Bank still starts its cooldown.
        Assert.True(Game.HomeWorld.Singleton.Match(out ZuviAnalyticsData data) && data.RewardedViews == 1);
        Assert.Equal(NotAvailableByCooldown, Ads.GetPlacementState(AdvertisingPlacementType.Bank, checkReady: true));
    }

    [Fact]
    public void The_self_test_passes_after_impressions_from_another_thread_and_finds_revenue_that_went_astray()
    {
        using var log = new LogRecorder();
        var reporter = new Thread(() =>
        {
            foreach (var revenue in new double?[] { 0.25, null })
                Ads.Mediation.Service.ReportImpression(new AdImpression(revenue, "", "", "", "", ""));
        });
        reporter.Start();
        reporter.Join();
        // Join guarantees that both impressions have been handed in, yet none is counted until a
        // frame runs on the game's own thread.
        Assert.Equal(0, AdLogger.ImpressionsReceived);
        _player.Frame();
        AdDiagnostics.RunAll();
        AdLogger.PrintReport();
        Assert.Empty(log.Errors);
        // RunAll and PrintReport each give the warning, which makes two. The errors further down
        // are counted the same way.
        Assert.Equal(2, log.Warnings.Count(text => text.Contains("1 impression(s) had null revenue")));

        // Goes straight to the logger, past the service. Impressions with revenue are now two,
        // 0.25 and 1; the null one is left out.
        AdLogger.OnImpressionReceived("", "", "", 1, "");
        AdDiagnostics.RunAll();
        AdLogger.PrintReport();
        Assert.Equal(2, log.Errors.Count(text => text.Contains("2 impression(s) with revenue")));
        _player.Errors.RemoveAll(log.Errors.Contains);
    }
}
