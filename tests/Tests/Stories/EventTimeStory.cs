/*
 * Sets the contest, its islands and the pass against closings, clock changes, slow purchases and
 * servers that forget the player. A test begins with a contestant's State, notes the contest's id
 * or times while it runs, then moves the clock with Until, Away or ComeBackAfter and looks at what
 * was paid. SailToTheRace brings the player back to the island after a restart and is needed again
 * each time. Current and the game's own state are read live, so values of a contest that is about
 * to end have to be kept beforehand.
 */
namespace Tests;

/// <summary>The contest's islands and their pass against the clock: nothing is paid twice, nothing paid for is lost, nothing stays stuck.</summary>
public sealed class EventTimeStory : PlayerTest
{
    const string Race = "gravyboat_race";

    static IslandsController Islands => Game.IslandsController;

    /// <summary>
    /// Gives a default value when no contest runs, so a test takes ID, Data or EndTime from it
    /// before the contest is over.
    /// </summary>
    static Competition Current => LeaguesSystem.TryGetCurrentCompetition(out var competition) ? competition : default;

    static Button BuyButton(EventWindow window) => window.Object.GetAllInChildren<Button>().Single(button => button.Object.Name == "sweetPassBuyButton");

    public EventTimeStory() => (_player.FrameTime, _player.FollowsTheStory) = (1 / 10.0, true);

    /// <summary>
    /// The 320 points are the score that later checks look for, in the game and on the server.
    /// </summary>
    void BeginOnTheRace()
    {
        _player.StartIn(States.Contestant(320));
        SailToTheRace();
    }

    /// <summary>
    /// Waits for the contest first, as a start may come up before it is known, and hears people out
    /// so that no talk blocks the way. Loading must be over before the second round of listening.
    /// </summary>
    void SailToTheRace()
    {
        _player.WaitFor(() => LeaguesSystem.IsCompetitionActive() && Islands.activeEventIsland.Name == Race);
        _player.HearEverybodyOut();
        Islands.OpenAvailableEventIsland();
        _player.WaitFor(() => Game.CurrentWorld.Name == Race && Game.Gui!.LoadingAlpha == 0);
        _player.HearEverybodyOut();
    }

    /// <summary>
    /// Measured from the player's clock at the moment of the call, so it must be worked out again
    /// after the clock has moved. Until(EndTime - 60) leaves a minute of the contest.
    /// </summary>
    TimeSpan Until(long time) => Valdrix.ServerBase.LongToDateTime(time) - _player.Now;

    [Theory]
    [InlineData(typeof(EventWindow))]
    [InlineData(typeof(SweetPassLastChanceDialog))]
    [InlineData(typeof(EventStorylineFinishedDialog))]
    [InlineData(typeof(LeagueQualificationDialog))]
    public void A_window_that_is_open_at_the_end_goes_and_the_player_is_paid_at_home(Type window)
    {
        BeginOnTheRace();
        // A minute is left in which to sail and open the window; the end then comes in the running
        // game with that window open.
        _player.ComeBackAfter(Until(Current.EndTime - 60));
        SailToTheRace();
        if (window == typeof(EventStorylineFinishedDialog))
            EventStorylineFinishedDialog.Open(last: true);
        else if (window == typeof(LeagueQualificationDialog))
            LeagueQualificationDialog.Open();
        else
            EventWindow.Open(showLastChance: window != typeof(EventWindow));
        _player.WaitFor(() => Game.Gui!.WindowManager.HasWindow(window));

        _player.WaitFor(() => !LeaguesSystem.IsCompetitionActive(), atMost: 120);
        var windows = _player.HearEverybodyOut();
        // The whole list is compared, so the order counts: the island's revenue, then the table,
        // then the reward. The window under test must not turn up among them.
        Assert.Equal([typeof(RevenueDialog), typeof(LeagueTableDialog), typeof(CompetitionRewardWindow)], windows);
        Assert.Equal((WorldType.Home, false), (Game.CurrentWorldType, Islands.IsEventIslandActive()));
        _player.WaitForCounters();
        // Opening the settings shows that nothing invisible is left over the screen to swallow
        // taps.
        _player.Tap(GamePlayer.Hud.SettingsButton);
        _player.WaitFor<SettingsDialog>();
    }

