/*
 * Plays whole contests against a test server, from qualifying through the finished island and the
 * climb to the next tier to the prize and the next contest. Begin sets the state, ClearUntil
 * clears obstacles while collecting the windows that come up, Finish completes an island by its
 * landmark, and MoveUp follows the dialogs to the next island. Opened is the way through the
 * windows: it hears lines and closes whatever else stands in front. TakePrize then checks the
 * results and takes the reward. LeaguesSystem supplies the current contest and place, so tests
 * wait until it is active before they read them.
 */
namespace Tests;

/// <summary>The contest of the rota on its own islands, played by taps against another player.</summary>
public sealed class GrandBakeStory : IDisposable
{
    /// <summary>
    /// Finishing Race or Boat leads to Stand, which is league 2, and finishing Stand leads to Top,
    /// league 3.
    /// </summary>
    const string Boat = "gravyboat", Race = "gravyboat_race", Stand = "cakestand", Top = "cakestand_top";

    /// <summary>
    /// This class owns its player and does not derive from PlayerTest, so Dispose has to end it.
    /// Steps of a tenth of a second keep these long stories short, and the game stays in step with
    /// the server.
    /// </summary>
    readonly GamePlayer _player = new() { FollowsTheStory = true, KeepsStepWithServer = true, FrameTime = 1 / 10.0 };

    static IslandsController Islands => Game.IslandsController;

    static Competition Current => LeaguesSystem.TryGetCurrentCompetition(out var competition) ? competition : default;

    /// <summary>
    /// Null while he has no entry, so a condition such as Place == 1 simply stays false until he is
    /// ranked.
    /// </summary>
    static int? Place => LeaguesSystem.TryGetCurrentCompetitionUserData(out var entry) ? entry.Place : null;

    /// <summary>
    /// Compared before and after a contest to see whether an island has been restored.
    /// </summary>
    static int Obstacles => Game.CurrentWorld.Group().Enumerate<Obstacle>().ToList().Count;

    void Begin(State state) => _player.StartIn(States.ReadyToSail + States.BellRung(3) + States.Owning("energy", 2000) + state);

    /// <summary>Gives the windows that came up meanwhile.</summary>
    List<Type> ClearUntil(Func<bool> isEnough)
    {
        States.Owning("storage_capacity", 2000).Apply();
        var (windows, taps) = (_player.HearEverybodyOut(), 0);
        // The search is repeated after each attempt, because clearing one obstacle can open the
        // way to others. Without a match Find gives a default entry with a null entity, and that
        // ends the loop.
        while (!isEnough() && Game.CurrentWorld.Group().Enumerate<Obstacle>().ToList().Find(found => IsInTheWay(found.Entity)).Entity is { IsNull: false } next)
        {
            // Keeps an obstacle that will not go from holding the test forever, and names it.
            Assert.True(++taps < 300, $"{next.GetId()} stays.");

            TryToClear(next);
            windows.AddRange(_player.HearEverybodyOut(calm: 0.5));
        }
        return [.. windows, .. _player.HearEverybodyOut()];
    }

    /// <summary>What the full larder has left on the ground may stay.</summary>
    static bool IsInTheWay(Entity obstacle) => Game.FieldView!.IsReachable(obstacle) && !obstacle.GetId()!.StartsWith("drop_", StringComparison.Ordinal);

    void TryToClear(Entity obstacle)
    {
        // One attempt that may fail quietly: if the obstacle still stands after 10, ClearUntil
        // finds it again. The exception is swallowed just when a window is there to explain it,
        // and otherwise fails the test.
        try
        {
            // The quest's hint may have chosen it for him, or another in its place.
            _player.Tap(obstacle);
            _player.Wait(0.4);
            // The price is tapped only if the first tap has not already begun the removal.
            if (!obstacle.Has<ToRemove>() && !obstacle.Has<Removing>() && obstacle.Match(out ObstacleBubble price))
                _player.Tap(price.Object.GetInChildren<Button>()!);
            _player.Happens(() => !obstacle.Exists(), atMost: 10);
        }
        catch (InvalidOperationException) when (Game.Gui!.WindowManager.HasAnyWindow())
        {
            // A dialogue or the board has come between his taps.
        }
    }

