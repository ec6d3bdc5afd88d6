/*
 * Tells what an island holds and yields by joining the object lines of its map with the records of
 * the balance files. The records are read once, when an instance is made, and grouped by category,
 * while the map is read again for each question. A line of the map gives a name, the name finds a
 * record, and the record's guid or the resource names in it decide the answer. A name without a
 * record becomes an empty object, which matches no guid and yields nothing.
 */
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>What stands on each island and what can be got there, read from the maps and the design data without a game.</summary>
sealed class IslandStock
{
    /// <summary>
    /// Keeps only top-level properties that hold arrays, and of those only the objects in them. A
    /// category that is spread over several files ends up as one group.
    /// </summary>
    readonly ILookup<string, JObject> _records = (
        from file in Directory.EnumerateFiles(ContentFolder.PathOf("balance"), "*.json")
        where file != QuestsPass.Path && !QuestsPass.FavourFiles.Contains(file)
        from category in DataReader.ReadJson(file)?.Properties() ?? []
        from record in (category.Value as JArray)?.Children<JObject>().AsEnumerable() ?? []
        select (category.Name, record)).ToLookup(found => found.Name, found => found.record);

    public IEnumerable<JObject> Records => _records.SelectMany(category => category);

    public JObject? Record(string category, Guid guid) => _records[category].FirstOrDefault(record => Is(record, guid));

    public bool HasMap(string island) => File.Exists(MapOf(island));

    /// <summary>The records of the objects with that tag; an empty one for an object that has none.</summary>
    public IEnumerable<JObject> Tagged(string island, string tag) => Lines(island).Where(words => words.Contains("tag:" + tag)).Select(words => Named(words[0]));

    /// <summary>It stands there; or, at home, it grows, moves in or can be bought.</summary>
    public bool Has(string island, Guid kind) => Things(island).Any(record => Is(record, kind));

    /// <summary>
    /// Unlike Has, this counts only what the map places, at home too. Lines are grouped by name so
    /// that each name is looked up once: two lines for a stump and one for an oak give 2 for the
    /// stump.
    /// </summary>
    public int CountOf(string island, Guid kind) => Lines(island).CountBy(words => words[0]).Where(placed => Is(Named(placed.Key), kind)).Sum(placed => placed.Value);

    public bool Makes(string island, Guid resource) =>
        Yields(island, resource, thing => Names(thing["ProductionItems"]).Append((string?)thing["ProductionItem"]?["Name"])
            .Concat(thing["ExchangeItems"]?.Select(pair => (string?)pair["Item2"]?["Name"]) ?? []));

    public bool Gives(string island, Guid resource) => Makes(island, resource) || Yields(island, resource, thing => Names(thing["RevenueResources"]));

    /// <summary>
    /// Amounts are keyed by the resource's name, so the guid is turned into a name first. A guid
    /// without a resource record gives false.
    /// </summary>
    bool Yields(string island, Guid resource, Func<JObject, IEnumerable<string?>> yield) =>
        (string?)Record("Resources", resource)?["Name"] is { } name && Things(island).SelectMany(yield).Contains(name);

    IEnumerable<JObject> Things(string island)
    {
        var placed = Lines(island).Select(words => words[0]).Distinct().Select(Named);
        return island != Game.HomeIslandName ? placed
            : [.. placed, .. _records["Buildings"], .. _records["Decor"], .. _records["Animals"], .. _records["Generations"].Select(growth => Named((string?)growth["GeneratedObjectName"]))];
    }

    JObject Named(string? id) =>
        _records["Obstacles"].Concat(_records["Restorables"]).Concat(_records["Buildings"]).FirstOrDefault(record => (string?)record["Name"] == id) ?? [];

    /// <summary>
    /// A line counts when it has three words or more and doesn't begin with a lone "#": "stump 1 1
    /// tag:gate" stays, a heading such as "Obstacles:" drops out.
    /// </summary>
    IEnumerable<string[]> Lines(string island) =>
        HasMap(island) ? File.ReadLines(MapOf(island)).Select(line => line.Split(' ')).Where(words => words is [not "#", _, _, ..]) : [];

    static string MapOf(string island) => ContentFolder.PathOf($"islands/{island}.objects");

    /// <summary>
    /// GuidOf gives the empty guid for a record without a readable one, so without the first test
    /// an empty guid would match all of those.
    /// </summary>
    static bool Is(JObject record, Guid guid) => guid != Guid.Empty && QuestsPass.GuidOf(record["AssetGuid"]) == guid;

    static IEnumerable<string?> Names(JToken? amounts) => (amounts as JObject)?.Properties().Select(amount => amount.Name) ?? [];
}
