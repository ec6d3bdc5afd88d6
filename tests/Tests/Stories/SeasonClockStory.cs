/*
 * Checks that daily tasks, daily energy and the end of a season happen once when the clock jumps,
 * turns back or crosses a boundary in another time zone. Each test puts the player at a number of
 * days after States.FirstSeason, moves the clock with Away, SetClockBack or ComeBackAfter, and
 * compares balances with those noted before. A further start, often after a kill, shows that
 * nothing is paid twice and that the result was saved. Amounts must be noted before the clock
 * moves, since the end of a season changes them.
 */
using System.Globalization;
using static TestScenes.GamePlayer;

namespace Tests;

/// <summary>Whatever the clock does, a season's days and ends come once.</summary>
public sealed class SeasonClockStory : PlayerTest
{
    public enum Passing { Closed, WindowOpen }

    /// <summary>
    /// Coarser frames of a twentieth of a second, so the long waits take fewer of them.
    /// </summary>
    public SeasonClockStory() => _player.FrameTime = 1 / 20.0;

    /// <summary>
    /// The text is read as UTC and stays UTC, so the zone a test sets can't shift its dates.
    /// </summary>
    static DateTime Utc(string time) => DateTime.Parse(time, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);

    /// <summary>The player has bought the pass, has 100 energy in the Teapot, and has taken all that the day had for him, but nothing of the rows.</summary>
    [Theory]
    [InlineData("UTC", "2026-12-02 23:50", "2026-12-02 23:58", Passing.Closed, "soup", false)]
    [InlineData("UTC", "2026-12-02 23:50", "2026-12-03 00:01", Passing.Closed, "soup", true)]
    [InlineData("UTC", "2026-12-02 23:50", "2026-12-03 00:01", Passing.WindowOpen, "soup", true)]
    [InlineData("UTC", "2026-12-06 23:50", "2026-12-07 00:01", Passing.Closed, "soup", true)]
    [InlineData("UTC", "2026-12-27 23:50", "2026-12-28 00:01", Passing.WindowOpen, "bread", true)]
    [InlineData("UTC", "2026-12-31 23:50", "2027-01-01 00:01", Passing.Closed, "bread", true)]
    [InlineData("Europe/Berlin", "2027-03-28 00:30", "2027-03-28 23:30", Passing.Closed, "cheese", false)]
    [InlineData("Europe/Berlin", "2027-10-31 00:30", "2027-10-31 23:30", Passing.Closed, "tea", false)]
    [InlineData("Pacific/Kiritimati", "2026-12-27 09:00", "2026-12-27 23:50", Passing.Closed, "soup", false)]
    [InlineData("Pacific/Pago_Pago", "2026-12-27 23:50", "2026-12-28 00:01", Passing.Closed, "bread", true)]
    [InlineData("UTC", "2026-12-29 12:00", "2026-12-26 12:00", Passing.Closed, "bread", false)]
    [InlineData("UTC", "2026-12-10 12:00", "2027-12-10 12:00", Passing.Closed, "bread", true)]
    [InlineData("UTC", "2037-12-30 12:00", "2038-02-01 12:00", Passing.Closed, null, true)]
    public void Days_and_seasons_change_once_by_the_servers_clock(string zone, string from, string to, Passing passing, string? season, bool isNewDay)
    {
        // The zone must be in force before the game starts. In Kiritimati, 14 hours ahead, 09:00
        // to 23:50 UTC crosses a local midnight, yet no new day is expected; in Pago Pago, 11
        // hours behind, 23:50 to 00:01 UTC stays within one local day, yet one is.
        using var _ = new TimeZones(zone);
        _player.StartIn(States.InSeason((Utc(from) - States.FirstSeason).TotalDays, 1900, isBought: true) + States.Owning("energy", 500));
        // With the day's tasks done and its energy taken, open daily tasks or another 20 energy
        // can come only from a new day.
        SeasonTasks(daily: true).ForEach(static task => task.Set(new IsCompleted()));
        GoldPassService.TakeEnergy(default);
        Game.HomeWorld.Singleton.Match(out GoldPass before);
        var (energy, coins) = (Energy, Held("coin"));
        // Listed now, because the rows of this season are needed for the sums after another one
        // may have taken its place.
        var rows = before.FreeReward.Concat(before.GoldPassReward).Concat([before.FreeFinalReward, before.GoldPassFinalReward]).SelectMany(static step => step.Items.Values).ToList();
        int InRows(string name) => rows.Where(item => item.Name == name).Sum(static item => item.Count);
        _player.WaitForCounters();

        if (passing == Passing.WindowOpen)
        {
            var drawer = _player.OpenDrawer("tasks");
            // Counting from the player's present time makes the jump land on the target whatever
            // time the start used up.
            _player.Away(Utc(to) - _player.Now);
            _player.Wait(1);
            // The open drawer outlives a new day but not its season. If it stays, its 12 buttons
            // are 8 long tasks and 4 daily ones.
            Assert.Equal(Utc(to) < before.EndTime, drawer.Exists());
            if (drawer.Exists())
                Assert.Equal(12, ButtonsOf(drawer, "gotoButton").Count);
        }
        else
        {
            _player.Close();
            // Away only goes forward, so a target in the past, such as 26 December from the 29th,
            // needs the clock turned back.
            if (Utc(to) < _player.Now)
                _player.SetClockBack(_player.Now - Utc(to));
            else
                _player.Away(Utc(to) - _player.Now);
            _player.StartToIsland();
        }
        _player.WaitForSave();

        // A second start must find nothing left to do.
        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        _player.CloseGreetings();
        var isOver = Utc(to) >= before.EndTime;
        GoldPassService.TakeEnergy(default);
        // An ended season pays the 100 energy of the Teapot plus the energy in the rows. Within a
        // running season a new day gives 20, and the same day nothing. The next season is expected
        // inactive, so the TakeEnergy above must add nothing to an ended one.
        Assert.Equal((season, !isOver, energy + (isOver ? 100 + InRows("energy") : isNewDay ? 20 : 0)), (Game.GoldPass.Period?.Reward, Game.GoldPass.IsActive, Energy));
        Assert.Equal((coins + (isOver ? InRows("coin") : 0), isOver ? 2 : 0), (Held("coin"), Game.HomeWorld.Group<InStorage, DecorBalance>().GetCount()));
        // A new day brings four open daily tasks. On the same day they stay completed, and without
        // a season there are none.
        Assert.Equal(season != null && isNewDay ? 4 : 0, SeasonTasks(daily: true).Count(static task => !task.Has<IsCompleted>()));
        Assert.Equal((season != null, season != null ? 8 : 0), (Hud.GoldPassButton.Object.Active, SeasonTasks(daily: false).Count));
        // The day ends at the next UTC midnight after the target, also when the clock went back.
        if (Game.HomeWorld.Singleton.Match(out GoldPass after))
            Assert.Equal(Utc(to).Date.AddDays(1), after.DailyEndTime);
    }

