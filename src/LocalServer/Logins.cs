using System.Text.Json.Nodes;

namespace LocalServer;

/// <summary>
/// Who is who. A device is its key and plays one player; an account is a secret that leads another device to the same
/// player. One device plays at a time. Of tokens and accounts only hashes are kept.
/// </summary>
public sealed class Logins
{
    /// <summary>Anything shorter could be guessed.</summary>
    const int ShortestAccount = 20;

    /// <summary>Those that lead to one player.</summary>
    const int MostDevices = 50, MostAccounts = 20;

    readonly GameServer _server;
    readonly Database _database;

    public Logins(GameServer server)
    {
        (_server, _database) = (server, server.Database);
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS devices (key TEXT PRIMARY KEY, player INTEGER NOT NULL REFERENCES players, auth_id TEXT NOT NULL, token TEXT NOT NULL);
            CREATE TABLE IF NOT EXISTS accounts (hash TEXT PRIMARY KEY, player INTEGER NOT NULL REFERENCES players)
            """);
        foreach (var (prefix, force) in new[] { ("", false), ("force-", true) })
        {
            server.Routes.AddLogin(prefix + "sign-up", call => SignUp(call, force));
            server.Routes.AddLogin(prefix + "auth", call => Enter(call, Recognize(call.Device, call.Token), force));
            server.Routes.AddLogin(prefix + "select-user", Select);
        }
    }

    /// <summary>The player of a device that has logged in and is the one that plays.</summary>
    internal long Identify(string device, string? token, string? supportId)
    {
        var player = _server.Players.Find(Recognize(device, token));
        if (player.Text("support_id") != supportId)
            throw new Refusal(451, "Another player's id");
        if (player.Text("playing_device") != device)
            throw PlaysElsewhere();
        _server.Players.Note(player.Number("id"));
        return player.Number("id");
    }

    static Refusal PlaysElsewhere() => new(449, "The player is on another device");

    long Recognize(string device, string? token) =>
        string.IsNullOrEmpty(token) ? throw new Refusal(422, "No token")
        : _database.First($"SELECT player FROM devices WHERE key = {device} AND token = {Tokens.Hash(token)}")?.Number("player") ?? throw new Refusal(423, "Unknown token");

    /// <summary>A key that is known has lost its token, and gets its player back.</summary>
    object? SignUp(Call call, bool force)
    {
        if (call.Body["pub_key_hash"]?.ToString() != call.Device)
            throw new Refusal(430, "Another device's key");
        var player = _database.Number($"SELECT player FROM devices WHERE key = {call.Device}") is > 0 and var known ? known : _server.Players.Create();
        call.NewToken = Tokens.NewSecret();
        _database.Run($"INSERT OR REPLACE INTO devices VALUES ({call.Device}, {player}, {Guid.NewGuid().ToString("N")}, {Tokens.Hash(call.NewToken)})");
        return Enter(call, player, force);
    }

    object? Enter(Call call, long player, bool force)
    {
        var choice = ListChoice(call, player);
        if (choice.Count == 1)
            return Run(call, player, force);
        Greet(call, player, "select-user");
        return choice.Select(_server.Players.Find).Select(row => new
        {
            support_id = row.Text("support_id"),
            stat_metrics = JsonNode.Parse(row.Text("statistics") is { Length: > 0 } statistics ? statistics : "{}"),
        }).ToList();
    }

    /// <summary>Device and accounts belong to the chosen player from now on. The other one is not deleted.</summary>
    object? Select(Call call)
    {
        var wanted = call.Body["select_support_id"]?.ToString();
        var choice = ListChoice(call, Recognize(call.Device, call.Token));
        var player = choice.Find(player => _server.Players.SupportIdOf(player) == wanted);
        if (player == 0)
            throw Refusal.Forbidden();

        // The first is the device's own, whose saves it has.
        foreach (var declined in choice.Skip(1).Except([player]))
            _server.DeclinedGames.Keep(call, declined);
        _database.Run($"UPDATE devices SET player = {player} WHERE key = {call.Device}");
        return Run(call, player, force: true);
    }

    object? Run(Call call, long player, bool force)
    {
        if (!force && _server.Push.IsOnline(player, except: call.Device))
            throw PlaysElsewhere();
        foreach (var account in ListAccounts(call))
            _database.Run($"INSERT OR REPLACE INTO accounts VALUES ({account}, {player})");
        _database.KeepNewest(MostAccounts, "accounts", "player", player);
        _database.KeepNewest(MostDevices, "devices", "player", player);
        _database.Run($"UPDATE players SET playing_device = {call.Device} WHERE id = {player}");
        _server.Players.Note(player);
        _server.Push.OnLogin(player, call.Device);
        Greet(call, player, "run");
        return null;
    }

    void Greet(Call call, long player, string next)
    {
        var id = _database.First($"SELECT auth_id FROM devices WHERE key = {call.Device}")!.Text("auth_id");
        call.Player = player;
        (call.Envelope["auth_id"], call.Envelope["client_id"]) = (id, id);
        call.Envelope["actions"] = call.NewToken == null ? new[] { "save-auth_id", next } : ["save-token", "save-auth_id", next];
    }

    /// <summary>The device's player, then those that its accounts lead to.</summary>
    List<long> ListChoice(Call call, long player) =>
        [.. ListAccounts(call).Select(account => _database.Number($"SELECT player FROM accounts WHERE hash = {account}")).Prepend(player).Where(id => id > 0).Distinct()];

    static IEnumerable<string> ListAccounts(Call call) =>
        from account in (call.Body["accounts"] as JsonArray ?? []).OfType<JsonObject>().Take(3)
        from member in account
        where member.Key is "fb_id" or "apple_id" or "gpgs_id" && member.Value?.ToString().Length >= ShortestAccount
        select Tokens.Hash($"{member.Key} {member.Value}");
}
