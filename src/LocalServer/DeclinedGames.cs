using System.Text.Json.Nodes;

namespace LocalServer;

/// <summary>
/// After a choice of player no account leads to the one who wasn't chosen, and his computer may be gone. So the device that
/// has chosen may fetch his saves for some weeks, and puts them aside.
/// </summary>
public sealed class DeclinedGames
{
    const string Collection = "u_declined";

    /// <summary>Seconds.</summary>
    const int KeepTime = 30 * 86400;

    readonly Database _database;

    public DeclinedGames(GameServer server)
    {
        _database = server.Database;
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS declined_games (player INTEGER PRIMARY KEY REFERENCES players, device TEXT NOT NULL, time INTEGER NOT NULL);
            CREATE INDEX IF NOT EXISTS declined_games_by_device ON declined_games (device)
            """);
        server.Routes.Add("download", Collection, Download);
        server.Routes.Add("accept", Collection, Accept);
    }

    internal void Keep(Call call, long player)
    {
        _database.Run($"DELETE FROM declined_games WHERE time < {call.Now - KeepTime}");
        _database.Run($"INSERT OR REPLACE INTO declined_games VALUES ({player}, {call.Device}, {call.Now})");
    }

    /// <summary>One save at a time; nothing after the last.</summary>
    object? Download(Call call) =>
        _database.First($"""
            SELECT name, data FROM declined_games JOIN saves USING (player) WHERE device = {call.Device} ORDER BY player, name LIMIT 1 OFFSET {call.Number("skip")}
            """) is { } save
            ? new { name = save.Text("name"), save_data = JsonNode.Parse(save.Text("data"))!["save_data"] }
            : null;

    object? Accept(Call call)
    {
        _database.Run($"DELETE FROM declined_games WHERE device = {call.Device}");
        return null;
    }
}
