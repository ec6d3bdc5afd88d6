/*
 * Keeps the row of each player, which other classes read through Find, and builds from it the
 * profile that clan members see. Create gives a new player his random ids and a room, Note counts
 * the days on which he comes, and SetProfile stores what he tells of himself and passes a change
 * on to his clan.
 */
using System.Security.Cryptography;

namespace LocalServer;

/// <summary>The players, and what others may know of them.</summary>
public sealed class Players
{
    readonly GameServer _server;
    readonly Database _database;

    public Players(GameServer server)
    {
        (_server, _database) = (server, server.Database);
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS players (
                id INTEGER PRIMARY KEY AUTOINCREMENT, support_id TEXT NOT NULL UNIQUE, public_id TEXT NOT NULL UNIQUE,
                name TEXT, avatar TEXT, language TEXT, level INTEGER NOT NULL DEFAULT 1, statistics TEXT, last_seen INTEGER, playing_device TEXT)
            """);

        // Those who were here before their days were counted have come more than once.
        if (_database.Number($"SELECT count(*) FROM pragma_table_info('players') WHERE name = 'days'") == 0)
            _database.Run($"ALTER TABLE players ADD COLUMN days INTEGER NOT NULL DEFAULT 2");
        server.Routes.Add("upload", "u_info", SetProfile);
    }

    /// <summary>The public profile as the client reads it.</summary>
    public object ProfileOf(long player)
    {
        // The row gives all but is_online, which depends on the lines open at this moment and not
        // on last_seen.
        var row = Find(player);
        return new
        {
            user_level = row.Number("level"),
            public_id = row.Text("public_id"),
            lang = row.Text("language"),
            name = row.Text("name"),
            avatar_key = row.Text("avatar"),
            is_online = _server.Push.IsOnline(player),
            t_online = row.Number("last_seen"),
        };
    }

    /// <summary>
    /// Refuses an unknown id instead of giving null, so callers can use the row unchecked.
    /// </summary>
    public Row Find(long player) => _database.First($"SELECT * FROM players WHERE id = {player}") ?? throw Refusal.NotFound();

    public string SupportIdOf(long player) => Find(player).Text("support_id");

    /// <summary>He is here now.</summary>
    internal void Note(long player) =>
        _database.Run($"UPDATE players SET days = days + (last_seen / 86400 < {_server.Now / 86400}), last_seen = {_server.Now} WHERE id = {player}");

    internal long Create()
    {
        // Days start at 1 with last_seen at now, so Note adds nothing until the day number,
        // seconds divided by 86400, has grown: 86399 is still day 0, 86400 is day 1.
        var player = _database.Number($"""
            INSERT INTO players (support_id, public_id, last_seen, days)
            VALUES ({$"{Signs(4)}-{Signs(4)}-{Signs(4)}"}, {Signs(10)}, {_server.Now}, 1) RETURNING id
            """);
        _server.Room.Make(player);
        return player;
    }

    /// <summary>Without those that are easily taken for each other.</summary>
    static string Signs(int count) => RandomNumberGenerator.GetString("23456789ABCDEFGHJKLMNPQRSTUVWXYZ", count);

    object? SetProfile(Call call)
    {
        var (name, avatar, language) = (call.Words("name", 64), call.Text("avatar_key", 80), call.Text("lang", 16));
        // IS NOT treats NULL as a value like others, so the first name after NULL counts as a
        // change, while sending the same three values again touches no row.
        var changed = _database.Run($"""
            UPDATE players SET name = {name}, avatar = {avatar}, language = {language}
            WHERE id = {call.Player} AND (name, avatar, language) IS NOT ({name}, {avatar}, {language})
            """);
        // Without this check each repeated upload would push the profile to the clan. For a player
        // in no clan TellOf does nothing.
        if (changed > 0)
            _server.Members.TellOf(call.Player);
        return null;
    }
}
