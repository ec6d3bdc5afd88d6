/*
 * Tears leaves off a calendar of 28 gifts and checks when the next one is offered, what it pays
 * and when the round begins again. StartAt moves the clock before the game starts, then the
 * stories tap or close the window and come back at a later time. Torn and IsShown are read
 * together: the first tells how many leaves are gone, the second whether another is offered.
 */
namespace Tests;

public sealed class CalendarStory : PlayerTest
{
    static int Torn => Game.CalendarSystem.GetCalendarProgress().GiftIndex;

    /// <summary>
    /// Also true while the window only waits in the queue behind another one.
    /// </summary>
    static bool IsShown => Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(CalendarWindow));

    /// <summary>
    /// The clock must be moved before the start, so that the game first wakes at the given date.
    /// Frames of a tenth of a second make the long waits cheap.
    /// </summary>
    void StartAt(string utc, int torn)
    {
        _player.FrameTime = 0.1;
        _player.SeeCalendar();
        _player.Away(DateTime.Parse(utc, System.Globalization.CultureInfo.InvariantCulture) - _player.Now);
        _player.StartIn(States.LeavesTorn(torn));
    }

    [Fact]
    public void All_leaves_are_torn_off_with_days_left_out_and_then_it_begins_again()
    {
        StartAt("2026-12-20 09:00", torn: 0);
        var (coins, crystals) = (Held("coin"), Held("hard"));
        for (var leaf = 0; leaf < 28; leaf++)
        {
            // After some days away another window greets him first, and the calendar waits behind it.
            for (_player.Wait(1); Game.Gui!.WindowManager.TryGetQueued(out CalendarWindow? _); _player.Wait(1))
                _player.Escape();
            Assert.Equal(leaf, Torn);
            // On each third visit the window is merely closed. That tears the leaf as well, since
            // the next round expects Torn to be one higher.
            if (leaf % 3 == 0)
            {
                _player.WaitForOffer<CalendarWindow>();
                _player.Escape();
            }
            else
            {
                // Yesterday's, tomorrow's and a second tap pay nothing.
                _player.TapLeaf(leaf - 1);
                _player.TapLeaf(leaf + 1);
                _player.TapLeaf(leaf);
                _player.TakeReward();
                _player.TapLeaf(leaf);
                _player.TapLeaf(leaf + 1);
                _player.Escape();
            }
            _player.WaitForSave();
            // The gaps run through 1, 2, 3 and 4 days, 70 in all, which carries the round over New
            // Year.
            _player.ComeBackAfter(TimeSpan.FromDays(leaf % 4 + 1), killed: true);
        }
        Assert.Equal((coins + 195, crystals + 28, 1), (Held("coin"), Held("hard"), Held("premium_storage_currency")));
        Assert.Equal((0, true), (Torn, IsShown));
    }

    /// <summary>
    /// The date is taken in UTC and has to be later than the last one. At 09:58 UTC it is 23:58 on
    /// Kiritimati, so six minutes bring midnight there but no leaf. Setting the clock back from
    /// 00:30 to 23:30 changes the date, yet brings none either.
    /// </summary>
    [Theory]
    [InlineData("2027-03-03 08:00", 15, "UTC", false)] // later that day
    [InlineData("2027-03-03 23:58", 0.1, "UTC", true)] // midnight
    [InlineData("2027-03-07 23:58", 0.1, "UTC", true)] // Monday
    [InlineData("2026-12-31 23:58", 0.1, "UTC", true)] // New Year
    [InlineData("2027-03-28 00:30", 2, "Europe/Berlin", false)] // summer time begins
    [InlineData("2027-03-07 09:58", 0.1, "Pacific/Kiritimati", false)] // midnight only on the device
    [InlineData("2027-03-07 23:58", 0.1, "Pacific/Pago_Pago", true)]
    [InlineData("2027-03-08 00:30", -1, "UTC", false)] // the clock is set back
    [InlineData("2027-03-08 12:00", -365 * 24, "UTC", false)]
    [InlineData("2026-06-03 12:00", 365 * 24, "UTC", true)] // the same day, a year later
    public void A_new_leaf_comes_with_a_new_date(string start, double hours, string zone, bool isNewDay)
    {
        using var device = new TimeZones(zone);
        StartAt(start, torn: 0);
        _player.TapLeaf(0);
        _player.Close();
        _player.SetClockAhead(TimeSpan.FromHours(hours));
        _player.StartToIsland();
        Assert.Equal((1, isNewDay), (Torn, IsShown));
        _player.ComeBackAfter(TimeSpan.FromDays(1));
        Assert.Equal((1, true), (Torn, IsShown));
    }

    [Theory]
    [InlineData(3, 5)]
    [InlineData(27, 28)]
    public void A_window_left_open_over_midnight_pays_the_next_leaf_if_there_is_one(int leaf, int tornAfterwards)
    {
        StartAt("2027-03-03 23:59:40", leaf);
        _player.TapLeaf(leaf);
        _player.TakeReward();
        // Midnight passes with the window open, so closing it tears leaf 4 as well and makes five.
        // After leaf 27 there is no further one, and the count stays at 28 until the player
        // returns.
        _player.Wait(30);
        _player.Escape();
        Assert.Equal(tornAfterwards, Torn);
        _player.ComeBackAfter(TimeSpan.Zero);
        Assert.Equal((tornAfterwards % 28, leaf == 27), (Torn, IsShown));
    }

    [Fact]
    public void A_film_doubles_the_leaf_and_a_kill_neither_takes_it_back_nor_brings_the_leaf_again()
    {
        StartAt("2027-03-03 12:00", torn: 0);
        States.AtLevel(11).Apply();
        var gift = Game.CalendarSystem.GetSlots()[0].Reward.FirstAmount!;
        States.Owning(gift.Name, 500).Apply();
        _player.TapLeaf(0);
        var dialog = _player.WaitForOffer<RevenueDialog>();
        _player.WaitFor(() => GamePlayer.ButtonsOf(dialog, "_X2Button").Count > 0);
        _player.Answer(dialog, "_X2Button");
        _player.WatchFilm();
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.Zero, killed: true);
        Assert.Equal((500 + 2 * gift.Count, 1, false), (Held(gift.Name), Torn, IsShown));
    }

    [Fact]
    public void The_cheats_hand_out_further_leaves_on_the_same_day_and_start_over()
    {
        _player.StartIn(States.LeavesTorn(3));
        _player.Cheat("_showButtons");
        _player.Cheat("_calendar");
        // The first button frees leaf 4 on the same day; the second sets the count back to zero.
        foreach (var leaf in (int[])[3, 4])
        {
            _player.TapLeaf(leaf);
            _player.TakeReward();
            Assert.Equal(leaf + 1, Torn);
            _player.Wait(1);
            _player.Answer(_player.WaitForOffer<CalendarWindow>(), leaf == 3 ? "_activateNext" : "_reset");
        }
        Assert.Equal(0, Torn);
    }

    [Fact]
    public void It_comes_once_with_its_level_even_on_New_Years_Day_and_never_without_slots()
    {
        _player.SeeCalendar();
        _player.Away(new DateTime(2027, 1, 1, 9, 0, 0) - _player.Now);
        _player.StartIn(States.AtLevel(9));
        _player.ComeBackAfter(TimeSpan.Zero);
        Assert.False(IsShown);

        States.AtLevel(10).Apply();
        // Reported twice, yet no second window may wait behind the first.
        Game.HomeWorld.OnLevelUp(showLevelUpDialog: false);
        Game.HomeWorld.OnLevelUp(showLevelUpDialog: false);
        _player.WaitForOffer<CalendarWindow>();
        Assert.False(Game.Gui!.WindowManager.HasAnyWindowInQueue());

        Game.CalendarSystem.GetSlots().Clear();
        // The open window is closed before the reset, so that IsShown can only tell of a new one.
        _player.Escape();
        Game.CalendarSystem.ResetCalendar();
        Assert.False(IsShown);
    }
}
