/*
 * Keeps the clans, and the list of players who look for one, in two tables and answers the
 * client's requests about them. The constructor creates the tables and registers the handlers;
 * GameServer runs each within the call's transaction, so a Refusal thrown halfway leaves nothing
 * stored. Members and JoinRequests are built after this class, so the handlers reach them through
 * the server only when a call comes.
 */
using System.Text.Json.Nodes;

namespace LocalServer;

/// <summary>Founding, finding and dropping clans.</summary>
public sealed class Clans
{
    public const int MostMembers = 20;
    /// <summary>
    /// Stored in the type column and sent to the client as they are. None may be 0, which in Search
    /// stands for any type.
    /// </summary>
    public const long Free = 1, Confirm = 2, Closed = 3;

    const int LongestTitle = 24, LongestDescription = 200, MostFound = 50;

    readonly GameServer _server;
    readonly Database _database;
    readonly int _startLevel;

    public Clans(GameServer server)
    {
        (_server, _database) = (server, server.Database);
        _startLevel = (int)server.Design.Read("balance")["Settings"]!["ClanStartLevel"]!;
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS clans (
                id INTEGER PRIMARY KEY AUTOINCREMENT, title TEXT NOT NULL, folded_title TEXT NOT NULL UNIQUE, description TEXT NOT NULL,
                language TEXT NOT NULL, level INTEGER NOT NULL, type INTEGER NOT NULL, avatar TEXT NOT NULL);
            CREATE TABLE IF NOT EXISTS search_entries (player INTEGER PRIMARY KEY REFERENCES players)
            """);
        var routes = server.Routes;
        routes.Add("download", "s_clan/MainParam", static _ => new { MainParam = new[] { new { var_name = "max_members_count", var_val = MostMembers } } });
        routes.Add("download", "u_clan/ClanRole", static _ => new { ClanRole = ClanRole.All.Select(role => role.Describe()) });
        routes.Add("download", "u_clan/Clan", call => new { Clan = new[] { Describe(Find(server.Members.Of(call).Clan), call) } });
        routes.Add("create", "u_clan/Clan", Found);
        routes.Add("drop", "u_clan/Clan", Drop);
        routes.Add("download", "u_clan/ClanSearch", Search);
        routes.Add("create", "u_clan/UserSearch", AddSearchEntry);
        routes.Add("download", "u_clan/UserSearch", GetSearchEntry);

        // The client never adds to a counter, so there is nothing to rank or to clean up.
        routes.Add("download", "u_clan/Counter", static _ => new { Counter = Array.Empty<object>() });
        routes.Add("download", "s_clan_rating_cleanup/RatingCleanupDate", static _ => new { RatingCleanupDate = Array.Empty<object>() });
    }

    internal Row Find(long clan) => _database.First($"SELECT * FROM clans WHERE id = {clan}") ?? throw new Refusal(811, "No such clan");

    internal void RequireLevel(long player, long level)
    {
        if (_server.Players.Find(player).Number("level") < level)
            throw new Refusal(808, "The player's level is too low");
    }

    /// <summary>
    /// The number of members is counted anew for each reply, and is_requested depends on who asks,
    /// so a description made for one player doesn't suit another.
    /// </summary>
    object Describe(Row clan, Call call) => new
    {
        id = clan.Number("id"),
        title = clan.Text("title"),
        description = clan.Text("description"),
        info = new { level = clan.Number("level") },
        lang = clan.Text("language"),
        avatar_key = clan.Text("avatar"),
        type = clan.Number("type"),
        am_user = _server.Members.In(clan.Number("id")).Count,
        is_requested = _server.JoinRequests.Exists(call.Player, clan.Number("id")),
    };

    /// <summary>
    /// The checks come before the first INSERT. The founder joins after it, because Members.Add
    /// needs the new id, and the reply is made last, so that it can count him.
    /// </summary>
    object Found(Call call)
    {
        var (title, description) = (call.Words("title", LongestTitle).Trim(), call.Words("description", LongestDescription, hasLines: true));
        // 73 signs are two GUIDs of 36 with a colon between them.
        var (type, avatar) = (call.Number("type"), call.Text("avatar_key", 73));
        if (title.Length == 0)
            throw new Refusal(810, "The clan has no name");
        // The level may come as a number or as a text, since ToString makes 5 of both; without
        // info or level the parse fails and the call is refused.
        if (type is not (Free or Confirm or Closed) || avatar.Split(':') is not [var symbol, var flag] || !Guid.TryParse(symbol, out _) || !Guid.TryParse(flag, out _)
            || !int.TryParse((call.Data["info"] as JsonObject)?["level"]?.ToString(), out var level))
            throw Refusal.BadRequest("clan");
        // Where clans start at level 10, asking for 3 gives 10 and asking for 15 keeps 15. The
        // founder must have reached that level himself.
        level = Math.Max(level, _startLevel);
        RequireLevel(call.Player, level);
        _server.Members.RequireNone(call.Player);
        // The UNIQUE column would stop a second clan of this name too, but with a database error,
        // which the client sees as code 500.
        if (_database.Number($"SELECT id FROM clans WHERE folded_title = {Fold(title)}") != 0)
            throw new Refusal(801, "The name is taken");
        var clan = _database.Number($"INSERT INTO clans VALUES (NULL, {title}, {Fold(title)}, {description}, {call.Words("lang", 16)}, {level}, {type}, {avatar}) RETURNING id");
        _server.Members.Add(clan, call.Player, ClanRole.Host);
        return Describe(Find(clan), call);
    }

    object? Drop(Call call)
    {
        var sender = _server.Members.Of(call);
        Member.Require(sender.Role.Leads && call.Number("id") == sender.Clan);
        _server.Members.Tell(sender.Clan, "u_clan/Clan", "drop", new { id = sender.Clan });
        _database.Run($"DELETE FROM clans WHERE id = {sender.Clan}");
        return null;
    }

    /// <summary>When there are too many, those with room and company come first.</summary>
    object Search(Call call)
    {
        var (language, type) = (call.Text("lang", 16), call.Number("type", 0));
        // A type of 0 lets clans of each type through, and instr takes % and _ literally. The
        // first sort key is 0 or 1, so clans of 20, 7, 19 and 3 members come as 19, 7, 3, 20; the
        // id settles ties.
        var found = _database.All($"""
            SELECT *, (SELECT count(*) FROM members WHERE clan = clans.id) AS size FROM clans
            WHERE instr(folded_title, {Fold(call.Text("title", 200).Trim())}) > 0 AND {language} IN ('', language) AND {type} IN (0, type)
            ORDER BY size >= {MostMembers}, size DESC, id LIMIT {MostFound}
            """);
        return new { ClanSearch = found.ConvertAll(clan => Describe(clan, call)) };
    }

    /// <summary>
    /// For a player who has an entry the INSERT changes no row, and Run gives 0.
    /// </summary>
    object? AddSearchEntry(Call call) =>
        _database.Run($"INSERT OR IGNORE INTO search_entries VALUES ({call.Player})") > 0 ? null : throw new Refusal(435, "The entry exists");

    object GetSearchEntry(Call call) => new
    {
        UserSearch = _database.All($"SELECT player FROM search_entries WHERE player = {call.Player}")
            .ConvertAll(_ => new { id = call.Player, userInfo = _server.Players.ProfileOf(call.Player) }),
    };

    /// <summary>The database knows the small letters of English only.</summary>
    static string Fold(string title) => title.ToLowerInvariant();
}
