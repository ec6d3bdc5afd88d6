/*
 * Tests how a league contest runs between the game and a test server, from joining to payment and
 * on to the next contest. xUnit builds the class anew for each test case, so each one begins with
 * the constructor's two contests and a player who is already in the first. The helpers look from
 * different sides: Current and Place read what the game knows, ServersScore reads the server's
 * table, and Rival plays a second contestant by direct requests. Game and server don't agree at
 * once, so most checks wait for a condition before they compare.
 */
using LocalServer;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>A contest on the server, as the game's rules follow it.</summary>
public sealed class ContestStory : PlayerTest
{
    const string Competition = "u_location_league/Competition";
    const int Day = 86400;

    readonly TestServer _server;
    /// <summary>
    /// In seconds, 600 after the player's present. The constructor then lets an hour pass, so the
    /// tests begin about 3000 seconds into the first contest.
    /// </summary>
    readonly long _start;

    public ContestStory()
    {
        _server = _player.GoOnline();
        _start = Valdrix.ServerBase.DateTimeToLong(_player.Now) + 600;
        _server.Server.Leagues.Contests.Clear();
        // The contests get the ids 1 and 2 and begin 14 days apart. Each runs for 4 days, so none
        // runs from day 4 to day 14, which the test of the payment relies on.
        _server.Server.Leagues.Contests.AddRange(Enumerable.Range(0, 2).Select(i =>
            new Contest(i + 1, $"contest_{i}", _start + 14 * Day * i, _start + 14 * Day * i + 4 * Day, _start + 14 * Day * i + 3 * Day, ["gravyboat", "cakestand"], 16, 300)));
        _player.StartIn(States.AtLevel(16) + States.FirstEventOver);
        _player.ComeBackAfter(TimeSpan.FromHours(1));
        _player.WaitFor(LeaguesSystem.IsCompetitionActive);
    }

    static Competition Current => LeaguesSystem.TryGetCurrentCompetition(out var competition) ? competition : throw new InvalidOperationException("There is no contest.");

    /// <summary>
    /// Null as long as the player has no entry, so a test can wait for a place before there is one.
    /// </summary>
    static int? Place => LeaguesSystem.TryGetCurrentCompetitionUserData(out var entry) ? entry.Place : null;

    long ServersScore => _server.Number($"SELECT score FROM contestants WHERE player = {Game.Server.UserId} AND contest = 1");

    /// <summary>
    /// Earns the contest's currency as a reward. The score is not set here but follows from it,
    /// which is why callers wait afterwards.
    /// </summary>
    static void Earn(int score) => Resource.Add(Game.Settings.Resources.CompetitionCurrency, score, "test", IncomeSource.Reward);

    /// <summary>
    /// The upload has to come before the accept: Eve, who uploads nothing, is refused with 403 in
    /// the last test. The score goes straight to the server, so the player's board learns of it
    /// only by asking.
    /// </summary>
    OtherPlayer Rival(int score)
    {
        var rival = _player.Meet("Ada");
        rival.Upload("{}", level: 16);
        rival.Ask(Competition, "accept", new { id = 1 });
        rival.Ask(Competition, "add-score", new { id = 1, score });
        return rival;
    }

    [Fact]
    public void Two_qualify_the_board_follows_one_moves_up_and_the_next_contest_begins_afresh()
    {
        Assert.Equal("gravyboat", Game.IslandsController.activeEventIsland.Name);
        Assert.DoesNotContain(_player.ReadReports(), report => report.Name == "island_finished" && report.Text("name") == "cakestand");
        // 299 is one short of what the contest asks for. The next point makes 300 and brings the
        // first place.
        Earn(299);
        _player.WaitFor(() => Current.UserScore == 299);
        Assert.False(Current.IsQualified());
        Earn(1);
        _player.WaitFor(() => Place == 1);

        // Ada has 300 as well, and the player stays first on equal score. Her next point makes 301
        // against 300 and puts her ahead.
        var rival = Rival(300);
        _player.WaitFor(() => Current.Entries.Length == 2);
        Assert.Equal((1, "Ada"), (Place, Current.Entries[1].UserDescription!.Name));
        rival.Ask(Competition, "add-score", new { id = 1, score = 1 });
        _player.WaitFor(() => Place == 2);

        // The finished island leads on to the second one and to league 2, where the player is
        // first again although Ada still has her 301 points.
        LeaguesSystem.CompleteCurrentIsland(cheat: false);
        _player.WaitFor(() => Game.IslandsController.activeEventIsland.Name == "cakestand" && Place == 1);
        Assert.Equal(2, Current.Data!.LeagueID);

        // Fourteen days lead from about 3000 seconds into contest 1 to the same point in contest
        // 2. The 300 that was earned must be gone from the currency too, or it would count for the
        // new contest.
        _player.ComeBackAfter(TimeSpan.FromDays(14));
        _player.WaitFor(() => LeaguesSystem.IsCompetitionActive());
        Assert.Equal((2, 0, "gravyboat", 0), (Current.ID, Current.UserScore, Game.IslandsController.activeEventIsland.Name, Resource.GetValue(Game.Settings.Resources.CompetitionCurrency)));
    }