    void FinishTheBoat() => Finish("admirals_wheel");

    void Finish(string landmark)
    {
        ClearUntil(() => false);
        Assert.True(UpgradeWindow.TryGetStep(GamePlayer.Thing(landmark), out var step));
        // Hands him what the step needs, so the landmark can be completed however much the
        // clearing has brought in.
        Resource.Add(step.NeedResources, "", IncomeSource.Reward);
        _player.Tap(GamePlayer.Thing(landmark));
        var window = Opened<UpgradeWindow>();
        foreach (var goal in window.Object.GetAllInChildren<UpgradeDialogGoalSlot>())
            _player.Answer(goal, "_useTransform");
        _player.Wait(2);
        // The window may have closed by itself once the goals were paid. If it is still open, the
        // first button other than the closing one confirms the step.
        if (window.Exists() && window.IsOpen)
            _player.Tap(window.Object.GetAllInChildren<Button>().First(button => button.Object.Name != "close"));
        // The dialog that follows is queued a little later, so listening at once could miss it.
        _player.WaitFor(() => Game.Quests.QuestDialogQueue.HasPendingDialog());
        _player.Listen();
    }

    /// <summary>
    /// Waits until loading is over and a window of this type is found, up to 100 looks of 0.3 each,
    /// plus the time that lines take. It closes other windows on the way, so it must not be called
    /// while one of them is still needed.
    /// </summary>
    T Opened<T>() where T : WindowBehaviour
    {
        T? window;
        for (var looks = 0; Game.Gui!.LoadingAlpha > 0 || !Game.Gui.WindowManager.TryGet(out window); looks++, _player.Wait(0.3))
        {
            Assert.True(looks < 100, $"No {typeof(T).Name} opens.");
            if (GamePlayer.Line != null)
                _player.HearLine();
            else if (Game.Gui.WindowManager.TryGet(out WindowBehaviour? other) && other is not T)
                other.Close();
        }
        // Lets the window finish opening before the caller taps in it.
        _player.Wait(0.6);
        return window;
    }

    /// <summary>
    /// The world's name alone is not enough, since the loading screen may still cover it.
    /// </summary>
    void WaitForIsland(string name) => _player.WaitFor(() => Game.CurrentWorld.Name == name && Game.Gui!.LoadingAlpha == 0);