    /// <summary>Of the steps up to 130 spoons he has taken the second. It takes both tasks to reach the last of them.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void Tasks_that_are_done_count_and_the_end_pays_what_is_reached_but_nothing_that_was_only_lent(bool isBought, bool isKilledAtOnce)
    {
        _player.StartIn(States.Owning("plank", 0) + States.InSeason(26.5, 0, isBought));
        Entity[] done = [SeasonTasks(daily: true)[0], SeasonTasks(daily: false)[0]];
        // The two tasks' own spoons are left out of the gift, so the total is 130 only if both
        // count. Were they worth 10 and 20, the gift would be 100.
        States.GiveSpoons(130 - done.Sum(static task => task.Match(out GoldPassQuest quest) ? quest.Reward!.Count : 0));
        Array.ForEach(done, static task => States.AdvanceTask(task));
        GoldPassService.TakeReward(GoldPass.RewardType.Free, 1, 1, default);
        // Fixed before the season ends, and after the second step was taken by hand, so a second
        // payment of that step would exceed it.
        var due = (Crystals + (isBought ? 18 : 3), Held("coin") + (isBought ? 100 : 0));
        _player.ComeBackAfter(TimeSpan.FromDays(1));
        _player.CloseGreetings();
        Game.BalanceManager.ResourcesBalance.GetDescription("plank")!.Category = ResourceCategory.Temp;

        // Day 26.5 plus one day and now another makes 28.5, past the 28 days of the season.
        _player.Away(TimeSpan.FromDays(1));
        _player.WaitFor(() => Crystals == due.Item1);
        Assert.Equal(0, Held("plank"));
        // When killed at once the player never answers the windows, so the payment has to be in
        // the save without them.
        if (!isKilledAtOnce)
        {
            Assert.Contains("still in the Spoon Drawer", TextsOf(_player.WaitFor<RevenueDialog>()));
            _player.CloseGreetings();
            _player.WaitForCounters();
        }
        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        _player.CloseGreetings();
        Assert.Equal(due, (Crystals, Held("coin")));
    }

