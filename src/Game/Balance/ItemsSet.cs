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

/// <summary>Reads amounts written as numbers beside those written out.</summary>
public sealed class ItemsSetConverter : JsonConverter
{
    public override bool CanWrite => false;

    public override bool CanConvert(Type type) => type == typeof(ItemsSet);

    public override object ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        var items = existing as ItemsSet ?? [];
        foreach (var (name, value) in JObject.Load(reader))
            items[name] = value switch
            {
                { Type: JTokenType.Integer } => new ResourceMeta(name, default, (int)value),
                { Type: JTokenType.Float } => new ResourceMeta(name, default, (float)value),
                { Type: JTokenType.Object } => value.ToObject<ResourceMeta>(serializer)!,
                _ => throw new JsonSerializationException($"\"{name}\" is no amount."),
            };
        return items;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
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
