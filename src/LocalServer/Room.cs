using System.Runtime.CompilerServices;

namespace LocalServer;

/// <summary>
/// Keeps the server's file from growing without end, however many players somebody makes up. When it is full, those who have
/// been here on the fewest days give way, the latest comers first: nobody loses his place to one who has just come. A game
/// whose player is gone signs up anew, and sends all that it has.
/// </summary>
public sealed class Room
{
    /// <summary>
    /// Bytes that the file may have on a small disk and on a large one. A few friends stay below the least: where other things
    /// fill the disk, their saves are refused for a while, but none of them has to go.
    /// </summary>
    const long Least = 16L << 20, Most = 4L << 30;

    /// <summary>Seconds without a call after which one who came on a single day makes room for anybody. A game that runs calls twice a minute.</summary>
    const int LongestSilence = 600;

    /// <summary>Seconds until those are looked for again when there were none.</summary>
    const int SearchPeriod = 60;

    /// <summary>All wait while players are dropped, so no more of them go at a time than make these bytes free, or a twentieth of a small file.</summary>
    const long MostSpare = 2L << 20;

    /// <summary>Players who are looked for at a time.</summary>
    const int MostLeaving = 10_000;

    readonly GameServer _server;
    readonly Database _database;
    long _nextSearch;

    public Room(GameServer server, string file)
    {
        (_server, _database) = (server, server.Database);
        _database.Run($"CREATE INDEX IF NOT EXISTS players_by_days ON players (days, id)");

        // By these the database finds what refers to a row that goes. Without them it would read the whole table for each.
        foreach (var (table, column) in ((string, string)[])[
            ("accounts", "player"), ("contestants", "player"), ("devices", "player"), ("donations", "player"), ("gifts", "player"), ("help_requests", "player"),
            ("messages", "player"), ("help_requests", "member"), ("join_requests", "clan"), ("permits", "clan")])
            _database.Run(Statement($"CREATE INDEX IF NOT EXISTS {table}_by_{column} ON {table} ({column})"));
        Limit = Math.Max(_database.Size, LimitOn(new FileInfo(file).Length + FreeSpace(file)));
    }

    /// <summary>In bytes.</summary>
    public long Limit { get; set; }

    /// <summary>The rest of the disk is for the log, which holds a change until the file has it.</summary>
    /// <param name="disk">What the file has and what is free, in bytes.</param>
    public static long LimitOn(long disk) => Math.Clamp(disk / 10 * 6, Least, Most);

    /// <summary>Sees to it that what this player has just stored fits in, at the cost of those who come after him. He is refused when there are none.</summary>
    internal void Make(long player)
    {
        // A little at a time gives the disk back what is free.
        _database.All($"PRAGMA incremental_vacuum(64)");
        if (Size <= Limit)
            return;
        var enough = Limit - Math.Min(Limit / 20, MostSpare);
        while (Size > enough && FindWhoGives(player) is { Count: > 0 } leaving)
            for (var (from, count) = (0, 1); from < leaving.Count && Size > enough; (from, count) = (from + count, 2 * count))
                Drop(GameServer.ToJson(leaving.Skip(from).Take(count).Select(static row => row.Number("id"))));
        if (Size > Limit)
            throw new Refusal(507, "The server is full");
    }

    /// <summary>Used tokens go by themselves within minutes, so nobody has to make room for them. Each takes seventy bytes.</summary>
    long Size => _database.Size - 70 * _database.Number($"SELECT (SELECT max(rowid) FROM used_tokens) - (SELECT min(rowid) FROM used_tokens)");

    /// <summary>For one that names a table, which can't be a parameter.</summary>
    static FormattableString Statement(string text, params object[] values) => FormattableStringFactory.Create(text, values);

    static long FreeSpace(string file)
    {
        try
        {
            return new DriveInfo(Path.GetFullPath(file)).AvailableFreeSpace;
        }
        catch (Exception exception) when (exception is ArgumentException or IOException or UnauthorizedAccessException)
        {
            // It lies on another computer, which doesn't tell.
            return Most;
        }
    }

    List<Row> FindWhoGives(long player)
    {
        if (_server.Now >= _nextSearch)
        {
            var gone = _database.All($"SELECT id FROM players WHERE days = 1 AND last_seen < {_server.Now - LongestSilence} AND id <> {player} ORDER BY id DESC LIMIT {MostLeaving}");
            if (gone.Count > 0)
                return gone;
            _nextSearch = _server.Now + SearchPeriod;
        }
        var days = _server.Players.Find(player).Number("days");
        return _database.All($"SELECT id FROM players WHERE days < {days} OR days = {days} AND id > {player} ORDER BY days, id DESC LIMIT {MostLeaving}");
    }

    /// <summary>What they have given to others stays. It then bears the name of whoever gets it.</summary>
    /// <param name="players">A list of ids.</param>
    void Drop(string players)
    {
        var clans = GameServer.ToJson(_database.All($"SELECT DISTINCT clan FROM members WHERE player IN (SELECT value FROM json_each({players}))").Select(static row => row.Number("clan")));
        _database.Run($"""
            PRAGMA defer_foreign_keys = ON;
            DELETE FROM replies WHERE device IN (SELECT key FROM devices WHERE player IN (SELECT value FROM json_each({players})));
            DELETE FROM donations WHERE request IN (SELECT id FROM help_requests WHERE player IN (SELECT value FROM json_each({players})));
            UPDATE donations SET player = (SELECT player FROM help_requests WHERE id = request) WHERE player IN (SELECT value FROM json_each({players}))
            """);
        foreach (var table in _database.All($"SELECT t.name FROM sqlite_schema t JOIN pragma_table_info(t.name) c ON c.name = 'player' WHERE t.type = 'table'"))
            _database.Run(Statement($"DELETE FROM {table.Text("name")} WHERE player IN (SELECT value FROM json_each({{0}}))", players));
        _database.Run($"""
            DELETE FROM players WHERE id IN (SELECT value FROM json_each({players}));
            DELETE FROM clans WHERE id IN (SELECT value FROM json_each({clans})) AND NOT EXISTS (SELECT 1 FROM members WHERE clan = clans.id);
            UPDATE members SET role = 1 WHERE id IN (SELECT (SELECT id FROM members WHERE clan = value ORDER BY role, id LIMIT 1) FROM json_each({clans}))
            """);
    }
}
