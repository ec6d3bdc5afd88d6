namespace Tests;

public sealed class AnalyticsTests : PlayerTest
{
    static ResourcesSettings Known => Game.Settings.Resources;

    string[] Reports(Action action)
    {
        var before = _player.ReadReports().Count;
        action();
        return [.. _player.ReadReports().Skip(before).Select(report => report.ToString())];
    }

    static void Pay(int crystals, Action bought) => Resource.Remove("shop", Known.Hard, crystals, bought, needConfirm: false);

    [Fact]
    public void The_books_of_the_first_hour_balance()
    {
        using var player = new StoryPlayer();
        var books = new Dictionary<string, int>();
        ServiceLog.Noted += Note;
        try
        {
            player.PlayUntil(() => StoryPlayer.Level >= 9, TimeSpan.FromMinutes(80));
        }
        finally
        {
            ServiceLog.Noted -= Note;
        }

        var reported = Game.BalanceManager.ResourcesBalance.Settings.Values.Where(resource => resource.LogAnalytics).ToList();
        Assert.Equal(3, reported.Count);
        Assert.Equal(
            reported.Select(resource => (resource.Name, Resource.GetValue(resource.AssetGuid))),
            reported.Select(resource => (resource.Name, resource.InitialCount + books.GetValueOrDefault(resource.Name!))));

        void Note(string line)
        {
            var report = Report.Parse(line);
            var (name, amount) = report.Name switch
            {
                "$accrual" => (report.Text("currency"), report.Number("amount")),
                "hard_spend" or "energy_spend" => (report.Text("name"), -report.Number("amount")),
                "items_earned_spent" when report.Text("action") == "spent" => (report.Text("item_name"), -report.Number("item_amount")),
                _ => ("", 0),
            };
            books[name] = books.GetValueOrDefault(name) + amount;
        }
    }

    [Fact]
    public void A_price_is_reported_once_whatever_it_buys_and_to_the_innermost_payment()
    {
        _player.StartToIsland();
        Resource.SetValue(Known.Hard, 100);
        var reports = Reports(() => Pay(10, () =>
        {
            Pay(3, () => Resource.Add(Known.Energy, 5, "test", IncomeSource.Purchase));
            Resource.Add(Known.Wood, 2, "test", IncomeSource.InGamePurchase);
            Resource.Add(Known.Energy, 1, "test", IncomeSource.InGamePurchase);
        }));

        Assert.Equal(
            ["$payment item_id=energy item_type=shop_base amount=5 prices={\"hard\":3}", "$payment item_id=wood item_type=shop_base amount=2 prices={\"hard\":10}"],
            reports.Where(report => report.StartsWith("$payment")));
        Assert.Equal(2, reports.Count(report => report.StartsWith("hard_spend")));
        Assert.Contains("$accrual currency=energy amount=5 source=Purchase type=bought", reports);
        Assert.Contains("hard_spend hard_balance=87 energy_balance=56 island=base current_story_island= reason=shop name=hard amount=10 buy_name=wood buy_amount=2 item_balance=87", reports);
    }

    [Fact]
    public void A_single_price_counts_as_a_payment_when_only_what_it_buys_is_tracked()
    {
        _player.StartToIsland();
        Resource.SetValue(Known.Wood, 10);
        var reports = Reports(() =>
        {
            Resource.Remove("shop", Known.Wood, 3, () => Resource.Add(Known.Energy, 5, "test", IncomeSource.Exchange));
            Resource.Remove("shop", Known.Wood, 2, () => Resource.Add(Known.Clay, 1, "test", IncomeSource.Exchange));
        });
        Assert.Equal(["$payment item_id=energy item_type=shop_base amount=5 prices={\"wood\":3}"], reports.Where(report => report.StartsWith("$payment")));
    }

    [Fact]
    public void A_payment_that_ends_in_an_exception_leaves_no_exchange_open()
    {
        _player.StartToIsland();
        var reports = Reports(() => Assert.Throws<InvalidOperationException>(() => Pay(1, () => throw new InvalidOperationException())));
        Assert.Single(reports, report => report.StartsWith("hard_spend"));

        Resource.Add(Known.Wood, 2, "test", IncomeSource.Reward);
        Assert.Empty(Reports(() => Analytics.EndLogResourceExchange("late", Known.Hard, 1)));
    }

    [Fact]
    public void Nothing_is_noted_before_the_player_has_agreed()
    {
        _player.Start();
        _player.WaitFor<GDPRDialog>();

        Assert.Empty(Reports(() =>
        {
            Analytics.Event("too_early");
            Analytics.SetCustomProperty("too", "early");
            Attribution.Progress.Event("too_early");
            CrashReports.Record("too early");
        }));
        Assert.False(File.Exists(DataFolder.PathOf(ServiceLog.FileName)));
    }

    [Fact]
    public void What_a_building_asks_for_is_reported_good_by_good_with_the_balances_last()
    {
        _player.StartToIsland();
        var (house, goods) = (GamePlayer.Thing("house"), new ItemsSet { ["wood"] = new ResourceMeta(Known.Wood, 3) });

        UpgradeReports.SendResourceBalanceAnalyticsEvent(house, goods);
        UpgradeReports.SendUnlockEvent("resource_unlocked", goods["wood"], goods, house);

        Assert.Equal(
            [
                "resource_name1 resource_amount1 resource_balance1 resource1_unlocked building_level building_name island hard_balance energy_balance",
                "resource_name1 resource_amount1 resource_balance1 item_name island building_name hard_balance energy_balance",
            ],
            _player.ReadReports().TakeLast(2).Select(report => string.Join(' ', report.Keys)));
    }

    [Theory]
    [InlineData("b", AbGroupType.B)]
    [InlineData("", AbGroupType.A)]
    public void A_remote_group_is_kept_in_the_save(string remote, AbGroupType group)
    {
        _player.StartToIsland();
        ProductAnalytics.Receive(new Dictionary<string, string> { ["ab_group"] = remote });
        _player.ComeBackAfter(TimeSpan.FromHours(1));
        Assert.Equal(group, Game.GetAbGroup());
    }

    [Fact]
    public void A_level_is_reported_to_attribution_once_with_what_the_player_has_brought_in()
    {
        _player.StartToIsland();
        foreach (var revenue in (double?[])[0.25, null, 0.5])
            AttributionManager.SendImpressionDataEvent(new AdImpression(revenue, "", "", "", "", ""));
        Resource.Add(Known.Experience, Game.BalanceManager.Profile.GetXpForLevelUp(1), "test", IncomeSource.Reward);
        _player.Wait(1);

        var levels = _player.ReadReports().Where(report => report.Service == "attribution" && report.Name.Contains("level")).ToList();
        Assert.Equal(["sng_level_achieved", "mn_level_002"], levels.Select(report => report.Name));
        Assert.StartsWith("sng_level_achieved sng_attr_level=2 interstitial_views=0 rewarded_views=0 ltv=0.75 time=", levels[0].ToString());
    }
}
