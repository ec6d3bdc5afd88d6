using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>Reads records whose type depends on what stands in them.</summary>
public abstract class JsonCreationConverter<T> : JsonConverter where T : class
{
    /// <summary>
    /// Leaves writing to the serializer's default handling, so WriteJson isn't reached.
    /// </summary>
    public override bool CanWrite => false;

    public override bool CanConvert(Type type) => typeof(T).IsAssignableFrom(type);

    public override object ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
    {
        // The reader only moves forward, so the record is loaded whole: Create looks into it
        // first, then a second reader fills the object.
        var json = JObject.Load(reader);
        var value = Create(type, json);
        using var members = json.CreateReader();
        // Fills the object just created; deserializing to the same type here would call this
        // converter again without end.
        serializer.Populate(members, value);
        return value;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();

    protected abstract T Create(Type type, JObject json);
}

public sealed class OffersConverter : JsonCreationConverter<OfferDescription>
{
    /// <summary>
    /// "piggybank" and 2 both give a PiggyBankDescription; a missing, null or unknown Type gives a
    /// plain OfferDescription.
    /// </summary>
    protected override OfferDescription Create(Type type, JObject json) =>
        json.GetValue("Type", StringComparison.OrdinalIgnoreCase) is JValue { Value: { } offer } && Enum.TryParse<OfferType>(offer.ToString(), ignoreCase: true, out var kind) && kind == OfferType.PiggyBank
            ? new PiggyBankDescription()
            : new OfferDescription();
}
