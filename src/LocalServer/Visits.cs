using System.IO.Compression;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace LocalServer;

/// <summary>Shows a member the home island of another member of his clan, as it was last uploaded. Nothing comes back from there.</summary>
public sealed class Visits
{
    const string Collection = "u_visit_location/OwnRequest";

    /// <summary>In bytes, unpacked. It has to fit into one pushed message.</summary>
    const int LongestWorld = 3 << 20;

    /// <summary>Five times those of a long game. Everybody waits while they are read.</summary>
    const int MostValues = 200_000;

    /// <summary>Five times what the story's end has, in bytes and in values. Of larger islands one a second is read, or a hundred strangers could take all of the time.</summary>
    const int UsualWorld = 800_000, UsualValues = 40_000;

    /// <summary>The collections whose entities are in sight even without a place.</summary>
    static readonly HashSet<string> _shownCollections = ["Buildings", "Animals", "Fog"];

    /// <summary>What the island's look needs of the entities that aren't in sight.</summary>
    static readonly HashSet<string> _shownMembers = ["GlobalSingleton", "PlayerName", "CameraPosition", "MapVersion", "Passability", "QuestDone"];

    readonly GameServer _server;
    readonly Database _database;

    /// <summary>When a larger one may be read again, in milliseconds of the computer's counter.</summary>
    long _nextLarge;

    public Visits(GameServer server)
    {
        (_server, _database) = (server, server.Database);
        _database.Run($"CREATE TABLE IF NOT EXISTS visits (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL UNIQUE REFERENCES players)");
        server.Routes.Add("download", Collection, call =>
            new { OwnRequest = _database.All($"SELECT id FROM visits WHERE player = {call.Player}").ConvertAll(visit => new { id = visit.Number("id") }) });
        server.Routes.Add("create", Collection, Visit);
        server.Routes.Add("finalize", Collection, Close);
    }

    object Visit(Call call)
    {
        var publicId = call.Text("destPublicId", 64);
        var host = _database.Number($"SELECT player FROM members JOIN players ON players.id = player WHERE clan = {_server.Members.Of(call).Clan} AND public_id = {publicId}");
        if (host == 0)
            throw new Refusal(812, "No such member");
        var location = ReadWorld(host) ?? throw new Refusal(840, "No island to show");
        var id = _database.Number($"INSERT OR REPLACE INTO visits VALUES (NULL, {call.Player}) RETURNING id");
        _server.Push.ToPlayer(call.Player, "u_visit_location/Location", "create", new { request_id = id, public_id = publicId, location });
        return new { id };
    }

    object? Close(Call call)
    {
        _database.Run($"DELETE FROM visits WHERE id = {call.Number("id")} AND player = {call.Player}");
        return null;
    }

    /// <summary>A save is whatever somebody has uploaded. Null unless it unpacks to an object of a size that can be right.</summary>
    JsonObject? ReadWorld(long player)
    {
        try
        {
            var packed = Convert.FromBase64String(_server.Packages.FindSave(player, "u_save/Save")?["save_data"]?[0]?.ToString() ?? "");
            using var zip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);

            // Of one that is too large for now no more is unpacked than shows it.
            var mayBeLarge = Environment.TickCount64 >= _nextLarge;
            var text = new byte[mayBeLarge ? LongestWorld : UsualWorld + 1];
            var length = zip.ReadAtLeast(text, text.Length, throwOnEndOfStream: false);
            if (!HasTimeFor(length, GameServer.CountValues(text.AsSpan(0, length)), mayBeLarge) || JsonNode.Parse(text.AsSpan(0, length), documentOptions: new JsonDocumentOptions { MaxDepth = 48 }) is not JsonObject world)
                return null;
            if (world["objects"] is JsonObject collections)
                foreach (var (name, entities) in collections)
                    (entities as JsonArray)?.RemoveAll(entity => !_shownCollections.Contains(name) && !KeepWhatIsShown(entity as JsonObject));

            // Written anew it may grow, or turn out to hold what is no text.
            return System.Text.Encoding.UTF8.GetByteCount(GameServer.ToJson(world)) <= LongestWorld ? world : null;
        }
        catch (Exception exception) when (exception is FormatException or InvalidDataException or JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    bool HasTimeFor(int length, int values, bool mayBeLarge)
    {
        if (length <= UsualWorld && values <= UsualValues)
            return true;
        if (values > MostValues || !mayBeLarge)
            return false;
        _nextLarge = Environment.TickCount64 + 1000;
        return true;
    }

    /// <summary>What the host owns, has bought or is offered is none of a visitor's business. False when nothing is left.</summary>
    static bool KeepWhatIsShown(JsonObject? entity)
    {
        if (entity?.ContainsKey("Position") == false)
        {
            // Somebody may have made up a hundred thousand others. To remove them one by one takes minutes.
            var shown = entity.Where(static member => _shownMembers.Contains(member.Key)).ToList();
            entity.Clear();
            shown.ForEach(entity.Add);
        }
        return entity?.Count > 0;
    }
}
