/*
 * Plays seasons through the windows of the Spoon Drawer and compares the player's holdings with
 * what the rows, perks and Teapot owe. The long test goes through a whole season in visits three
 * days apart and into the next; the shorter ones start at a chosen day and number of spoons and
 * look at one rule each. Helpers such as BuyPass and LookIntoTheKitchen tap through the interface,
 * while GoldPassService is called directly where a button would not be offered or a second claim
 * has to be tried. Pass and the counters are read anew on each use, so they also hold after a
 * restart.
 */
using static TestScenes.GamePlayer;

namespace Tests;

/// <summary>The Spoon Drawer as a player meets it: tasks, both rows, the perks and the Teapot.</summary>
public sealed class SeasonStory : PlayerTest
{
    public SeasonStory() => _player.FrameTime = 1 / 20.0;

    /// <summary>
    /// Throws when no season runs, so a test fails here with a clear message and not on an empty
    /// pass later.
    /// </summary>
    static GoldPass Pass => Game.HomeWorld.Singleton.Match(out GoldPass pass) ? pass : throw new InvalidOperationException("No season runs.");

    static int Spoons => Held("gold_pass_currency");

    /// <summary>
    /// Counts stored entities one by one, so a keepsake that was given twice shows up as 2.
    /// </summary>
    static int Keepsakes(string id) => Game.HomeWorld.Group<InStorage>().Enumerate<Settings>().Count(found => found.Component1.Value == States.GuidOf(id));

    /// <summary>
    /// Gives (0, 0) if the energy entity lacks either component.
    /// </summary>
    static (int Maximum, float Recovery) EnergyCounter =>
        Resource.GetEntity(States.GuidOf("energy")).Match(out Maximum maximum, out RecoveryTimeSpan recovery) ? (maximum.Value, recovery.Value) : default;

    /// <summary>
    /// Single makes this fail if the day's tasks hold no spending task, or more than one.
    /// </summary>
    static Entity SpendingTask => SeasonTasks(daily: true).Single(static task => GoalOf(task) is VazuZududuv.Goals.SpendResource);

    (int Places, bool IsPassOffered) LookIntoTheKitchen()
    {
        _player.Tap(Thing("kitchen"));
        var kitchen = _player.WaitForOffer<ProductionWindow>();
        // The offer of a further place shows only as a button, so one button means that the pass
        // is not yet in force. A kitchen without a queue component counts as 0 places.
        var seen = (Thing("kitchen").Match(out QueueSettings size) ? size.GetSize() : 0, ButtonsOf(kitchen, "_slotGoldPassTemplate").Count == 1);
        _player.Escape();
        _player.Wait(1);
        return seen;
    }

    void BuyPass()
    {
        _player.Answer(_player.OpenDrawer(), "getGoldPassButton");
        _player.Buy(ButtonsOf(_player.WaitForOffer<GoldPassBuyDialog>(), "buyButton").Single());
        // The store's answer comes first, then the purchase is taken; the second's wait lets its
        // effects arrive before a test reads them.
        _player.TakePurchase();
        _player.Wait(1);
    }

    void CloseDrawer()
    {
        _player.Escape();
        _player.Wait(1.2);
    }

