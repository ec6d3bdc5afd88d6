namespace Tests;

/// <summary>The contest of the rota on its own islands, played by hints and taps against another player.</summary>
public sealed class GrandBakeStory : IDisposable
{
    const string Boat = "gravyboat", Race = "gravyboat_race", Stand = "cakestand";

    StoryPlayer? _hero;
    GamePlayer _player = null!;

    static IslandsController Islands => Game.IslandsController;

    static Competition Current => LeaguesSystem.TryGetCurrentCompetition(out var competition) ? competition : default;

    static int? Place => LeaguesSystem.TryGetCurrentCompetitionUserData(out var entry) ? entry.Place : null;

    static int Crystals => Resource.GetValue(Game.Settings.Resources.Hard);

    static int Obstacles => Game.CurrentWorld.Group().Enumerate<Obstacle>().ToList().Count;

    static State Supplied => States.Owning("energy", 2000) + States.Owning("storage_capacity", 2000) + States.Owning("wood", 32) + States.Owning("plank", 8) + States.Owning("ship_biscuit", 8);

    void Begin(State state) =>
        _hero = new StoryPlayer(States.ReadyToSail + States.BellRung(3) + States.LessonsGiven + Supplied + state + new State("watched", () => { }) { Play = player => _player = player });

    void Begin(GamePlayer player, State state) => (_player = player).StartIn(state);

    void PlayUntil(Func<bool> isThere) => _hero!.PlayUntil(isThere, TimeSpan.FromHours(2));

    void Settle()
    {
        for (var i = 0; i < 4; i++, _player.Wait(1.5))
            PlayUntil(() => !Game.Gui!.WindowManager.HasOpen());
    }

    T Opened<T>() where T : WindowBehaviour
    {
        T? window = null;
        _player.WaitFor(() =>
        {
            if (Game.Gui is not { LoadingAlpha: 0, WindowManager: var windows })
                return false;
            if (!windows.TryGet(out window) && windows.TryGet(out WindowBehaviour? other))
                other.Close();
            return window != null;
        }, atMost: 90);
        _player.Wait(0.6);
        return window!;
    }

    void WaitForIsland(string name) => _player.WaitFor(() => Game.CurrentWorld.Name == name && Game.Gui!.LoadingAlpha == 0);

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
        Begin(States.AtLevel(16) + States.FirstEventOver + States.AtFirstContest + States.Rivals(("Ada", 299)));
        Settle();
        _player.Tap(GamePlayer.Hud.CompetitionButton);
        _player.Answer(Opened<LeagueQualificationDialog>(), "goToButton");
        WaitForIsland(Race);
        var (first, untouched) = (Current.ID, Obstacles);

        PlayUntil(() => Place == 1);
        Settle();
        Assert.Contains(nameof(LeagueTableDialog), _hero!.Diary.ToString());
        _player.Tap(GamePlayer.Hud.CompetitionButton);
        var table = Opened<LeagueTableDialog>();
        Assert.DoesNotContain("Ada", GamePlayer.TextsOf(table));
        States.AskInContest(_player, "Ada", "add-score", 5000);
        _player.WaitFor(() => GamePlayer.TextsOf(table).Contains("Ada"));
        _player.Escape();
        _player.Wait(1);
        Assert.Equal("Place 2", GamePlayer.TextsOf(GamePlayer.Hud.CompetitionButton));

        PlayUntil(() => Islands.activeEventIsland.Name == Stand);
        MoveUp();
        Assert.Equal((2, 1), (Current.Data!.LeagueID, Place));

        var before = Crystals;
        _player.ComeBackAfter(TimeSpan.FromDays(14));
        TakePrize(1);
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.WaitFor(LeaguesSystem.IsCompetitionActive);
        Assert.Equal((before + 14, 0, Race), (Crystals, Current.UserScore, Islands.activeEventIsland.Name));
        Assert.NotEqual(first, Current.ID);
        Islands.OpenAvailableEventIsland();
        WaitForIsland(Race);
        _player.Wait(5);
        Assert.Equal((untouched, 0, Race), (Obstacles, Game.Quests.GetCompleteQuestsCount(Race), Current.Location));
    }

    void MoveUp()
    {
        _player.Wait(3);
        var farewell = Opened<EventStorylineFinishedDialog>();
        _player.Wait(2);
        _player.Answer(farewell, "nextEventButton");
        var chart = Opened<MapWindow>();
        _player.Wait(1);
        if (chart.Exists() && chart.IsOpen)
            _player.Tap(chart.Object.GetAllInChildren<EventMapButton>().Single(slot => slot.IslandName == Stand));
        Assert.Contains("Middle Tier", GamePlayer.TextsOf(Opened<LeagueUpdateDialog>()));
        _player.Press("gui/league_gui/go");
        WaitForIsland(Stand);
    }

    [Fact]
    public void Who_finishes_the_first_boat_while_a_contest_runs_joins_it_in_the_middle_tier()
    {
        Begin(States.AtFirstContest + new State("the boat comes", () => { }) { Play = _ => (States.AtLevel(16) + States.EventRunning).Apply() });
        Settle();
        Assert.False(LeaguesSystem.IsCompetitionActive());
        _player.SailTo(Boat);
        PlayUntil(LeaguesSystem.IsCompetitionActive);
        MoveUp();
        Assert.Equal((2, 300, 1), (Current.Data!.LeagueID, Current.UserScore, Place));

        _player.ComeBackAfter(TimeSpan.FromMinutes(5));
        _player.WaitFor(LeaguesSystem.IsCompetitionActive);
        _player.Wait(5);
        Assert.Equal((Stand, 300), (Current.Location, Current.UserScore));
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
        Begin(new GamePlayer { FrameTime = 1 / 10.0 }, States.Contestant(320) + States.Rivals(("Ada", 400)));
        _player.SailTo(Race);
        var before = Crystals;
        if (isAway)
        {
            _player.ComeBackAfter(TimeSpan.FromDays(365), killed: true);
        }
        else
        {
            _player.ComeBackAfter(Valdrix.ServerBase.LongToDateTime(Current.EndTime - 20) - _player.Now);
            _player.WaitFor(LeaguesSystem.IsCompetitionActive);
            LeagueTableDialog.Open();
            Assert.DoesNotContain("Results", GamePlayer.TextsOf(Opened<LeagueTableDialog>()));
            before = Crystals;
            _player.WaitFor(() => !LeaguesSystem.IsCompetitionActive(), atMost: 90);
        }
        TakePrize(2);
        Assert.Equal(WorldType.Home, Game.CurrentWorldType);
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(5);
        Assert.Single(_player.ReadReports(), report => report.ToString().Contains("leaderboard_2") && report.ToString().Contains("hard"));
        Assert.InRange(Crystals - before, 5, isAway ? 105 : 5);
    }

    [Fact]
    public void An_island_that_was_finished_without_a_line_counts_when_the_line_is_back()
    {
        Begin(new GamePlayer { FrameTime = 1 / 10.0 }, States.Contestant(320));
        _player.Server!.HasNetwork = false;
        foreach (var quest in Game.Quests.Definitions.Where(quest => quest.WorldName == Race))
            Game.Quests.SetQuestDone(quest.Guid);
        LeagueUpdateDialog.CheckUpgrade();
        _player.Wait(5);
        _player.Server.HasNetwork = true;
        _player.WaitFor(() => Islands.activeEventIsland.Name == Stand, atMost: 90);
        _player.Wait(10);
        Assert.Equal(2, Current.Data!.LeagueID);
    }

    public void Dispose()
    {
        _player.Dispose();
        Assert.Empty(_player.Errors);
    }
}
