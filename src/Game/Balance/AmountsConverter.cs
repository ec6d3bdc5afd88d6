/*
 * Turns JSON amounts into ResourceMeta, alone, in an ItemsSet or in named lists. The constructor
 * first learns the Guids by name; ReadJson then picks the shape by the type that is asked for, and
 * Read makes the single amounts. A Guid that is written out goes before the one found by name.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>
/// Reads the amounts of design data. They may be written out, with name, Guid and count, or as short as
/// <c>"wood": 3</c>: the Guid follows from the name.
/// </summary>
sealed class AmountsConverter : JsonConverter
{
    readonly Dictionary<string, Guid> _names = [];

    /// <param name="resources">The records of all resources.</param>
    public AmountsConverter(JArray? resources)
    {
        // Records without a name or a readable Guid are left out. Of two with the same name the
        // first counts.
        foreach (var resource in resources ?? [])
            if ((string?)Member(resource, nameof(NamedDescription.Name)) is { } name
                && Guid.TryParse((string?)Member(resource, nameof(NamedDescription.AssetGuid)), out var guid))
                _names.TryAdd(name, guid);
    }

    public override bool CanWrite => false;

    public override bool CanConvert(Type type) =>
        type == typeof(ResourceMeta) || type == typeof(ItemsSet) || type == typeof(Dictionary<string, List<ResourceMeta>>);

    public override object ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        var json = JObject.Load(reader);
        if (type == typeof(ResourceMeta))
            return Read("", json);
        // The name of a list is the default name of its amounts: {"wood": [3, 5]} gives two
        // amounts of wood.
        if (type != typeof(ItemsSet))
            return json.Properties().ToDictionary(list => list.Name, list => list.Value.Select(amount => Read(list.Name, amount)).ToList());
        // A set that is already there is added to, and an entry of the same name is replaced.
        var items = existing as ItemsSet ?? [];
        foreach (var (name, amount) in json)
            items[name] = Read(name, amount!);
        return items;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

    ResourceMeta Read(string name, JToken json)
    {
        var count = json;
        var guid = Guid.Empty;
        if (json is JObject written)
        {
            name = (string?)Member(written, nameof(ResourceMeta.Name)) ?? name;
            Guid.TryParse((string?)Member(written, nameof(ResourceMeta.Guid)), out guid);
            // A count that is missing or null is taken as 0, without an error.
            count = Member(written, nameof(ResourceMeta.Count)) is { Type: not JTokenType.Null } given ? given : 0;
        }
        if (guid == Guid.Empty)
            guid = _names.GetValueOrDefault(name);
        if (count.Type == JTokenType.Float)
            return new ResourceMeta(name, guid, (float)count);
        if (count.Type == JTokenType.Integer)
            return new ResourceMeta(name, guid, (int)count);
        // A count of another kind, such as the text "3", is logged and becomes 0.
        Log.Error(IntStorageConverter.WrongFormat);
        return new ResourceMeta(name, guid, 0);
    }

    /// <summary>Keys match in any letter case, as in all design data.</summary>
    static JToken? Member(JToken json, string key) => (json as JObject)?.GetValue(key, StringComparison.OrdinalIgnoreCase);
}