    /// <summary>
    /// The results come first and the reward follows once they are closed. Afterwards no table may
    /// be open or queued, or he would see the same results again.
    /// </summary>
    void TakePrize(int place)
    {
        var table = Opened<LeagueTableDialog>();
        Assert.Contains("Results", GamePlayer.TextsOf(table));
        _player.Escape();
        var prize = Opened<CompetitionRewardWindow>();
        Assert.Contains($"Place {place}", GamePlayer.TextsOf(prize));
        _player.Wait(2);
        _player.Answer(prize, "_continueButton");
        _player.Wait(2);
        Assert.False(Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(LeagueTableDialog)));
    }

    [Fact]
    public void Both_qualify_one_moves_up_the_place_is_paid_once_and_the_next_contest_begins_afresh()
    {
        Begin(States.AtLevel(16) + States.FirstEventOver + States.AtFirstContest);

        // Well rested, he pays less for the boat's weeds than a place takes. They count in full all the same.
        Assert.True(Game.HomeWorld.Singleton.Has<EnergyBoost>());
        _player.WaitFor(LeaguesSystem.IsCompetitionActive);
        // Played by hand, since the contest becomes active after Begin has run.
        States.Rivals(("Ada", 299)).Play!(_player);
        _player.HearEverybodyOut();
        _player.Tap(GamePlayer.Hud.CompetitionButton);
        _player.Answer(Opened<LeagueQualificationDialog>(), "goToButton");
        WaitForIsland(Race);
        // Noted before anything is cleared, for the comparison with the next contest at the end.
        var (first, untouched) = (Current.ID, Obstacles);

        Assert.Contains(typeof(LeagueTableDialog), ClearUntil(() => Place == 1));
        _player.Tap(GamePlayer.Hud.CompetitionButton);
        var table = Opened<LeagueTableDialog>();
        Assert.DoesNotContain("Ada", GamePlayer.TextsOf(table));
        // With 299 points Ada is missing from the table. This score brings her in and pushes him
        // to place 2.
        States.AskInContest(_player, "Ada", "add-score", 5000);
        _player.WaitFor(() => GamePlayer.TextsOf(table).Contains("Ada"));
        _player.Escape();
        _player.Wait(1);
        Assert.Equal("Place 2", GamePlayer.TextsOf(GamePlayer.Hud.CompetitionButton));

        FinishTheBoat();
        MoveUp();
        Assert.Equal((2, 1), (Current.Data!.LeagueID, Place));

        var before = Crystals;
        _player.ComeBackAfter(TimeSpan.FromDays(14));
        TakePrize(1);
        // A restart after the prize would reveal a second payment. The sum below is 14 for the
        // place, 25 for the chest and 7 for the bowl, 46 in all.
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.WaitFor(LeaguesSystem.IsCompetitionActive);

        // The place, and what he has left in the boat's last chest and its Sugar Bowl.
        Assert.Equal((before + 14 + 25 + 7, 0, Race), (Crystals, Current.UserScore, Islands.activeEventIsland.Name));
        Assert.NotEqual(first, Current.ID);
        Islands.OpenAvailableEventIsland();
        WaitForIsland(Race);
        _player.Wait(5);
        // The same island again, with as many obstacles as at first and no quest done, so nothing
        // of the last contest remains.
        Assert.Equal((untouched, 0, Race), (Obstacles, Game.Quests.GetCompleteQuestsCount(Race), Current.Location));
    }

    void MoveUp(string island = Stand, string tier = "Middle Tier")
    {
        var farewell = Opened<EventStorylineFinishedDialog>();
        _player.Wait(2);
        _player.Answer(farewell, "nextEventButton");
        var chart = Opened<MapWindow>();
        _player.Wait(1);
        // The map may move on by itself, so the island is tapped only while the map is still open.
        if (chart.Exists() && chart.IsOpen)
            _player.Tap(chart.Object.GetAllInChildren<EventMapButton>().Single(slot => slot.IslandName == island));
        Assert.Contains(tier, GamePlayer.TextsOf(Opened<LeagueUpdateDialog>()));
        _player.Press("gui/league_gui/go");
        WaitForIsland(island);
    }

    [Fact]
    public void He_climbs_to_the_top_tier_and_is_paid_for_its_place_and_for_all_that_he_left_on_the_way()
    {
        Begin(States.Contestant(1));
        _player.SailTo(Race);
        FinishTheBoat();
        MoveUp();
        Finish("great_candle");
        MoveUp(Top, "Top Tier");
        Finish("great_candle");
        Assert.Contains("That was the top", GamePlayer.TextsOf(Opened<EventStorylineFinishedDialog>()));
        _player.HearEverybodyOut();
        Assert.Equal((3, 1), (Current.Data!.LeagueID, Place));

        var before = Crystals;
        _player.ComeBackAfter(TimeSpan.FromDays(5));
        // Three windows show what was left behind, one for each island. With 30 for the place, 85
        // from the chests and 21 from the bowls, the crystals rise by 136.
        Assert.Equal(3, _player.HearEverybodyOut().Count(window => window == typeof(RevenueDialog)));

        // The place, each island's last chest, and three Sugar Bowls.
        Assert.Equal((before + 30 + 25 + 30 + 30 + 3 * 7, false), (Crystals, Islands.IsEventIslandActive()));
    }

    [Fact]
    public void Who_finishes_the_first_boat_while_a_contest_runs_joins_it_in_the_middle_tier()
    {
        // The level and the event are applied in the state's Play step and not at its setup, so
        // the contest comes up after the first boat is there.
        Begin(States.AtFirstContest + new State("the boat comes", () => { }) { Play = _ => (States.AtLevel(16) + States.EventRunning).Apply() });
        _player.HearEverybodyOut();
        Assert.False(LeaguesSystem.IsCompetitionActive());
        _player.SailTo(Boat);
        FinishTheBoat();
        MoveUp();
        Assert.Equal((2, 300, 1), (Current.Data!.LeagueID, Current.UserScore, Place));

        _player.ComeBackAfter(TimeSpan.FromMinutes(5));
        _player.WaitFor(LeaguesSystem.IsCompetitionActive);
        _player.Wait(5);
        // Coming back five minutes later must change neither the island nor the score he joined
        // with.
        Assert.Equal((Stand, 300), (Current.Location, Current.UserScore));
        // Both islands stay open side by side. Sorting by name makes the comparison independent of
        // the order in the group.
        Assert.Equal([Boat, Stand], Game.HomeWorld.Group<IsOpen, EventIteration>().Enumerate<Island>().ToList().Select(found => found.Component1.Name).OrderByDescending(name => name));

        _player.ComeBackAfter(TimeSpan.FromDays(14));
        TakePrize(1);
        _player.WaitFor(() => Islands.activeEventIsland.Name == Race);
        Assert.Equal(0, Current.UserScore);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_ends_under_its_open_table_or_during_a_year_away_and_pays_once(bool isAway)
    {
        Begin(States.Contestant(320) + States.Rivals(("Ada", 400)));
        _player.SailTo(Race);
        var before = Crystals;
        if (isAway)
        {
            _player.ComeBackAfter(TimeSpan.FromDays(365), killed: true);
        }
        else
        {
            // Returns 20 before the end, so the table is opened while the contest still runs and
            // has to witness its end.
            _player.ComeBackAfter(Valdrix.ServerBase.LongToDateTime(Current.EndTime - 20) - _player.Now);
            _player.WaitFor(LeaguesSystem.IsCompetitionActive);
            LeagueTableDialog.Open();
            Assert.DoesNotContain("Results", GamePlayer.TextsOf(Opened<LeagueTableDialog>()));
            // Read again, so that what the return itself may have paid does not count as prize.
            before = Crystals;
            _player.WaitFor(() => !LeaguesSystem.IsCompetitionActive(), atMost: 90);
        }
        // His 320 points stand against Ada's 400.
        TakePrize(2);
        Assert.Equal(WorldType.Home, Game.CurrentWorldType);
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(5);
        // The restart must not bring a second report of the payment.
        Assert.Single(_player.ReadReports(), report => report.ToString().Contains("leaderboard_2") && report.ToString().Contains("hard"));
        // Place 2 pays 5. A year away can add the welcome gift of 100, so up to 105 is accepted
        // there, while the other case must be exactly 5.
        Assert.InRange(Crystals - before, 5, isAway ? 105 : 5);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_island_that_was_finished_without_a_line_counts_when_the_line_is_back(bool isKilled)
    {
        Begin(States.Contestant(320));
        _player.Server!.HasNetwork = false;
        // The quests are marked as done directly, without a connection, so the server cannot have
        // heard of the finished island when the upgrade is checked.
        foreach (var quest in Game.Quests.Definitions.Where(quest => quest.WorldName == Race))
            Game.Quests.SetQuestDone(quest.Guid);
        LeagueUpdateDialog.CheckUpgrade();
        _player.Wait(5);
        // Written before a possible kill, so the restarted game still knows that the island is
        // finished.
        Game.SaveForce();
        _player.Server.HasNetwork = true;
        if (isKilled)
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.WaitFor(() => Islands.activeEventIsland.Name == Stand);
        _player.Wait(10);
        Assert.Equal(2, Current.Data!.LeagueID);
    }

    /// <summary>
    /// The errors are checked after the player has been closed, so those raised while closing count
    /// as well.
    /// </summary>
    public void Dispose()
    {
        _player.Dispose();
        Assert.Empty(_player.Errors);
    }
}