    [Fact]
    public void A_place_on_the_board_that_comes_late_waits_for_the_end_of_a_game()
    {
        _player.StartIn(States.Contestant(290) + States.WithPorch());
        var game = _player.BeginDominoes();
        // 290 + 20 = 310 points qualify the player in the middle of a game of dominoes. The game
        // must stay open, and the table comes when it is played out.
        LeaguesSystem.AddScore(20);
        _player.WaitFor(() => Current.IsQualified());
        _player.Wait(1);
        Assert.True(game.IsOpen);
        _player.PlayAllMoves(game);
        _player.WaitFor(() => _player.HearEverybodyOut().Contains(typeof(LeagueTableDialog)));
    }

    public enum End { UnderHisFeet, AtHome, ClosedOnTheIsland, ClosedAtHome, WithoutALine }

    /// <summary>
    /// What the end of a contest can change, in one value, so that a single comparison notices the
    /// first payment as well as a second one.
    /// </summary>
    static (int Coins, int Points, int Keepsakes) Earnings =>
        (Held("coin"), Held("decoration_point"), Game.HomeWorld.Group<InStorage>().Enumerate<ID>().Count(static found => found.Component1.Value == "goose_figurehead"));

    /// <summary>He has taken the first chest and the second lump. The last chest is reached by a favour that he hasn't collected.</summary>
    [Theory]
    [InlineData(End.UnderHisFeet, 0, true)]
    [InlineData(End.AtHome, 0, false)]
    [InlineData(End.ClosedOnTheIsland, 1, false)]
    [InlineData(End.ClosedOnTheIsland, 361, true)]
    [InlineData(End.ClosedAtHome, 11, true)]
    [InlineData(End.WithoutALine, 1, true)]
    public void Chests_and_lumps_that_were_reached_are_handed_over_once(End end, int daysLater, bool isBought)
    {
        _player.StartIn(States.Contestant(1));
        // Kept now, because Current has no contest to ask once this one is over.
        var over = Current.EndTime;
        _player.ComeBackAfter(Until(over - 120));
        SailToTheRace();
        // Thirteen sugar reaches steps whose lumps are due at the end. The second lump is taken
        // below and must not come again.
        Resource.SetValue(SweetPassService.Currency, 13);
        Resource.SetValue(States.GuidOf("brass_button"), 190);
        // The favour is fulfilled but not collected; the last chest counts as reached only if its
        // buttons are added to the 190.
        States.AdvanceFavour(0);
        Game.SweetPass.Take(isFree: true, 1, 1);
        EventWindow.Open(showLastChance: false);
        _player.Tap(_player.WaitForOffer<EventWindow>().Object.GetInChildren<EventGiftSlot>()!.Object.GetInChildren<Button>()!);
        _player.HearEverybodyOut();
        if (end is End.AtHome or End.ClosedAtHome)
            _player.SailTo(Game.HomeIslandName);
        if (isBought)
            Game.SweetPass.ActiveateSweetPass();
        // Read after the first chest, the second lump and the purchase, so the difference is what
        // the end itself hands over.
        var before = Earnings;
        // A bought pass adds 150 coins. The 5 + 20 decoration points and the one keepsake are due
        // either way.
        var due = (before.Coins + (isBought ? 150 : 0), before.Points + 5 + 20, 1);

        if (daysLater > 0)
        {
            _player.Close();
            // The network is switched while the game is closed, so the WithoutALine case starts
            // without a server and must pay all the same.
            _player.Server!.HasNetwork = end != End.WithoutALine;
            _player.Away(Until(over) + TimeSpan.FromDays(daysLater));
            _player.StartToIsland();
        }
        // Waits for the first change and compares at once, so coins, points and keepsake have to
        // arrive together.
        _player.WaitFor(() => Earnings != before, atMost: 150);
        Assert.Equal(due, Earnings);
        if (daysLater == 0)
            Assert.Contains("The Gravy Boat has gone", GamePlayer.TextsOf(_player.WaitFor<RevenueDialog>()));

        // The game is killed soon after paying. Had the payment not been recorded, this start
        // would hand it over again.
        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        _player.HearEverybodyOut();
        Assert.Equal(due, Earnings);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_invitation_says_nothing_once_the_contest_is_over(bool wasHeard)
    {
        _player.StartIn(States.ReadyToSail + States.AtLevel(16) + States.FirstEventOver + States.AtFirstContest);
        _player.WaitFor(IsInvited);
        if (wasHeard)
            _player.HearEverybodyOut();
        // Five days take the clock past the contest's end, with the invitation either heard or
        // still waiting.
        _player.ComeBackAfter(TimeSpan.FromDays(5));
        _player.CloseGreetings();
        // Twelve seconds of silence are asked for; if somebody speaks, his line becomes the
        // failure message.
        Assert.False(_player.Happens(() => GamePlayer.Line != null, atMost: 12), GamePlayer.Line);
        Assert.False(IsInvited());

        static bool IsInvited() => Game.HomeWorld.Quests.TryGet(States.QuestOf("dont_take_sides").Guid, out Entity quest) && quest.Has<IsOpen>();
    }

    [Fact]
    public void The_way_to_a_later_island_leads_over_the_one_that_is_open()
    {
        _player.StartIn(States.Contestant(0));
        // The hint is for the cakestand, which isn't open yet. The pointer must therefore be on
        // the race, and on no other card.
        HintsHelper.PointAtChart("cakestand", null);
        _player.Tap(GamePlayer.Hud.MapButton);
        var cards = _player.WaitFor<MapWindow>().Object.GetAllInChildren<EventMapButton>();
        Assert.Equal(Race, Assert.Single(cards, GamePlayer.IsPointedAt).IslandName);

        // An earlier message has to be gone, so that the one read below surely comes from the tap
        // on the last card.
        _player.WaitFor(() => GamePlayer.Find<PopupMessage>() == null);
        _player.Tap(cards[^1]);
        _player.Frame();
        Assert.Contains("The Gravy Boat comes first", GamePlayer.TextsOf(GamePlayer.Find<PopupMessage>()!));
    }

    /// <summary>
    /// When the purchase is answered: during the contest, after the contest has ended with the
    /// store still open, or at a start about a year later.
    /// </summary>
    public enum Sale { InTime, EndsWhilePaying, ArrivesAYearLater }

    [Theory]
    [InlineData(Sale.InTime, false)]
    [InlineData(Sale.EndsWhilePaying, true)]
    [InlineData(Sale.ArrivesAYearLater, true)]
    public void A_pass_serves_one_contest_and_the_next_one_if_it_came_too_late(Sale sale, bool servesNext)
    {
        BeginOnTheRace();
        var first = Current.Data!;
        Game.HomeWorld.Singleton.Set(new SweetPassGlobal { ShowTutorial = false });
        var window = _player.OpenSugarBowl();
        _player.WaitForSave();
        // Set before the tap, since it decides how the store treats the purchase that the tap
        // begins.
        Store.Fault = sale == Sale.ArrivesAYearLater ? StoreFault.Hangs : StoreFault.None;
        _player.Tap(BuyButton(window));
        if (sale == Sale.EndsWhilePaying)
        {
            // Moves past the contest's end between the tap and the answer, so the payment belongs
            // to a contest that is over.
            _player.Away(Until(first.EndTime));
            _player.Wait(5);
        }
        _player.AnswerStore(yes: true);
        _player.Wait(2);
        Store.Fault = StoreFault.None;

        // An hour into a later contest. They follow each other every 14 days, and 364 is 26 times
        // 14, so the long wait also lands inside one.
        _player.ComeBackAfter(Until(first.StartTime + 3600) + TimeSpan.FromDays(sale == Sale.ArrivesAYearLater ? 364 : 14), killed: true);
        SailToTheRace();
        Assert.NotEqual(first.ID, Current.ID);
        // Step 0 of the paid row can be taken only with a bought pass, so a result here means that
        // the late purchase was carried over.
        Assert.Equal(servesNext, Game.SweetPass.Take(isFree: false, 0, 1) != null);

        // One contest further on the pass must be used up, whichever way it was bought.
        _player.ComeBackAfter(TimeSpan.FromDays(14));
        SailToTheRace();
        Assert.False(Game.SweetPass.IsActive);
    }

    [Fact]
    public void A_clock_that_is_set_back_brings_no_settled_contest_again()
    {
        BeginOnTheRace();
        var first = Current.ID;
        _player.ComeBackAfter(TimeSpan.FromDays(5));
        _player.WaitForServer();
        // The reward window shows that the contest has been settled before the clock is touched.
        Assert.Contains(typeof(CompetitionRewardWindow), _player.HearEverybodyOut());

        _player.Close();
        // Five days forward and four back lead to a day after the beginning, when the settled
        // contest would by its dates still run.
        _player.SetClockBack(TimeSpan.FromDays(4));
        _player.StartToIsland();
        _player.WaitForServer();
        _player.HearEverybodyOut();
        Assert.Equal((false, false), (LeaguesSystem.IsCompetitionActive(), Islands.IsEventIslandActive()));

        // 5 - 4 + 13 = 14 days after the beginning, when the next contest is due.
        _player.Away(TimeSpan.FromDays(13));
        _player.WaitFor(() => LeaguesSystem.IsCompetitionActive() && Current.ID != first, atMost: 90);
    }

    [Theory]
    [InlineData(0.5)]
    [InlineData(30)]
    public void A_clock_that_is_set_back_and_right_again_leaves_the_running_contest_as_it_was(double days)
    {
        BeginOnTheRace();
        var first = Current.ID;
        // The first lump is taken before the clock moves; the null at the end shows that it is
        // still taken.
        Assert.NotNull(Game.SweetPass.Take(isFree: true, 0, 1));
        // Back and then ahead by the same amount, with a full start after each change, so the game
        // lives for a while with the wrong time.
        foreach (var change in (Action<TimeSpan>[])[_player.SetClockBack, _player.SetClockAhead])
        {
            _player.Close();
            change(TimeSpan.FromDays(days));
            _player.StartToIsland();
            _player.WaitForServer();
            _player.HearEverybodyOut();
        }
        SailToTheRace();
        Assert.Equal((first, 320, null), (Current.ID, Current.UserScore, Game.SweetPass.Take(isFree: true, 0, 1)));
    }

    /// <summary>The pass that he had bought was gone, and one who had made room on a full server earned points that nobody counted.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_server_that_does_not_know_the_player_lets_him_go_on_with_his_contest(bool hasMadeRoom)
    {
        BeginOnTheRace();
        Game.SweetPass.ActiveateSweetPass();
        using var other = new TestServer();
        if (hasMadeRoom)
        {
            MakeRoom();
        }
        else
        {
            _player.Close();
            _player.Server = other;
            _player.StartToIsland();
        }
        // This score is read from the server's own table, which began without the player: the game
        // has to send it there again.
        _player.WaitFor(() => _player.Server!.Number($"SELECT score FROM contestants") == 320, atMost: 200);
        Assert.True(Game.SweetPass.IsActive);
        // Closed here because the other server is disposed of as the method ends, and the game
        // must not be talking to it then.
        _player.Close();
    }

    /// <summary>A server that is full drops the player.</summary>
    void MakeRoom()
    {
        // Ada's days are raised so that the server drops the player and not her. The limit is then
        // put below the present size, and her next action makes the server look for room.
        var (ada, server) = (_player.Meet("Ada"), _player.Server!);
        server.Run($"UPDATE players SET days = 99 WHERE id = {ada.UserId}");
        server.Server.Room.Limit = server.Server.Transact(() => server.Server.Database.Size) - 10_000;
        ada.Do("u_deal", "settle", new { id = "1" });
        // Lifted again, so that the player can be taken back when his game next calls.
        server.Server.Room.Limit = long.MaxValue;
        Assert.Equal(0, server.Number($"SELECT count(*) FROM contestants"));
    }

    /// <summary>His game kept the contest until it was started again.</summary>
    [Fact]
    public void Whoever_makes_room_on_a_contests_last_day_meets_the_next_one_all_the_same()
    {
        _player.StartIn(States.Contestant(320));
        var first = Current.Data!;
        // An hour is left, and the server forgets the player within it. The game is not closed
        // after that, so it has to leave the old contest and find the next one while running.
        _player.ComeBackAfter(Until(first.EndTime - 3600));
        _player.WaitForServer();
        MakeRoom();
        _player.Wait(60);
        _player.Away(TimeSpan.FromHours(2));
        _player.WaitFor(() => !LeaguesSystem.IsCompetitionActive());
        _player.Away(TimeSpan.FromDays(10));
        _player.WaitFor(() => LeaguesSystem.IsCompetitionActive() && Current.ID != first.ID, atMost: 90);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_running_contest_comes_as_soon_as_the_server_knows_the_level(bool isNewToServer)
    {
        _player.Away(new DateTime(2026, 11, 26, 13, 0, 0, DateTimeKind.Utc) - _player.Now);
        // Either the server has never seen the player, who is at level 16 already, or it knows him
        // at level 15, which is too low for the contest.
        _player.StartIn(States.ReadyToSail + States.FirstEventOver + (isNewToServer ? States.AtLevel(16) : States.Online + States.AtLevel(15)));
        _player.Close();
        if (isNewToServer)
            _player.GoOnline();
        _player.StartToIsland();
        _player.WaitForServer();
        if (!isNewToServer)
        {
            // Time enough for a contest to arrive if level 15 were wrongly let in.
            _player.Wait(35);
            Assert.False(LeaguesSystem.IsCompetitionActive());
            States.AtLevel(16).Apply();
            // The new level goes to the server with an upload of the save, so the contest may take
            // one upload period and a few seconds, no more.
            Game.Save();
        }
        _player.WaitFor(LeaguesSystem.IsCompetitionActive, atMost: Game.Server.UploadPeriod + 5);
    }
}
