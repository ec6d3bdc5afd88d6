using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>Amounts by resource name: a cost, a reward, a capacity. In design data "wood": 3 says it all.</summary>
public class ItemsSet : Dictionary<string, ResourceMeta>
{
    public ItemsSet() { }

    /// <param name="completeCopy">Copies the amounts too, so that changes to them stay apart.</param>
    public ItemsSet(ItemsSet copy, bool completeCopy = false)
    {
        foreach (var (name, meta) in copy)
            Add(name, completeCopy ? new ResourceMeta(meta) : meta);
    }
}

/// <summary>Reads amounts written as numbers beside those written out, single ones and lists by level.</summary>
public sealed class ItemsSetConverter : JsonConverter
{
    public override bool CanWrite => false;

    public override bool CanConvert(Type type) => type == typeof(ItemsSet) || type == typeof(Dictionary<string, List<ResourceMeta>>);

    public override object ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        var json = JObject.Load(reader);
        if (type != typeof(ItemsSet))
            return json.Properties().ToDictionary(
                member => member.Name, member => member.Value.Select(amount => Read(member.Name, amount, serializer)).ToList());
        var items = existing as ItemsSet ?? [];
        foreach (var (name, amount) in json)
            items[name] = Read(name, amount!, serializer);
        return items;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

    static ResourceMeta Read(string name, JToken amount, JsonSerializer serializer) => amount.Type switch
    {
        JTokenType.Integer => new ResourceMeta(name, default, (int)amount),
        JTokenType.Float => new ResourceMeta(name, default, (float)amount),
        JTokenType.Object => amount.ToObject<ResourceMeta>(serializer)!,
        _ => throw new JsonSerializationException($"\"{name}\" is no amount."),
    };
}

/// <summary>Plain counts by name.</summary>
public class ObjectsSet : Dictionary<string, int>
{
    public ObjectsSet() { }

    public ObjectsSet(ObjectsSet copy) : base(copy) { }

    public ObjectsSet(ItemsSet items)
    {
        foreach (var (name, meta) in items)
            Add(name, meta.Count);
    }
}
