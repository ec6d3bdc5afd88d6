using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>
/// Reads values out of JSON that may lack them. What is missing or null gives the default; what is there in another kind fails.
/// </summary>
public static class JsonUtils
{
    [Lasting] static JsonSerializerSettings _serializerSettings = new();

    [Lasting] public static JsonSerializer Serializer { get; private set; } = JsonSerializer.Create(_serializerSettings);

    public static void ApplySerializerSettings(JsonSerializerSettings settings)
    {
        _serializerSettings = settings;
        Serializer = JsonSerializer.Create(settings);
    }

    /// <summary>Also true for the text "{}", which stands for an object without members.</summary>
    public static bool IsNullOrEmpty(JToken? token) => token switch
    {
        null => true,
        JContainer container => container.Count == 0,
        _ => token.Type == JTokenType.Null || token.Type == JTokenType.String && (string?)token is "" or "{}",
    };

    /// <summary>Reads a Guid. A member that is missing or holds none gives the empty one.</summary>
    public static Guid GetValue(JToken data, string key) =>
        data is JObject && Guid.TryParse((string?)data[key], out var guid) ? guid : default;

    public static T GetValue<T>(JToken? data, string key) where T : struct =>
        data is { HasValues: true } && data[key] is { Type: not JTokenType.Null } member ? Convert<T>(member) : default;

    public static T GetValueSafe<T>(JObject? jObject, string key) where T : struct => GetValue<T>(jObject, key);

    public static T GetValueSafe<T>(JObject jObject, string key, T defaultValue) => GetObject(jObject, key, defaultValue);

    public static T GetObject<T>(JToken data, string key, T defaultValue) =>
        data[key] is { } member && !IsNullOrEmpty(member) ? Convert<T>(member) ?? defaultValue : defaultValue;

    public static T GetObject<T>(JToken data, string key) where T : new() => GetObject(data, key, new T());

    public static T GetObjectSafe<T>(JObject jObject, string key) where T : new() => GetObject<T>(jObject, key);

    public static T? ValueSafe<T>(JToken? token) => token == null ? default : Convert<T>(token);

    public static T ValueSafe<T>(JToken? token, T defaultValue) => token == null ? defaultValue : Convert<T>(token)!;

    public static List<T> DeserializeList<T>(JArray? array) => array == null ? [] : Deserialize<List<T>>(array);

    public static List<T> GetListSafe<T>(JObject? jObject, string key) => DeserializeList<T>(jObject?[key] as JArray);

    public static T Deserialize<T>(JToken? token) where T : new() => token == null ? new T() : Convert<T>(token)!;

    static T? Convert<T>(JToken token) => token.ToObject<T>(Serializer);
}
