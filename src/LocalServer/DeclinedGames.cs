using System.Text.Json.Nodes;

namespace LocalServer;

/// <summary>
/// After a choice of player no account leads to the one who wasn't chosen, and his computer may be gone. So a copy of his
/// saves waits for the device that has chosen, which puts them aside.
/// </summary>
public sealed class DeclinedGames
{
    const string Collection = "u_declined";

    readonly Database _database;

    public DeclinedGames(GameServer server)
    {
        _database = server.Database;
        _database.Run($"CREATE TABLE IF NOT EXISTS declined_saves (device TEXT, name TEXT, data TEXT NOT NULL, PRIMARY KEY (device, name))");
        server.Routes.Add("download", Collection, Download);
        server.Routes.Add("accept", Collection, Accept);
    }

    internal void Keep(string device, long player) => _database.Run($"INSERT OR REPLACE INTO declined_saves SELECT {device}, name, data FROM saves WHERE player = {player}");

    /// <summary>One save at a time; nothing after the last.</summary>
    object? Download(Call call) =>
        _database.First($"SELECT name, data FROM declined_saves WHERE device = {call.Device} ORDER BY name LIMIT 1 OFFSET {call.Number("skip")}") is { } save
            ? new { name = save.Text("name"), save_data = JsonNode.Parse(save.Text("data"))!["save_data"] }
            : null;

    object? Accept(Call call)
    {
        _database.Run($"DELETE FROM declined_saves WHERE device = {call.Device}");
        return null;
    }
}
