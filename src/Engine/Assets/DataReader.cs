using System.Collections;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Reads data assets: <c>{ "type": "SoundSettings", "button": "gui/click", ... }</c>. Members fill the marked fields of
/// that name; what can't be read is reported and keeps its default.
/// </summary>
public static class DataReader
{
    static readonly Dictionary<Type, Func<JToken, object?>> _readers = [];

    /// <summary>Teaches data assets a type of the game's own. The reader gives null for what it can't read.</summary>
    public static void AddReader<T>(Func<JToken, object?> reader) => _readers[typeof(T)] = reader;

    internal static object? Read(string key, string path)
    {
        if (ReadJson(path) is not { } json)
            return null;
        var name = (string?)json["type"] ?? "";
        if (ContentTypes.FindData(name) is not { } type)
        {
            ContentProblem.Report(path, 1, $"There is no kind of data \"{name}\".");
            return null;
        }
        var asset = (DataAsset)Activator.CreateInstance(type)!;
        asset.Key = key;
        Fill(asset, json, path);
        return asset;
    }

    /// <summary>The file's object; null and a report when it can't be understood.</summary>
    public static JObject? ReadJson(string path)
    {
        try
        {
            using var reader = new JsonTextReader(File.OpenText(path)) { DateParseHandling = DateParseHandling.None };
            return JObject.Load(reader);
        }
        catch (JsonReaderException exception)
        {
            ContentProblem.Report(path, exception.LineNumber, exception.Message);
        }
        catch (IOException exception)
        {
            ContentProblem.Report(path, 0, exception.Message);
        }
        return null;
    }

    public static void Fill(object target, JObject json, string file)
    {
        foreach (var member in json.Properties())
        {
            if (member.Name == "type")
                continue;
            if (FieldSlot.Find(target.GetType(), member.Name) is not { } slot)
                Report(member, file, $"{target.GetType().Name} has no field \"{member.Name}\".");
            else if (member.Value.Type == JTokenType.Null)
                continue;
            else if (TryRead(slot.Type, member.Value, file, out var value))
                Store(slot, target, member, file, value);
            else
                Report(member, file, $"\"{member.Name}\" can't be read as {slot.Type.Name}.");
        }
    }

    static void Store(FieldSlot slot, object target, JProperty member, string file, object? value)
    {
        foreach (var key in member.Value is JArray array ? array : (IEnumerable<JToken>)[member.Value])
            if (key.Type == JTokenType.String)
                KeyUse.Report(slot, (string)key!, file, ((IJsonLineInfo)key).LineNumber);
        slot.Set(target, value);
    }

    static bool TryRead(Type type, JToken json, string file, out object? value)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        value = null;
        if (_readers.TryGetValue(type, out var reader))
        {
            value = reader(json);
        }
        else if (json is JArray array && (type.IsArray || typeof(IList).IsAssignableFrom(type)))
        {
            var itemType = type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0];
            var items = new ArrayList();
            foreach (var element in array)
                if (TryRead(itemType, element, file, out var item))
                    items.Add(item);
                else
                    Report(element, file, $"\"{element}\" can't be read as {itemType.Name}.");
            if (type.IsArray)
            {
                value = items.ToArray(itemType);
            }
            else
            {
                var list = (IList)Activator.CreateInstance(type)!;
                foreach (var item in items)
                    list.Add(item);
                value = list;
            }
        }
        else if (json is JObject inner && typeof(IFieldGroup).IsAssignableFrom(type))
        {
            value = Activator.CreateInstance(type)!;
            Fill(value, inner, file);
        }
        else if (json is JValue { Value: { } scalar })
        {
            FieldText.TryParse(type, Convert.ToString(scalar, CultureInfo.InvariantCulture)!, out value);
            if (value == null && typeof(DataAsset).IsAssignableFrom(type))
                value = Assets.Load<DataAsset>(scalar + ".asset");
        }
        return value != null;
    }

    static void Report(JToken at, string file, string text) => ContentProblem.Report(file, ((IJsonLineInfo)at).LineNumber, text);
}
