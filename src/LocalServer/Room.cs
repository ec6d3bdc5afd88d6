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

    readonly GameServer _server;
    readonly Database _database;
    long _nextSearch;

    public Room(GameServer server, string file)
    {
        (_server, _database) = (server, server.Database);
        _database.Run($"CREATE INDEX IF NOT EXISTS players_by_days ON players (days, id)");
        foreach (var table in (string[])["accounts", "contestants", "devices", "donations", "gifts", "help_requests", "messages"])
            _database.Run(Statement($"CREATE INDEX IF NOT EXISTS {table}_by_player ON {table} (player)"));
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
        if (_database.Size <= Limit)
            return;
        for (var count = 1; _database.Size > Limit / 20 * 19 && FindWhoGives(player, count) is { Count: > 0 } leaving; count *= 2)
            Drop(GameServer.ToJson(leaving.ConvertAll(row => row.Number("id"))));
        if (_database.Size > Limit)
            throw new Refusal(507, "The server is full");
    }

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

    List<Row> FindWhoGives(long player, int count)
    {
        if (_server.Now >= _nextSearch)
        {
            var gone = _database.All($"SELECT id FROM players WHERE days = 1 AND last_seen < {_server.Now - LongestSilence} AND id <> {player} ORDER BY id DESC LIMIT {count}");
            if (gone.Count > 0)
                return gone;
            _nextSearch = _server.Now + SearchPeriod;
        }
        var days = _server.Players.Find(player).Number("days");
        return _database.All($"SELECT id FROM players WHERE days < {days} OR days = {days} AND id > {player} ORDER BY days, id DESC LIMIT {count}");
    }

    /// <param name="players">A list of ids.</param>
    void Drop(string players)
    {
        _database.Run($"PRAGMA defer_foreign_keys = ON");
        foreach (var table in _database.All($"SELECT t.name FROM sqlite_schema t JOIN pragma_table_info(t.name) c ON c.name = 'player' WHERE t.type = 'table'"))
            _database.Run(Statement($"DELETE FROM {table.Text("name")} WHERE player IN (SELECT value FROM json_each({{0}}))", players));
        _database.Run($"""
            DELETE FROM players WHERE id IN (SELECT value FROM json_each({players}));
            DELETE FROM replies WHERE device NOT IN (SELECT key FROM devices);
            DELETE FROM donations WHERE request NOT IN (SELECT id FROM help_requests);
            DELETE FROM clans WHERE id NOT IN (SELECT clan FROM members);
            UPDATE members SET role = 1 WHERE role <> 1 AND id = (SELECT id FROM members AS other WHERE other.clan = members.clan ORDER BY role, id LIMIT 1)
            """);
    }
}
