using System.Text.Json;

namespace LocalServer;

/// <summary>One contest of the rota. Times are seconds since 1970.</summary>
/// <param name="Islands">One for each league.</param>
/// <param name="PartScore">The score that puts a player on a board.</param>
public sealed record Contest(long Id, string Name, long Start, long End, long JoinUntil, string[] Islands, int FromLevel, int PartScore);

/// <summary>
/// Contests. A player who has the score for it stands on the board of the league that his island is, with the real players
/// who are there, too. Of two with the same score the one who had it first is ahead.
/// </summary>
public sealed class Leagues
{
    const string Package = "u_location_league", Competition = Package + "/Competition", Board = Package + "/Board";
    const int New = 1, Accepted = 13;

    /// <summary>Seconds before its start from which a contest is announced.</summary>
    const int Notice = 14 * 86400;

    /// <summary>Of so many players it is known what they were told. Whoever has gone may be forgotten.</summary>
    const int MostTold = 10_000;

    /// <summary>Nobody earns more between two requests.</summary>
    const int MostScore = 100_000;

    /// <summary>Those who are ahead, whom all see. Whoever is behind them sees himself, too.</summary>
    const int MostShown = 50;

    readonly GameServer _server;
    readonly Database _database;

    /// <summary>Boards that have changed since they were last pushed.</summary>
    readonly HashSet<(Contest Contest, long League)> _changed = [];

    /// <summary>Who was ahead when a board was last pushed, and when it may be pushed again, in milliseconds of the computer's counter.</summary>
    readonly Dictionary<(Contest Contest, long League), (List<object> Top, long Next)> _pushed = [];

    /// <summary>Which contests each player knows of, and whether they had ended then.</summary>
    readonly Dictionary<long, HashSet<(Contest Contest, bool IsOver)>> _told = [];

