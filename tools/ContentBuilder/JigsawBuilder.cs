using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace ContentBuilder;

/// <summary>
/// Writes the laps of the jigsaw out. A save takes each id only once, so every picture gets a design record and a settings
/// object of its own in every lap. Saves hold their numbers: add laps at the end, and leave the count of pictures as it is.
/// </summary>
static class JigsawBuilder
{
    static readonly Guid _urlNamespace = new("6ba7b811-9dad-11d1-80b4-00c04fd430c8");

    /// <param name="made">Gets the texts of its files, by their paths in the content.</param>
    public static void Build(string source, Dictionary<string, string> made)
    {
        var path = Path.Combine(source, "rota", "jigsaws.json");
        if (!File.Exists(path))
            return;
        var plan = JsonSerializer.Deserialize<Plan>(File.ReadAllText(path), JsonSerializerOptions.Web)!;
        var records = new JsonArray();
        foreach (var lap in plan.Laps.SelectMany(lap => Enumerable.Repeat(lap, lap.Times)))
            foreach (var picture in plan.Pictures)
            {
                var name = $"picture_{records.Count + 1:000}";
                var guid = GuidOf($"kovane/puzzle/{name}");
                var record = lap.Terms.DeepClone();
                (record["Name"], record["AssetGuid"], record["activeInRotation"]) = (name, guid, true);
                records.Add(record);
                made[$"settings/Puzzles/{name}.json"] =
                    $$"""{ "type": "PuzzleObjectSettings", "guid": "{{guid}}", "components": [{ "ID": "{{name}}" }, { "PuzzleObject": {} }, { "GuiImageLazyLoad": "{{picture}}" }] }""";
            }
        made["balance/puzzle.json"] = new JsonObject { ["Puzzle"] = records }.ToJsonString();
    }

    /// <summary>A Guid of version 5, as all others in the content are.</summary>
    static Guid GuidOf(string name)
    {
        var hash = SHA1.HashData([.. _urlNamespace.ToByteArray(bigEndian: true), .. Encoding.UTF8.GetBytes(name)]);
        (hash[6], hash[8]) = ((byte)(hash[6] & 0x0f | 0x50), (byte)(hash[8] & 0x3f | 0x80));
        return new Guid(hash.AsSpan(0, 16), bigEndian: true);
    }

    sealed record Plan(string[] Pictures, Lap[] Laps);

    sealed record Lap(int Times, JsonNode Terms);
}
