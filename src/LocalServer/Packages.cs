/*
 * Registers the handlers through which a client compares and exchanges versioned packages. Index
 * lists a name and version for each, both those that Compose builds on request and the player's
 * rows in the saves table. Download returns the content of one and Upload replaces a save; both
 * also put its description into the envelope's pack, so the client knows which version it now
 * holds. Gifts have a table of their own, travel inside the composed u_support package and stay
 * until the client accepts them.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace LocalServer;

/// <summary>What a client keeps in step: the player's saves and gifts, the main parameters and the design data.</summary>
public sealed partial class Packages
{
    const int LongestSave = 4 << 20;
    const int MostSaves = 64;

    /// <summary>Bytes of all saves of a player. The longest games have two million.</summary>
    const int MostOfAPlayer = 16 << 20;

    readonly GameServer _server;
    readonly Database _database;

    public Packages(GameServer server, string content)
    {
        (_server, _database, Build) = (server, server.Database, ReadBuild(content));
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS saves (player INTEGER REFERENCES players, name TEXT, version TEXT NOT NULL, data TEXT NOT NULL, PRIMARY KEY (player, name));
            CREATE TABLE IF NOT EXISTS gifts (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL REFERENCES players, gift TEXT NOT NULL)
            """);
        server.Routes.Add("index", "", Index);
        server.Routes.Add("download", Routes.Any, Download);
        server.Routes.Add("upload", Routes.Any, Upload, LongestSave);
        server.Routes.Add("accept", "u_support/ObjectBundle", AcceptGift);
    }

    /// <summary>The build that the server came with. Whoever plays an older one hears that there is a newer one.</summary>
    public string Build { get; set; }

    /// <summary>
    /// The whole name must fit: u_save/Save passes, while u_save alone and u_info/User don't. An
    /// upload therefore can't take the name of a composed package, which Download would find first.
    /// </summary>
    [GeneratedRegex(@"\Au_(save|island\w{0,20})/[\w-]{1,64}\z")]
    private static partial Regex SaveName { get; }

    /// <summary>A save as it was uploaded, with the build that wrote it; null when there is none.</summary>
    public JsonNode? FindSave(long player, string name) =>
        _database.First($"SELECT data FROM saves WHERE player = {player} AND name = {name}") is { } save ? JsonNode.Parse(save.Text("data")) : null;

    /// <summary>The player gets it with the next sync. False when nobody has that support id.</summary>
    public bool SendGift(string supportId, JsonObject gift) =>
        _server.Transact(() => _database.Run($"INSERT INTO gifts (player, gift) SELECT id, {gift.ToJsonString()} FROM players WHERE support_id = {supportId}") > 0);

    /// <summary>
    /// Only the first two parts count: u_info/User gives u_info and User, while c_object has no
    /// second part and gets an empty collect_name.
    /// </summary>
    static object Describe(string name, string version) =>
        new { name_admin = name.Split('/')[0], drev = version, collect_name = name.Split('/').ElementAtOrDefault(1) ?? "" };

    /// <summary>The packages that are put together when asked for. Their version follows from their content.</summary>
    Dictionary<string, object> Compose(Call call) => new()
    {
        ["c_object"] = new { ConfigFile = new[] { new { name = DesignData.FileName, download_url = $"{call.Origin}/{DesignData.FileName}", sha256 = _server.Design.Hash } } },
        ["c_mainparam"] = new { MainParam = new[] { Parameter("upload_period", "30"), Parameter("required_version_android", Build) } },
        ["u_info/User"] = new { public_id = _server.Players.Find(call.Player).Text("public_id") },
        ["u_support"] = new { ObjectBundle = _database.All($"SELECT json_set(gift, '$.id', id) AS gift FROM gifts WHERE player = {call.Player}").ConvertAll(row => JsonNode.Parse(row.Text("gift"))) },
    };

    static object Parameter(string name, string value) => new { @namespace = "app_param", var_name = name, var_val = value };

    /// <summary>
    /// Reads settings/Settings/build.json under the content folder. A number that is missing counts
    /// as 0, so majorVersion 2 alone gives 2.0.0, but a missing file makes the constructor throw.
    /// </summary>
    static string ReadBuild(string content)
    {
        var build = JsonNode.Parse(File.ReadAllBytes(Path.Combine(content, "settings", "Settings", "build.json")))!;
        return $"{build["majorVersion"] ?? 0}.{build["minorVersion"] ?? 0}.{build["fixVersion"] ?? 0}";
    }

    /// <summary>
    /// Derived from the JSON alone, so nothing need be stored to notice a change. Whatever Compose
    /// puts in counts, even the origin within a download address.
    /// </summary>
    static string VersionOf(object content) => Tokens.Hash(GameServer.ToJson(content))[..16];

    object Index(Call call) =>
        Compose(call).Select(package => Describe(package.Key, VersionOf(package.Value)))
            .Concat(_database.All($"SELECT name, version FROM saves WHERE player = {call.Player}").Select(save => Describe(save.Text("name"), save.Text("version"))))
            .ToList();

    object? Download(Call call)
    {
        // Composes all packages even for one name. The object that is hashed is the one returned,
        // so version and content belong together.
        if (Compose(call).TryGetValue(call.Collection, out var content))
        {
            call.Envelope["pack"] = Describe(call.Collection, VersionOf(content));
            return content;
        }
        // Any other name must be a save of this very player, or the request is refused as not
        // found.
        var save = _database.First($"SELECT version, data FROM saves WHERE player = {call.Player} AND name = {call.Collection}") ?? throw Refusal.NotFound();
        call.Envelope["pack"] = Describe(call.Collection, save.Text("version"));
        var data = JsonNode.Parse(save.Text("data"))!;

        // By these the player tells the server's copy from his own.
        if (call.Collection.StartsWith("u_save/", StringComparison.Ordinal) && _server.Players.Find(call.Player).Text("statistics") is { Length: > 0 } statistics)
            data["stat_metrics"] = JsonNode.Parse(statistics);
        return data;
    }

    object? Upload(Call call)
    {
        if (!SaveName.IsMatch(call.Collection) || call.Data["save_data"] is not JsonArray { Count: 1 } packed)
            throw Refusal.BadRequest("save");
        // Leaves out the save that is about to be replaced. With 63 others a player can still
        // upload a new one or replace the 64th; with 64 others he is refused.
        var others = _database.First($"SELECT count(*) AS count, sum(octet_length(data)) AS size FROM saves WHERE player = {call.Player} AND name <> {call.Collection}")!;
        if (others.Number("count") >= MostSaves || others.Number("size") + (packed[0]?.ToString().Length ?? 0) > MostOfAPlayer)
            throw new Refusal(413, "Too many saves");
        var (run, turn) = (call.Text("run", 64), call.Number("turn", missing: 0));
        // Only a higher turn of the same run stands in the way. With turn 12 stored, 11 is
        // refused, but 12 passes again, so a client may repeat a request whose reply was lost. A
        // save of another run replaces the stored one whatever its turn.
        if (_database.Number($"SELECT count(*) FROM saves WHERE player = {call.Player} AND name = {call.Collection} AND data ->> 'run' = {run} AND data ->> 'turn' > {turn}") > 0)
            throw new Refusal(409, "A later save is here already");
        // Random rather than derived, so each upload gives a new version, even with equal data.
        var version = Guid.NewGuid().ToString("N");
        var save = new { save_ver = call.Text("save_ver", 64), build_ver = call.Version, save_data = packed, compression = call.Number("compression"), run, turn };
        // Replacing relies on the primary key of player and name, which keeps one row for each
        // save.
        _database.Run($"INSERT OR REPLACE INTO saves VALUES ({call.Player}, {call.Collection}, {version}, {GameServer.ToJson(save)})");
        // Statistics that are missing or longer than 1000 signs are passed over, and the save is
        // kept all the same.
        if (call.Data["stat_metrics"] is JsonObject statistics && statistics.ToJsonString() is { Length: <= 1000 } text)
        {
            // A level of 0 becomes 1 and 5000 becomes 1000; what can't be read as an int counts as
            // 1. The profile in Players shows this level to others.
            var level = int.TryParse(statistics["user_level"]?.ToString(), out var told) ? Math.Clamp(told, 1, 1000) : 1;
            _database.Run($"UPDATE players SET statistics = {text}, level = {level} WHERE id = {call.Player}");
        }
        call.Envelope["pack"] = Describe(call.Collection, version);
        return null;
    }

    object? AcceptGift(Call call)
    {
        // The player is part of the condition, so another's gift id deletes nothing, and accepting
        // twice does no harm.
        _database.Run($"DELETE FROM gifts WHERE player = {call.Player} AND id = {call.Number("id")}");
        return null;
    }
}
