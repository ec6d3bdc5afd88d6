using System.Text.Json.Nodes;

namespace LocalServer;

/// <summary>The kinds of chat message that the client sends, by its numbers.</summary>
enum Notice { None = 0, Enter = 4, Help = 5, Leave = 6, Role = 7, Delete = 8 }

/// <summary>
/// The clans' chats. It is the client that posts "has joined" and the like, but only what the server has seen happen gets
/// through: each deed leaves a permit for one notice, which says what the notice will hold.
/// </summary>
public sealed class Chat
{
    const string Collection = "u_clan_chat/ClanMessage";
    const int LongestMessage = 300, MessagesKept = 100, MostPermits = 100;

    readonly GameServer _server;
    readonly Database _database;

    public Chat(GameServer server)
    {
        (_server, _database) = (server, server.Database);
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS messages (
                id INTEGER PRIMARY KEY AUTOINCREMENT, clan INTEGER NOT NULL REFERENCES clans ON DELETE CASCADE, player INTEGER NOT NULL REFERENCES players,
                time INTEGER NOT NULL, body TEXT NOT NULL, type INTEGER NOT NULL, data TEXT NOT NULL);
            CREATE INDEX IF NOT EXISTS messages_by_clan ON messages (clan, id);
            CREATE TABLE IF NOT EXISTS permits (
                player INTEGER REFERENCES players, type INTEGER, subject TEXT, clan INTEGER NOT NULL REFERENCES clans ON DELETE CASCADE, data TEXT NOT NULL,
                PRIMARY KEY (player, type, subject))
            """);

        // The game reads the chats of everybody and of a language, but has no place to write in them.
        server.Routes.Add("download", "u_chat", static _ => new { GlobalMessage = Array.Empty<object>(), LocalMessage = Array.Empty<object>() });
        server.Routes.Add("download", "u_clan_chat", Download);
        server.Routes.Add("download", Collection, Download);
        server.Routes.Add("create", Collection, Write);
    }

    /// <param name="subject">Tells it from others of its type.</param>
    internal void Permit(Member sender, Notice type, string subject = "", object? data = null)
    {
        _database.Run($"INSERT OR REPLACE INTO permits VALUES ({sender.Player}, {(int)type}, {subject}, {sender.Clan}, {GameServer.ToJson(data)})");
        _database.KeepNewest(MostPermits, "permits", "player", sender.Player);
    }

    internal void Revoke(Member sender) => _database.Run($"DELETE FROM permits WHERE player = {sender.Player}");

    object Describe(Row message) => new
    {
        id = message.Number("id"),
        user_id = message.Number("player"),
        userInfo = _server.Players.ProfileOf(message.Number("player")),
        body = message.Text("body"),
        t_ins = message.Number("time"),
        payload = new { type = message.Number("type"), data = JsonNode.Parse(message.Text("data")) },
    };

    object Download(Call call) =>
        new { ClanMessage = _database.All($"SELECT * FROM messages WHERE clan = {_server.Members.Of(call).Clan} ORDER BY id DESC").ConvertAll(Describe) };

    object? Write(Call call)
    {
        var payload = call.Data["payload"] as JsonObject;
        var type = int.TryParse(payload?["type"]?.ToString() ?? "0", out var number) ? (Notice)number : throw Refusal.BadRequest("type");
        var body = call.Words("body", LongestMessage, hasLines: true);
        if (type is not (Notice.None or Notice.Delete))
        {
            var permit = TakePermit(call.Player, type, payload!["data"] as JsonObject);
            return Post(permit.Number("clan"), call, body, type, permit.Text("data"));
        }
        var sender = _server.Members.Of(call);
        if (type == Notice.Delete)
        {
            // It comes ahead of the deed. If that follows the chat is gone, and if not it was untrue.
            Member.Require(sender.Role.Leads);
            return null;
        }
        return string.IsNullOrWhiteSpace(body) ? throw Refusal.BadRequest("body") : Post(sender.Clan, call, body, type, "null");
    }

    Row TakePermit(long player, Notice type, JsonObject? data)
    {
        var subject = (data?["id"] ?? (data?["user"] as JsonObject)?["public_id"])?.ToString() ?? "";
        return _database.First($"DELETE FROM permits WHERE player = {player} AND type = {(int)type} AND subject = {subject} RETURNING *") ?? throw Refusal.Forbidden();
    }

    object Post(long clan, Call call, string body, Notice type, string data)
    {
        var message = Describe(_database.First($"INSERT INTO messages VALUES (NULL, {clan}, {call.Player}, {call.Now}, {body}, {(int)type}, {data}) RETURNING *")!);

        // Members give from the chat, so talk doesn't push out a request that may still be open.
        _database.Run($"""
            DELETE FROM messages WHERE clan = {clan} AND id <= (SELECT id FROM messages WHERE clan = {clan} ORDER BY id DESC LIMIT 1 OFFSET {MessagesKept})
            AND NOT (type = {(int)Notice.Help} AND json_extract(data, '$.id') IN (SELECT id FROM help_requests WHERE ends > {call.Now}))
            """);
        _server.Members.Tell(clan, Collection, "create", message);
        return message;
    }
}
