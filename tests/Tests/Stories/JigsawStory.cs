/*
 * Plays the jigsaw event through its dialog and checks how spending becomes points, points become
 * pieces, and pieces open chests. StartAt puts the clock on a chosen date and starts the game,
 * Spend earns points, and ComeBackAfter carries the game over an absence. The static helpers read
 * the running game afresh at each use, so they stay right after a restart. The dates matter
 * throughout: a new day resets points and price, and a Monday brings the next picture.
 */
namespace Tests;

public sealed class JigsawStory : PlayerTest
{
    static PuzzleEvent Jigsaw => Game.PuzzleEvent;

    static string? Picture => Jigsaw.CurrentPuzzleEntity.GetId();

    /// <summary>
    /// The badge counts by its image's name among the images under the icon, so the icon itself
    /// must be on screen when this is read.
    /// </summary>
    static bool HasBadge => GamePlayer.Find<PuzzleEventGuiIcon>()!.Object.GetAllInChildren<Image>().Exists(image => image.Object.Name == "notification");

    /// <summary>
    /// A piece counts as laid when its grey cover is fully transparent. A cover that is still
    /// fading has an alpha above zero and is left out, which is why callers wait a second first.
    /// </summary>
    static int PiecesShown(Behaviour window) => window.Object.GetAllInChildren<Image>().Count(image => image.Object.Name == "greyImage" && image.Color.A == 0);

    /// <summary>
    /// The amount is granted and then removed, so the player ends with what was held before and
    /// only the act of spending is left to earn points. That lets the tests compare coins and
    /// crystals before and after without subtracting what was spent.
    /// </summary>
    static void Spend(string resource, int count)
    {
        States.Owning(resource, Held(resource) + count).Apply();
        Resource.Remove("test", States.GuidOf(resource), count, null, needConfirm: false);
    }

    /// <summary>
    /// The clock is moved by the distance from now to the wanted time, and before the game starts,
    /// so that the puzzle state begins on that date.
    /// </summary>
    void StartAt(string utc, int pieces = 0)
    {
        _player.FrameTime = 0.05;
        _player.Away(DateTime.Parse(utc, System.Globalization.CultureInfo.InvariantCulture) - _player.Now);
        _player.StartIn(States.Jigsaw(pieces));
    }

    /// <summary>
    /// After a return the event has to be online again before its picture and points are read.
    /// </summary>
    void ComeBackAfter(TimeSpan time, bool killed = false)
    {
        _player.ComeBackAfter(time, killed);
        _player.WaitFor(() => Jigsaw.IsOnline);
    }

    /// <summary>
    /// The start is a Monday, so five rounds of one day each end on Saturday and the next picture
    /// is due two days later.
    /// </summary>
    [Fact]
    public void A_picture_is_finished_within_a_week_with_its_five_chests_and_joins_the_collection()
    {
        StartAt("2027-01-04 09:00");
        var (coins, crystals, opened) = (Held("coin"), Held("hard"), 0);
        for (var day = 1; day <= 5; day++)
        {
            // Enough for six pieces, and ten crumbs that are gone by tomorrow.
            Assert.Equal((0, 20), (Jigsaw.CurrentPoints, Jigsaw.TotalPoints));
            Spend("energy", 390);
            Spend("hard", 10);
            Assert.True(HasBadge);
            var dialog = _player.OpenJigsaw();
            // Opening the dialog has turned the points into pieces. Days one to four add six each
            // and leave 10 points; the fifth starts at 24, has room for only 4 of the 28, and
            // leaves 65.
            Assert.Equal((Math.Min(6 * day, 28), day < 5 ? 10 : 65), (Jigsaw.CurrentPuzzlePieces, Jigsaw.CurrentPoints));
            _player.TurnJigsawTo(PuzzleDialog.PuzzleTab);
            // The last piece brings up the finished picture over the dialog, so the way back has
            // to be taken and the dialog fetched again before the chests can be tapped.
            if (day == 5)
            {
                Assert.Contains("Thirty-One Years Late", GamePlayer.TextsOf(_player.WaitForOffer<PuzzleViewer>()));
                _player.Press("gui/puzzle_dialog/back");
                dialog = _player.WaitForOffer<PuzzleDialog>();
            }
            else
            {
                _player.Wait(1);
                Assert.Equal(6 * day, PiecesShown(dialog));
            }

            // Every chest is tapped every day: those that are open or not yet reached pay nothing.
            for (var chest = 1; chest <= 5; chest++)
            {
                _player.TapJigsawChest(chest);
                Tooltip.TryHideCurrent();
            }
            // The reports add up over the restarts, so day three finds three different chests.
            // Chests are counted once by index here; a double payment would show in the coin and
            // crystal totals after the loop.
            opened = _player.ReadReports().Where(report => report.Name == "puzzle_event_chest_obtained").DistinctBy(report => report.Number("chest_index")).Count();
            Assert.Equal(day, opened);
            _player.Escape();
            // The save must be written before the game is killed, since the next day goes on from
            // it.
            _player.WaitForSave();
            Assert.False(HasBadge);
            ComeBackAfter(TimeSpan.FromDays(1), killed: true);
        }
        // Spend leaves the balance as it was, so these 70 coins and 8 crystals come from the five
        // chests together.
        Assert.Equal((coins + 70, crystals + 8), (Held("coin"), Held("hard")));

        // It is Saturday and the picture is complete, so spending earns no points until Monday
        // brings the second picture.
        Spend("energy", 50);
        Assert.Equal(("picture_001", 0), (Picture, Jigsaw.CurrentPoints));
        ComeBackAfter(TimeSpan.FromDays(2));
        Assert.Equal(("picture_002", 0), (Picture, Jigsaw.CurrentPuzzlePieces));
        var collection = _player.OpenJigsaw();
        _player.TurnJigsawTo(PuzzleDialog.CollectionTab);
        Assert.Contains("January 2027 | February 2027", GamePlayer.TextsOf(collection));
        // Only a collected picture has an initialized view, so exactly one is expected after the
        // first week. Closing its viewer leads back to the collection, as the month's name shows.
        _player.Tap(Assert.Single(collection.Object.GetAllInChildren<Puzzle>(), view => view.IsInitialized));
        Assert.Contains("Thirty-One Years Late", GamePlayer.TextsOf(_player.WaitForOffer<PuzzleViewer>()));
        _player.Escape();
        Assert.Contains("January 2027", GamePlayer.TextsOf(_player.WaitForOffer<PuzzleDialog>()));
    }