    [Fact]
    public void A_place_is_paid_once_although_the_server_never_hears_of_it()
    {
        Earn(300);
        _player.WaitFor(() => Place == 1);
        var before = Crystals;
        // Each round takes 5 days. The first passes the end on day 4, the second ends near day 10,
        // before contest 2 begins. Both compare with the same starting amount, so a second payment
        // would show as 12 in place of 6.
        for (var i = 0; i < 2; i++)
        {
            _player.ComeBackAfter(TimeSpan.FromDays(2.5), killed: true);
            _player.ComeBackAfter(TimeSpan.FromDays(2.5), killed: true);
            _player.Wait(2);
            Assert.Equal(before + 6, Crystals);
            Assert.False(Game.IslandsController.IsEventIslandActive());
            // One changed row proves that the server had marked the place as settled. Taking the
            // mark back makes the server look as if it had never heard, and the next round must
            // still pay nothing.
            Assert.Equal(1, _server.Run($"UPDATE contestants SET settled = 0 WHERE settled"));
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Score_that_was_earned_without_a_line_counts_once(bool isKilled)
    {
        Earn(40);
        _player.WaitFor(() => ServersScore == 40);
        _server.HasNetwork = false;
        Earn(60);
        _player.Wait(5);
        // The 60 points have to be on disk before the game is killed, or the next start would know
        // nothing of them.
        Game.SaveForce();
        _server.HasNetwork = true;
        if (isKilled)
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(10);
        // 40 would mean that the offline points were lost, 160 that they were counted twice.
        Assert.Equal(100, ServersScore);
    }

    [Fact]
    public void Without_a_server_the_player_is_still_taken_home_when_the_time_is_up()
    {
        Game.ToIslandView("gravyboat");
        _player.WaitFor(() => Game.CurrentWorld.Name == "gravyboat");
        _player.Close();
        _player.Server = null;
        // About 3000 seconds of the contest have passed already. With 342000 more it stands at
        // 345000, just short of its 345600, so the island is still open. The further hour below
        // passes the end.
        _player.Away(TimeSpan.FromDays(4) - TimeSpan.FromHours(1));
        _player.StartToIsland();
        Assert.Equal("gravyboat", Game.CurrentWorld.Name);

        _player.Away(TimeSpan.FromHours(1));
        _player.WaitFor(() => Game.CurrentWorldType == WorldType.Home && !Game.IslandsController.IsEventIslandActive());
    }

    [Fact]
    public void The_server_takes_score_only_from_a_contestant_while_the_contest_runs()
    {
        var (rival, stranger) = (Rival(10), _player.Meet("Eve"));
        // The refusals differ by reason: 403 for somebody who is no contestant, 452 for a negative
        // score, 409 for a contest that has not begun or is over.
        Assert.Equal(403, stranger.Ask(Competition, "accept", new { id = 1 }).Error.Code);
        Assert.Equal(403, stranger.Ask(Competition, "add-score", new { id = 1, score = 5 }).Error.Code);
        Assert.Equal(452, rival.Ask(Competition, "add-score", new { id = 1, score = -5 }).Error.Code);
        Assert.Equal(409, rival.Ask(Competition, "add-score", new { id = 2, score = 5 }).Error.Code);
        _player.Away(TimeSpan.FromDays(4));
        Assert.Equal(409, rival.Ask(Competition, "add-score", new { id = 1, score = 5 }).Error.Code);
        // Still the 10 from the beginning, so none of the refused requests left anything behind.
        Assert.Equal(10, (int)((JArray)rival.Ask("u_location_league", "download").Data!["Competition"]!).Single(known => (int)known["id"]! == 1)["user_score"]!);
    }
}