    public Leagues(GameServer server, string content)
    {
        (_server, _database) = (server, server.Database);
        Contests = JsonSerializer.Deserialize<List<Contest>>(File.ReadAllBytes(Path.Combine(content, "server", "contests.json")))!;
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS contestants (
                contest INTEGER, player INTEGER REFERENCES players, league INTEGER NOT NULL DEFAULT 1, score INTEGER NOT NULL DEFAULT 0,
                turn INTEGER NOT NULL DEFAULT 0, settled INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (contest, player))
            """);
        server.Routes.Add("download", Package, Download);
        server.Routes.Add("accept", Competition, Accept);
        server.Routes.Add("add-score", Competition, AddScore);
        server.Routes.Add("complete", Competition, Complete);
        server.Routes.Add("finalize", Competition, Settle);
        server.Answered += TellNews;
        server.Answered += PushBoards;
    }

    public List<Contest> Contests { get; }

    object Download(Call call)
    {
        if (_told.Count >= MostTold)
            foreach (var player in _told.Keys.Where(player => !_server.Push.IsOnline(player)).ToList())
                _told.Remove(player);
        var contests = _told[call.Player] = ListFor(call);
        return new
        {
            Competition = contests.Select(known => Describe(known.Contest, call.Player)).ToList(),
            Board = (from known in contests
                     let row = Find(known.Contest, call.Player)
                     where IsOnBoard(known.Contest, row)
                     select DescribeBoard(known.Contest, row!.Number("league"), call.Player)).ToList(),
        };
    }

    /// <summary>A contest begins and ends by the clock alone. Whoever plays calls twice a minute, and hears of it then.</summary>
    void TellNews(Call call)
    {
        if (!_told.TryGetValue(call.Player, out var before))
            return;
        var now = ListFor(call);
        _server.Push.Then(() => _told[call.Player] = now);
        foreach (var (contest, isOver) in now.Except(before))
        {
            // The client pays the place that it knows.
            if (isOver && Find(contest, call.Player) is var row && IsOnBoard(contest, row))
                _server.Push.ToPlayer(call.Player, Board, "update", DescribeBoard(contest, row!.Number("league"), call.Player));
            _server.Push.ToPlayer(call.Player, Competition, "update", Describe(contest, call.Player));
        }
        foreach (var (contest, _) in before.ExceptBy(now.Select(known => known.Contest), known => known.Contest))
            _server.Push.ToPlayer(call.Player, Competition, "delete", new { id = contest.Id });
    }

    /// <summary>Those that he has joined and not yet settled, and those that he may join, now or soon.</summary>
    HashSet<(Contest Contest, bool IsOver)> ListFor(Call call)
    {
        var level = _server.Players.Find(call.Player).Number("level");
        var joined = _database.All($"SELECT contest FROM contestants WHERE player = {call.Player} AND NOT settled").ConvertAll(row => row.Number("contest"));
        return
        [
            .. from contest in Contests
               where joined.Contains(contest.Id) || level >= contest.FromLevel && call.Now >= contest.Start - Notice && call.Now < contest.JoinUntil
               select (contest, call.Now >= contest.End),
        ];
    }

    object Accept(Call call)
    {
        var contest = GetRunning(call);
        if (!ListFor(call).Contains((contest, false)))
            throw Refusal.Forbidden();
        _database.Run($"INSERT OR IGNORE INTO contestants (contest, player) VALUES ({contest.Id}, {call.Player})");
        return Describe(contest, call.Player);
    }

    object AddScore(Call call)
    {
        var (contest, score) = (GetRunning(call), call.Number("score"));
        var row = Find(contest, call.Player) ?? throw Refusal.Forbidden();
        if (score is <= 0 or > MostScore || row.Number("score") + score > int.MaxValue)
            throw new Refusal(452, "No player earns that");
        if (row.Number("score") > call.Number("from", missing: long.MaxValue))
            throw new Refusal(409, "The score has moved on");
        var turn = _database.Number($"SELECT max(turn) + 1 FROM contestants WHERE contest = {contest.Id}");
        _database.Run($"UPDATE contestants SET score = score + {score}, turn = {turn} WHERE contest = {contest.Id} AND player = {call.Player}");
        if (!IsOnBoard(contest, row))
            Welcome(contest, call.Player);
        PushBoard(contest, row.Number("league"));
        return Describe(contest, call.Player);
    }

    object Complete(Call call)
    {
        var contest = GetRunning(call);
        var league = (Find(contest, call.Player) ?? throw Refusal.Forbidden()).Number("league");
        if (league < contest.Islands.Length)
        {
            _database.Run($"UPDATE contestants SET league = league + 1 WHERE contest = {contest.Id} AND player = {call.Player}");
            _server.Push.ToPlayer(call.Player, Competition, "update", Describe(contest, call.Player));
            Welcome(contest, call.Player);
            PushBoard(contest, league);
            PushBoard(contest, league + 1);
        }
        return Describe(contest, call.Player);
    }

    /// <summary>He stays on the board, or those who settle later would move up.</summary>
    object? Settle(Call call)
    {
        var contest = Get(call);
        if (call.Now < contest.End)
            throw new Refusal(409, "The contest still runs");
        _database.Run($"UPDATE contestants SET settled = 1 WHERE contest = {contest.Id} AND player = {call.Player}");
        return null;
    }

    Contest Get(Call call) => call.Number("id") is var id && Contests.Find(contest => contest.Id == id) is { } found ? found : throw Refusal.NotFound();

    Contest GetRunning(Call call) => Get(call) is var contest && call.Now >= contest.Start && call.Now < contest.End ? contest : throw new Refusal(409, "The contest doesn't run");

    Row? Find(Contest contest, long player) => _database.First($"SELECT * FROM contestants WHERE contest = {contest.Id} AND player = {player}");

    static bool IsOnBoard(Contest contest, Row? row) => row?.Number("score") >= contest.PartScore;

    static long BoardId(Contest contest, long league) => contest.Id * 10 + league;

    List<Row> Rank(Contest contest, long league) =>
        _database.All($"SELECT player, score FROM contestants WHERE contest = {contest.Id} AND league = {league} AND score >= {contest.PartScore} ORDER BY score DESC, turn");

    object Describe(Contest contest, long player)
    {
        var row = Find(contest, player);
        var (league, isOnBoard, isOver) = ((int)(row?.Number("league") ?? 1), IsOnBoard(contest, row), _server.Now >= contest.End);
        return new
        {
            id = contest.Id,
            event_name = contest.Name,
            location = row == null ? "none" : contest.Islands[league - 1],
            completed_locations = contest.Islands[..(league - 1)],
            league_id = isOnBoard ? league : (int?)null,
            am_league = contest.Islands.Length,
            board_id = isOnBoard ? BoardId(contest, league) : (long?)null,
            result_id = isOver ? contest.Id : (long?)null,
            result_place_num = isOver && isOnBoard ? Rank(contest, league).FindIndex(entry => entry.Number("player") == player) + 1 : (int?)null,
            t_end_display_board = contest.End,
            status = row == null ? New : Accepted,
            user_score = row?.Number("score") ?? 0,
            t_start = contest.Start,
            t_end = contest.End,
            part_score = contest.PartScore,
            status_part = isOnBoard ? 3 : 4,
        };
    }

    object DescribeBoard(Contest contest, long league, long player)
    {
        var ranked = Rank(contest, league);
        var place = ranked.FindIndex(entry => entry.Number("player") == player);
        return DescribeBoard(contest, league, [.. DescribeTop(ranked), .. place < MostShown ? [] : new[] { DescribeEntry(ranked[place], place) }]);
    }

    static object DescribeBoard(Contest contest, long league, IEnumerable<object> entries) =>
        new { id = BoardId(contest, league), current_user_board_id = BoardId(contest, league), event_name = contest.Name, collection = entries };

    List<object> DescribeTop(List<Row> ranked) => [.. ranked.Take(MostShown).Select(DescribeEntry)];

    object DescribeEntry(Row entry, int index) => new
    {
        id = index + 1,
        user_id = entry.Number("player"),
        user_score = entry.Number("score"),
        placeNum = index + 1,
        userInfo = _server.Players.ProfileOf(entry.Number("player")),
    };

    /// <summary>Where a crowd waits for the next push, one who is new on the board gets the last one, and himself on it.</summary>
    void Welcome(Contest contest, long player)
    {
        var row = Find(contest, player)!;
        var league = row.Number("league");
        if (!IsOnBoard(contest, row) || !_pushed.TryGetValue((contest, league), out var last) || Environment.TickCount64 >= last.Next)
            return;
        var place = _database.Number($"SELECT count(*) FROM contestants WHERE contest = {contest.Id} AND league = {league} AND score >= {row.Number("score")}");
        _server.Push.ToPlayer(player, Board, "update", DescribeBoard(contest, league, [.. last.Top, DescribeEntry(row, (int)place - 1)]));
    }

    void PushBoard(Contest contest, long league) => _changed.Add((contest, league));

    /// <summary>A board goes to all who stand on it, so a crowd gets it less often.</summary>
    void PushBoards(Call call)
    {
        foreach (var board in _changed.Where(board => Environment.TickCount64 >= _pushed.GetValueOrDefault(board).Next))
        {
            var ranked = Rank(board.Contest, board.League);
            var top = DescribeTop(ranked);
            _server.Push.Then(() =>
            {
                _changed.Remove(board);
                _pushed[board] = (top, Environment.TickCount64 + ranked.Count / MostShown * 1000);
            });
            _server.Push.Send(null, ranked.Take(MostShown).Select(static entry => entry.Number("player")), Board, "update", DescribeBoard(board.Contest, board.League, top));
            for (var i = MostShown; i < ranked.Count; i++)
                if (ranked[i].Number("player") is var player && _server.Push.IsOnline(player))
                    _server.Push.ToPlayer(player, Board, "update", DescribeBoard(board.Contest, board.League, [.. top, DescribeEntry(ranked[i], i)]));
        }
    }
}