    /// <summary>
    /// Each row gives a start, the hours the clock moves on, the device's zone, and whether a day
    /// and a picture have ended. For example, Sunday 23:58 plus 0.1 hours, six minutes, is Monday
    /// 00:04 and ends both. In Kiritimati, 14 hours ahead, 09:58 becomes Monday on the device while
    /// the server still has Sunday morning, so neither ends.
    /// </summary>
    [Theory]
    [InlineData("2027-03-03 23:58", 0.1, "UTC", true, false)] // midnight
    [InlineData("2027-03-07 23:58", 0.1, "UTC", true, true)] // Monday
    [InlineData("2026-12-31 23:58", 0.1, "UTC", true, false)] // New Year, in the middle of a week
    [InlineData("2027-01-02 12:00", 48, "UTC", true, true)] // begun in a week that counts to the old year
    [InlineData("2027-03-28 00:30", 2, "Europe/Berlin", false, false)] // summer time begins
    [InlineData("2027-03-07 09:58", 0.1, "Pacific/Kiritimati", false, false)] // Monday only on the device
    [InlineData("2027-03-07 23:58", 0.1, "Pacific/Pago_Pago", true, true)] // Monday only on the server
    [InlineData("2027-03-08 00:30", -1, "UTC", false, false)] // the clock is set back into last week
    [InlineData("2027-03-03 12:00", 365 * 24, "UTC", true, true)] // back after a year
    public void Days_and_weeks_end_by_the_servers_clock(string start, double hours, string zone, bool isNewDay, bool isNewPicture)
    {
        using var device = new TimeZones(zone);
        StartAt(start, pieces: 9);
        // Seven points are fewer than the 150 that the next piece costs after nine, so they stay
        // points and can be seen to survive or lapse.
        Spend("energy", 7);
        var coins = Held("coin");
        _player.Close();
        _player.SetClockAhead(TimeSpan.FromHours(hours));
        _player.StartToIsland();
        _player.WaitFor(() => Jigsaw.IsOnline);

        // The second start must change nothing. Chests that were left shut are handed over with their picture.
        for (var i = 0; i < 2; i++)
        {
            // A new day drops the points and brings the price back to 20, even if the picture with
            // its nine pieces stays. A new picture also pays 30 coins for the chests already
            // reached.
            Assert.Equal(isNewDay ? (0, 20) : (7, 150), (Jigsaw.CurrentPoints, Jigsaw.TotalPoints));
            Assert.Equal(isNewPicture ? ("picture_002", 0, coins + 30) : ("picture_001", 9, coins), (Picture, Jigsaw.CurrentPuzzlePieces, Held("coin")));
            ComeBackAfter(TimeSpan.Zero);
        }
    }

    /// <summary>
    /// The start is twenty seconds before midnight, and the puzzle tab is not opened until the next
    /// day. The three pieces must still appear there although the dialog was closed in between.
    /// </summary>
    [Fact]
    public void Midnight_closes_the_dialog_and_pieces_that_waited_overnight_are_still_laid()
    {
        StartAt("2027-03-03 23:59:40", pieces: 3);
        var dialog = _player.OpenJigsaw();
        _player.WaitFor(() => !dialog.Exists());
        dialog = _player.OpenJigsaw();
        _player.TurnJigsawTo(PuzzleDialog.PuzzleTab);
        _player.Wait(1);
        Assert.Equal(3, PiecesShown(dialog));
    }