    [Fact]
    public void A_season_is_played_from_no_points_to_the_teapot_and_the_next_one_begins()
    {
        _player.Away(States.FirstSeason.AddHours(-1) - _player.Now);
        _player.StartIn(States.UsedKitchen + States.SeasonBegun(0.3));
        States.ForgetSeasonLesson();
        _player.Answer(Find<GoldPassSrartDialog>(), "goButton");
        Assert.Contains("0/40", TextsOf(_player.WaitForOffer<GoldPassDialog>()));
        _player.FollowLesson();
        Assert.Equal((8, 4), (SeasonTasks(daily: false).Count, SeasonTasks(daily: true).Count));
        Assert.All(SeasonTasks(daily: false).Concat(SeasonTasks(daily: true)), static task => Assert.Equal(0, GoalOf(task).CurrentValue));
        Assert.Equal((1, 0), (_player.TakeFromDrawer("rewards"), _player.TakeFromDrawer("tasks")));
        CloseDrawer();

        // Work counts once, and a kill doesn't take it back.
        var energy = Held("energy");
        _player.Wait(0.5);
        _player.Clear(Things("stump").First(Game.FieldView!.IsReachable));
        var spent = energy - Held("energy");
        _player.WaitForSave();
        ComeBack(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(1);
        Assert.True(spent > 0);
        // The energy the player lost by clearing the stump and the goal's progress must be the
        // same number, also after the kill.
        Assert.Equal(spent, GoalOf(SpendingTask).CurrentValue);

        // Taken before the pass is bought, to measure its perks against and to see them withdrawn
        // at the end.
        var (kitchen, counter, crystals) = (LookIntoTheKitchen(), EnergyCounter, Held("hard"));
        Assert.True(kitchen.IsPassOffered);
        // The count starts at 1 for the reward already taken from the drawer above.
        var (earned, taken) = (0, 1);
        // Ten visits, on days 0, 3, 6 and so on to 27.
        for (var day = 0; day < 28; day += 3)
        {
            if (day == 15)
            {
                // The pass comes halfway through, so until now no paid step may have been handed
                // out, and afterwards the earlier ones must still be claimable.
                Assert.DoesNotContain(Pass.GoldPassReward, static reward => reward.IsReceived);
                BuyPass();
                Assert.Equal((kitchen.Places + 1, false), LookIntoTheKitchen());
                // The maximum is rounded down as whole numbers are: 100 would become 115, and 110
                // would become 126. Recovery takes nine tenths of its former time.
                Assert.Equal((counter.Maximum * 115 / 100, counter.Recovery * 90 / 100), EnergyCounter);
            }
            // Four daily tasks and five long ones make the 9 that the drawer must hand out.
            List<Entity> done = [.. SeasonTasks(daily: true), .. SeasonTasks(daily: false).Where(static task => !task.Has<IsCompleted>()).Take(5)];
            earned += done.Sum(static task => task.Match(out GoldPassQuest quest) ? quest.Reward!.Count : 0);
            done.ForEach(static task => States.AdvanceTask(task));
            Assert.Equal((9, earned), (_player.TakeFromDrawer("tasks"), Spoons));
            taken += _player.TakeFromDrawer("rewards");
            Assert.False(Pass.HasNewRewards);

            var open = SeasonTasks(daily: false).Where(static task => !task.Has<IsCompleted>()).Select(static task => task.Match(out GoldPassQuest quest) ? quest.ReportName : "");
            // Long tasks that were collected are replaced, so there are again eight open ones, no
            // two alike.
            Assert.Equal(8, open.Distinct().Count());
            CloseDrawer();
            // No return after day 27, which leaves the last day for the Teapot. Visits on even
            // days end in a kill and those on odd days in an ordinary close.
            if (day < 27)
                ComeBack(TimeSpan.FromDays(3), killed: day % 2 == 0);
        }
        Assert.Equal((42, 2), (taken, Keepsakes("soup_stone")));
        Assert.Equal(crystals + 16 + 10 + 90 + 40, Held("hard"));

        // The Teapot is the player's even if he never sees its window.
        energy = Held("energy");
        _player.ComeBackAfter(TimeSpan.FromDays(1));
        _player.WaitForOffer<GoldPassBankRewardDialog>();
        _player.WaitForSave();
        ComeBack(TimeSpan.FromMinutes(1), killed: true);
        // Four spoons beyond 1500 make one energy. Math.Round takes halves to the even number, so
        // 130 spare spoons, or 32.5, would give 32.
        Assert.Equal(energy + (int)Math.Round((earned - 1500) / 4.0), Held("energy"));
        // In the next season the spoons are back at 0, the perks are gone and the kitchen offers
        // the pass again.
        Assert.Equal(("bread", 0, false, counter, kitchen), (Game.GoldPass.Period!.Reward, Spoons, Game.GoldPass.IsActive, EnergyCounter, LookIntoTheKitchen()));
        Assert.Equal((8, 4), (SeasonTasks(daily: false).Count, SeasonTasks(daily: true).Count));

        var reports = _player.ReadReports();
        Assert.Equal(20, reports.Count(static report => report.Name == "season_pass_step_awarded" && report.Text("pass_type") == "paid"));
        _player.Pick("soup_stone", "gui/shop_tab_storage");
    }

    void ComeBack(TimeSpan after, bool killed = false)
    {
        _player.ComeBackAfter(after, killed);
        _player.CloseGreetings();
    }

    [Fact]
    public void A_film_doubles_a_step_and_what_was_lent_goes_back_as_far_as_it_is_left()
    {
        _player.StartIn(States.Owning("plank", 0) + States.InSeason(20, 80));
        Game.BalanceManager.ResourcesBalance.GetDescription("plank")!.Category = ResourceCategory.Temp;
        GoldPassService.TakeReward(GoldPass.RewardType.Free, 0, 1, default);
        _player.WaitForCounters();
        _player.Tap(ButtonsOf(_player.OpenDrawer(), "x2Button")[^1]);
        _player.WatchFilm();
        // RemoveItems records what was lent, and after the film it must match the 10 planks held,
        // so the doubled part is owed back too.
        Assert.Equal((10, 10), (Held("plank"), Pass.RemoveItems!["plank"].Count));

        // There is one film a day, and the step that still waits offers none.
        _player.Wait(2);
        Assert.Equal((1, 0), (ButtonsOf(Find<GoldPassDialog>()!, "getButton").Count, ButtonsOf(Find<GoldPassDialog>()!, "x2Button").Count));

        // Taken, out of reach, not bought.
        var before = (Held("plank"), Held("hard"));
        GoldPassService.TakeReward(GoldPass.RewardType.Free, 2, 1, default);
        GoldPassService.TakeReward(GoldPass.RewardType.Free, 3, 1, default);
        GoldPassService.TakeReward(GoldPass.RewardType.FreeFinal, 0, 1, default);
        GoldPassService.TakeReward(GoldPass.RewardType.Paid, 0, 1, default);
        Assert.Equal(before, (Held("plank"), Held("hard")));

        // Seven planks are left where 10 are owed. The end of the season, 20 plus 8 days on, must
        // take those and stop at 0.
        Resource.RemoveWithoutAnalytics(States.GuidOf("plank"), 3);
        ComeBack(TimeSpan.FromDays(8));
        Assert.Equal(0, Held("plank"));
    }

    [Fact]
    public void What_stands_both_beside_the_keepsake_and_in_the_last_gift_is_added_up()
    {
        _player.StartIn(States.InSeason(2, 0));
        var (period, crystals) = (Game.GoldPass.Period!, Held("hard"));
        GoldPass.AddTo(period.Decor!, "hard", States.GuidOf("hard"), 7);

        // The second beginning would show it if the first had added to the design data.
        for (var i = 0; i < 2; i++)
        {
            // The running season is stopped first, so that StartGoldPass builds its rewards afresh
            // from the design data just changed.
            Game.GoldPass.StopGoldPass(_player.Now);
            Game.GoldPass.StartGoldPass();
        }
        Game.GoldPass.ActivateGoldPass();
        States.GiveSpoons(1500);
        GoldPassService.TakeReward(GoldPass.RewardType.PaidFinal, 0, 1, default);
        // The 47 crystals are the 7 added to the keepsake and 40 from the last gift.
        Assert.Equal((crystals + 47, 1), (Held("hard"), Keepsakes("soup_stone")));
    }

    [Fact]
    public void The_last_day_offers_the_pass_once_and_the_open_drawer_follows_the_purchase()
    {
        _player.StartIn(States.ParcelOffice(1) + States.InSeason(27.5, 1500));
        _player.OpenParcel();
        // The length is noted while the parcel is already being opened, since the pass has to
        // shorten a timer that runs: one of 4 hours becomes 3.
        var wait = Thing("pandora_box").Match(out Timer timer) ? timer.Length : default;
        _player.Wait(2);
        _player.Tap(Hud.GoldPassButton);
        _player.Buy(ButtonsOf(_player.WaitForOffer<GoldPassLastChanceDialog>(), "buyButton").Single());
        _player.TakePurchase();
        Assert.True(Thing("pandora_box").Match(out timer));
        Assert.Equal(wait * 0.75, timer.Length);

        // The keepsake lies on two pages, and is taken from one.
        var (drawer, energy) = (_player.OpenDrawer("perks"), Held("energy"));
        _player.Answer(drawer, "getEnergyButton");
        // The button has already given the day's energy, so this second claim must add nothing. On
        // the last day the next energy time is the end of the season itself.
        GoldPassService.TakeEnergy(default);
        Assert.Equal((energy + 20, Pass.EndTime), (Held("energy"), Pass.EnergyTime));
        Assert.Equal(1, _player.TakeFromDrawer("perks"));
        // One of the 42 rewards is gone after the keepsake was taken on the perks page, so the
        // rewards page has to show 41.
        Assert.Equal((41, 1), (ButtonsOf(_player.OpenDrawer(), "getButton").Count, Keepsakes("soup_stone")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_lesson_is_given_behind_the_stores_question(bool buys)
    {
        _player.StartIn(States.InSeason(27.5, 0));
        States.ForgetSeasonLesson();
        _player.Tap(Hud.GoldPassButton);
        _player.Answer(_player.WaitForOffer<GoldPassLastChanceDialog>(), "buyButton");
        _player.WaitForOffer<GoldPassDialog>();
        // While the store asks, the lesson must neither run nor count as given, so that it can
        // still come later.
        Assert.Equal((false, true), (Game.Tutorial!.IsTutorialActive(), Pass.ShowTutorial));
        _player.AnswerStore(buys);
        _player.Wait(1);
        Assert.True(Pass.ShowTutorial);
        if (buys)
            return;

        CloseDrawer();
        _player.Tap(Hud.GoldPassButton);
        _player.FollowLesson();
        Assert.False(Pass.ShowTutorial);
    }

    [Fact]
    public void A_pass_that_is_paid_as_its_season_ends_counts_for_the_next()
    {
        _player.StartIn(States.InSeason(26, 0));
        _player.Answer(_player.OpenDrawer(), "getGoldPassButton");
        _player.Answer(_player.WaitForOffer<GoldPassBuyDialog>(), "buyButton");
        _player.WaitFor<StoreSheet>();
        // The season ends at day 28 with the store's sheet still open, so the payment arrives
        // after the season it was begun in.
        _player.Away(TimeSpan.FromDays(2));
        _player.AnswerStore(yes: true);
        _player.WaitFor(static () => Game.GoldPass.IsActive);
        Assert.Equal("bread", Game.GoldPass.Period!.Reward);
        ComeBack(TimeSpan.FromDays(28));
        // The late purchase covers one season only: 28 days later the pass is inactive again.
        Assert.Equal(("pickle", false), (Game.GoldPass.Period!.Reward, Game.GoldPass.IsActive));
    }

    [Fact]
    public void The_perks_count_for_the_time_away_and_a_collected_task_stays_collected()
    {
        _player.StartIn(States.InSeason(2, 0, isBought: true) + States.Owning("energy", 0));
        States.AdvanceTask(SpendingTask);
        _player.Frame();
        GoldPassService.CollectQuest(SpendingTask, default);
        // From day 2 these twenty hours stay within the same day, so the collected daily task must
        // not be replaced.
        ComeBack(TimeSpan.FromHours(20));
        Assert.Equal((57, 10), (Held("energy"), Spoons));

        // The collected task keeps its place among the four but has no button to collect it again.
        Assert.Equal(4, _player.OpenDrawer("tasks").Object.GetAllInChildren<GoldPassDialogQuest>().Count(static slot => slot.Quest.Has<Daily>()));
        Assert.Empty(ButtonsOf(Find<GoldPassDialog>()!, "getButton"));

        // The magnifier of another leads out of the drawer.
        _player.Tap(ButtonsOf(Find<GoldPassDialog>()!, "gotoButton")[0]);
        _player.Answer(_player.WaitFor<DescriptionTooltip>(), "_findButton");
        _player.WaitFor(static () => Find<GoldPassDialog>() == null);
    }

    [Fact]
    public void A_running_season_allocates_nothing_with_its_window_shut_or_open()
    {
        _player.StartIn(States.InSeason(2, 300));
        // Ten seconds let the work of starting up pass before anything is measured.
        _player.Wait(10);
        Assert.Equal(0, QuietestHalfSecond());
        _player.OpenDrawer();
        // Allocation is counted for this thread alone, and the lowest of eight windows is used, so
        // the test fails only if every half second allocates.
        Assert.Equal(0, QuietestHalfSecond());

        // A save or a gull may come in between.
        long QuietestHalfSecond() => Enumerable.Range(0, 8).Min(_ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            _player.Wait(0.5);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        });
    }
}