    [Fact]
    public void Escape_turns_the_line_of_the_season_s_lesson_and_the_next_click_counts()
    {
        _player.StartIn(States.SeasonBegun(0.5));
        States.ForgetSeasonLesson();
        _player.Answer(_player.WaitFor<GoldPassSrartDialog>(), "goButton");
        _player.WaitFor(() => GamePlayer.LessonStep != null, atMost: 5);
        _player.Wait(1);
        // Escape must end only the lesson: the drawer is still found afterwards, and one tap on
        // its close button has to shut it.
        _player.Escape();
        _player.Wait(0.2);
        var drawer = _player.WaitFor<GoldPassDialog>();
        Assert.Null(GamePlayer.LessonStep);
        _player.Tap(drawer.Object.GetAllInChildren<Button>().First(static button => button.Object.Name.Contains("close", StringComparison.OrdinalIgnoreCase)));
        _player.Wait(1);
        Assert.False(drawer.IsOpen);
    }

    [Fact]
    public void The_season_waits_for_its_level_and_keeps_its_own_dates()
    {
        // The clock moves before the start, so the player is already ten and a half days into the
        // season when the game first looks.
        _player.Away(States.FirstSeason.AddDays(10.5) - _player.Now);
        _player.StartIn(States.AtLevel(14) + States.Online);
        _player.Wait(2);
        Assert.False(Game.GoldPass.IsStarted);

        Game.HomeWorld.Singleton.Set(new PlayerLevel(15));
        // Setting the level component alone doesn't tell the season about it; the test makes this
        // call itself.
        Game.GoldPass.OnLevelUp();
        _player.WaitForSeasonNotice();
        Assert.True(Game.HomeWorld.Singleton.Match(out GoldPass pass));
        // Joining at day 10.5 gives a first day that ends at 11 and a season that ends at 28, not
        // 28 days after joining.
        Assert.Equal((States.FirstSeason.AddDays(11), States.FirstSeason.AddDays(28)), (pass.DailyEndTime, pass.EndTime));
    }

    [Theory]
    [InlineData(10, "2026-12-28")]
    [InlineData(30, "2027-01-25")]
    [InlineData(1000, "2026-12-28")]
    public void A_clock_that_was_far_ahead_holds_up_neither_the_next_day_nor_the_next_season(int daysAhead, string end)
    {
        // The player begins at a date that is too late, and the clock is later turned back by the
        // same number of days to day 2.5. Ten days ahead is still the first season. Thirty is the
        // second, whose end on 25 January is expected to stay.
        _player.StartIn(States.InSeason(2.5 + daysAhead, 100, isBought: true) + States.Owning("energy", 500));
        SeasonTasks(daily: true).ForEach(static task => task.Set(new IsCompleted()));
        GoldPassService.TakeEnergy(default);
        var energy = Energy;
        _player.Close();
        _player.SetClockBack(TimeSpan.FromDays(daysAhead));
        _player.StartToIsland();
        // Coming back on the same day must give nothing, and a day later 20 energy and four open
        // tasks.
        foreach (var days in (int[])[0, 1])
        {
            _player.ComeBackAfter(TimeSpan.FromDays(days));
            _player.CloseGreetings();
            GoldPassService.TakeEnergy(default);
            Assert.Equal((energy + 20 * days, 4 * days), (Energy, SeasonTasks(daily: true).Count(static task => !task.Has<IsCompleted>())));
        }
        Assert.True(Game.HomeWorld.Singleton.Match(out GoldPass pass));
        // The bought pass and the 100 spoons must outlast the correction of the clock.
        Assert.Equal((Utc(end), true, 100), (pass.EndTime, pass.IsGoldPass, Held("gold_pass_currency")));
    }
}