    /// <summary>
    /// The picture begins in 2030 and the clock then returns to Wednesday, 3 March 2027. Five days
    /// later it is Monday the 8th, and the second picture must be there instead of the first one
    /// lasting until 2030.
    /// </summary>
    [Fact]
    public void A_picture_that_was_begun_under_a_wrong_clock_ends_with_the_true_week()
    {
        StartAt("2030-03-06 12:00");
        _player.Close();
        _player.SetClockBack(_player.Now - new DateTime(2027, 3, 3, 12, 0, 0));
        _player.StartToIsland();
        _player.WaitFor(() => Jigsaw.IsOnline);
        ComeBackAfter(TimeSpan.FromDays(5));
        Assert.Equal("picture_002", Picture);
    }

    [Fact]
    public void The_cheats_add_points_and_pieces_and_start_over()
    {
        StartAt("2027-03-03 12:00:10");
        _player.Cheat("_showButtons");
        Game.Gui!.CheatPanel.Hide();
        _player.Wait(1);
        var dialog = _player.OpenJigsaw();
        // The fields are emptied first so that the amounts typed below are the whole text.
        dialog.Object.GetAllInChildren<TextInput>().ForEach(static field => field.Text = "");
        foreach (var (field, amount, button) in new[] { ("pointsInputField", "7", "+ points"), ("puzzlesInputField", "5", "+ pieces") })
        {
            _player.Write(dialog, field, amount);
            Press(button);
        }
        Assert.Equal((7, 5), (Jigsaw.CurrentPoints, Jigsaw.CurrentPuzzlePieces));
        _player.TurnJigsawTo(PuzzleDialog.PuzzleTab);
        // The puzzle tab shows the time left until Monday, 8 March, at midnight, when the week
        // ends.
        Assert.Contains(Strings.Time(new DateTime(2027, 3, 8) - _player.Now, false), GamePlayer.TextsOf(dialog));
        Press("Reset");
        Assert.Equal(("picture_001", 0, 0), (Picture, Jigsaw.CurrentPoints, Jigsaw.CurrentPuzzlePieces));

        void Press(string text) => _player.Tap(dialog.Object.GetAllInChildren<Button>().Single(button => GamePlayer.TextsOf(button) == text));
    }

    /// <summary>
    /// Twenty points are exactly the price of the first piece. The dialog is closed after 0.35
    /// seconds, before the exchange, so the points must neither be lost nor become a piece.
    /// </summary>
    [Fact]
    public void Points_stay_points_when_the_dialog_closes_just_after_the_bar_has_filled()
    {
        StartAt("2027-03-03 12:00");
        Spend("energy", 20);
        _player.Tap(_player.WaitFor<PuzzleEventGuiIcon>());
        _player.Wait(0.35);
        _player.Escape();
        _player.Wait(1);
        Assert.Equal((20, 0), (Jigsaw.CurrentPoints, Jigsaw.CurrentPuzzlePieces));
    }

    [Fact]
    public void The_pictures_come_in_order_for_years_and_then_only_the_collection_is_left()
    {
        StartAt("2027-01-04 09:00");
        var seen = new List<string>();
        // Initialize moves on to the next picture once the current one has run out, and the loop
        // ends when no picture is left.
        for (; Jigsaw.IsActive; Jigsaw.Initialize())
        {
            Jigsaw.CurrentPuzzleEntity.Match(out PuzzleInfo info, out PuzzleDescription terms);
            seen.Add($"{Picture} {terms.timePeriod}");
            // Each picture is dated back far enough to be over, and in order: the first by 169
            // months, the 168th by 2, which is still longer than its month.
            Jigsaw.CurrentPuzzleEntity.Set(info with { Time = info.Time.AddMonths(seen.Count - 170) });
        }
        Assert.Equal(Enumerable.Range(1, 168).Select(number => $"picture_{number:000} {(number <= 48 ? "Week" : "Month")}"), seen);
        Assert.Single(_player.OpenJigsaw().Object.GetAllInChildren<Tab>());
    }

    /// <summary>
    /// Garbage is measured twice, first with just the icon on screen and then with the dialog on
    /// its puzzle tab.
    /// </summary>
    [Fact]
    public void A_steady_frame_leaves_no_garbage_with_the_icon_or_the_dialog()
    {
        StartAt("2027-03-03 12:00:10", pieces: 5);
        Assert.Equal(0, UsualGarbage());
        _player.OpenJigsaw();
        _player.TurnJigsawTo(PuzzleDialog.PuzzleTab);
        Assert.Equal(0, UsualGarbage());

        long UsualGarbage()
        {
            _player.Wait(5);
            var bytes = new long[61];
            for (var i = 0; i < bytes.Length; i++)
            {
                var before = GC.GetAllocatedBytesForCurrentThread();
                _player.Frame();
                bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
            }
            // Index 55 of the 61 sorted values must be zero, so at least 56 frames allocate
            // nothing and up to five may. One occasional allocation therefore does not fail the
            // test.
            return bytes.Order().ElementAt(55);
        }
    }
}
