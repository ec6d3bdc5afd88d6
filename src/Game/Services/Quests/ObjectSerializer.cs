using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace VazuZududuv;

/// <summary>Reads quest files: keys are the names of fields, and an object names its class as "$type".</summary>
public static class ObjectSerializer
{
    [Lasting]
    public static readonly JsonSerializerSettings JsonSettings = new()
    {
        TypeNameHandling = TypeNameHandling.Objects,
        TypeNameAssemblyFormatHandling = TypeNameAssemblyFormatHandling.Full,
        SerializationBinder = new QuestTypeBinder(),
        ContractResolver = new JsonContractResolver(),
        NullValueHandling = NullValueHandling.Ignore,
        DateParseHandling = DateParseHandling.None,
        Converters = { new GuidConverter() },
    };

    /// <summary>Fills the object. Unknown keys are passed over, and fields without a key keep their values.</summary>
    /// <exception cref="JsonException">The text is broken, or names a class that is no <see cref="IQuestData"/>.</exception>
    public static void Deserialize(string text, object target) => JsonConvert.PopulateObject(text, target, JsonSettings);

    /// <summary>A class has a key for each field that is public or marked, those of its base classes included.</summary>
    public sealed class JsonContractResolver : DefaultContractResolver
    {
        const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

        public static bool IsSerializedField(FieldInfo field) =>
            (field.IsPublic || field.IsDefined(typeof(FieldAttribute)) || field.IsDefined(typeof(JsonPropertyAttribute)))
            && !field.IsDefined(typeof(JsonIgnoreAttribute));

        protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization memberSerialization)
        {
            if (type == typeof(ResourceMeta))
                return base.CreateProperties(type, memberSerialization);
            var keys = new List<JsonProperty>();
            if (type.IsAssignableTo(typeof(SettingsObject)))
                keys.Add(CreateKey(typeof(SettingsObject).GetProperty(nameof(SettingsObject.Guid))!, "guid"));
            for (var owner = type; owner != null && owner != typeof(DataAsset); owner = owner.BaseType)
                keys.AddRange(owner.GetFields(OwnFields).Where(IsSerializedField).Select(field => CreateKey(field, field.Name)));
            return keys;
        }

        JsonProperty CreateKey(MemberInfo member, string name)
        {
            var key = CreateProperty(member, MemberSerialization.Fields);
            (key.PropertyName, key.Readable, key.Writable) = (name, true, true);
            return key;
        }
    }

    /// <summary>Reads either kind of Guid from its text or from its four numbers.</summary>
    sealed class GuidConverter : JsonConverter
    {
        public override bool CanWrite => false;

        public override bool CanConvert(Type type) => type == typeof(Guid) || type == typeof(SerializableGuid);

        public override object ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
        {
            var guid = JToken.Load(reader) switch
            {
                JObject parts => (Guid)new SerializableGuid(parts.Value<uint>("a"), parts.Value<uint>("b"), parts.Value<uint>("c"), parts.Value<uint>("d")),
                { Type: JTokenType.Null } => Guid.Empty,
                var text => Guid.TryParse(text.ToString(), out var parsed) ? parsed : throw new JsonSerializationException($"\"{text}\" at {reader.Path} is no Guid."),
            };
            return type == typeof(Guid) ? guid : (object)new SerializableGuid(guid);
        }

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
    }
}
