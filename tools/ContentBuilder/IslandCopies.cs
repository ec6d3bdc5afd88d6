using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>
/// A contest needs an island of its own for each league. A copy has the map, the view, the quests, the favours and the
/// chests of its original, under its own name and with Guids of its own; its record and its settings are written by hand.
/// </summary>
sealed class IslandCopies(string source)
{
    const string Quests = "balance/quests.json", Chests = "balance/sideandeventquests.json";

    static readonly string[] _mapEndings = [".txt", ".objects", "_camera_settings.json"];
    static readonly string[] _guidParts = ["a", "b", "c", "d"];

    readonly Dictionary<string, string> _files = [];

    /// <summary>The texts of the files that the copies add or change, by their paths in the content.</summary>
    public Dictionary<string, string> Make()
    {
        if (File.Exists(Path.Combine(source, "rota/copies.json")))
            foreach (var copy in JsonSerializer.Deserialize<Copy[]>(Read("rota/copies.json"), JsonSerializerOptions.Web)!)
                Make(copy);
        return _files;
    }

    void Make(Copy copy)
    {
        foreach (var ending in _mapEndings)
            _files[$"islands/{copy.Name}{ending}"] = Regex.Replace(Read($"islands/{copy.Of}{ending}"), @"(?m)^\w+(?= \d)", kind => copy.Instead.GetValueOrDefault(kind.Value, kind.Value));
        _files[$"templates/Modules/{copy.Name}.xml"] = Read($"templates/Modules/{copy.Of}.xml");

        var favours = JsonNode.Parse(Read($"balance/{copy.Of}_side_quests.json"))!["quests"]!.AsArray();
        _files[$"balance/{copy.Name}_side_quests.json"] = $$"""{"quests":[{{Rewrite(favours, copy)}}]}""";
        Append(Quests, Rewrite(JsonNode.Parse(Read(Quests))!.AsArray().Where(quest => (string?)quest!["_worldName"] == copy.Of), copy));
        Append(Chests, Rewrite(JsonNode.Parse(Read(Chests))![0]!.AsArray().Where(record => (string?)record!["Name"] == copy.Of), copy));
    }

    string Read(string path) => _files.GetValueOrDefault(path) ?? File.ReadAllText(Path.Combine(source, path));

    /// <summary>To the file's list, behind all that was written by hand, so that the content check still names the right lines.</summary>
    void Append(string path, string records) => _files[path] = Read(path).Insert(Read(path).LastIndexOf(']'), "," + records);

    string Rewrite(IEnumerable<JsonNode?> records, Copy copy)
    {
        var text = string.Join(",\n", records.Select(static record => record!.ToJsonString()));
        foreach (var record in records)
            foreach (var owner in (record!["goals"]?.AsArray() ?? []).Append(record))
                if (owner!["guid"] is { } guid)
                    text = Replace(text, GuidOf(guid), new Guid(SHA256.HashData(Encoding.UTF8.GetBytes($"{copy.Name}/{GuidOf(guid)}")).AsSpan(0, 16)));
        foreach (var (original, other) in copy.Instead)
            text = Replace(text, GuidOf(original), GuidOf(other)).Replace($"\"Name\":\"{original}\"", $"\"Name\":\"{other}\"");
        return text.Replace($"Name\":\"{copy.Of}\"", $"Name\":\"{copy.Name}\"");
    }

    /// <summary>In both forms that a Guid is written in.</summary>
    static string Replace(string text, Guid original, Guid other) => text.Replace($"{original}", $"{other}").Replace(InParts(original), InParts(other));

    static string InParts(Guid guid) => string.Join(',', _guidParts.Select((part, i) => $"\"{part}\":{BitConverter.ToUInt32(guid.ToByteArray(), i * 4)}"));

    static Guid GuidOf(JsonNode json) => json is JsonObject ? new Guid([.. _guidParts.SelectMany(part => BitConverter.GetBytes((uint)json[part]!))]) : (Guid)json;

    Guid GuidOf(string id) =>
        Directory.GetFiles(Path.Combine(source, "settings"), id + ".json", SearchOption.AllDirectories) is [var file]
            ? GuidOf(JsonNode.Parse(File.ReadAllText(file))!["guid"]!)
            : throw new FormatException($"There are no settings called \"{id}\".");

    /// <param name="Instead">What the copy has in the place of a resource or an obstacle, by their ids.</param>
    sealed record Copy(string Name, string Of, Dictionary<string, string> Instead);
}
