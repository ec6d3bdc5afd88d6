/*
 * Turns a JSON file into a data asset by setting the marked field that each member names. Read
 * gets the parsed tree from ReadJson, creates the object and passes both to Fill; TryRead converts
 * each value by the field's type and comes back to Fill, through ReadPart and FillGroup, for
 * nested objects. Problems are reported while reading goes on, so a result may be only partly
 * filled. ContentMemory may share the parsed tree, so it must only be read here.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Reads data assets: <c>{ "type": "SoundSettings", "button": "gui/click", ... }</c>. Members fill the marked fields of
/// that name; what can't be read is reported and keeps its default. Where a field takes an interface or an abstract class,
/// the value names its type, alone or with fields: <c>"NotMovable"</c>, <c>{ "ShopTab": "Decor" }</c>, <c>{ "Road": { "level": 2 } }</c>.
/// </summary>
public static class DataReader
{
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
            // ContentMemory keeps results by delegate and path, so this must stay a static method:
            // a lambda that captures something would be a new key each time and miss what was
            // kept.
            return ContentMemory.OfFile(path, Load);
        }
        catch (JsonReaderException exception)
        {
            ContentProblem.ReportDamage(path, exception.LineNumber, exception.Message);
        }
        catch (IOException exception)
        {
            ContentProblem.ReportDamage(path, 0, exception.Message);
        }
        return null;
    }

    static JObject Load(string path)
    {
        // By default Newtonsoft turns strings that look like dates into DateTime values, and
        // TryRead would then see reformatted text instead of what the file says.
        using var reader = new JsonTextReader(File.OpenText(path)) { DateParseHandling = DateParseHandling.None };
        return JObject.Load(reader);
    }

    public static void Fill(object target, JObject json, string file)
    {
        foreach (var member in json.Properties())
        {
            if (member.Name == "type")
                continue;
            // The name is looked up before the value, so an unknown member is reported even when
            // it is null, while a known one keeps its default.
            if (FieldSlot.Find(target.GetType(), member.Name) is not { } slot)
                Report(member, file, $"{target.GetType().Name} has no field \"{member.Name}\".");
            else if (member.Value.Type == JTokenType.Null)
                continue;
            else
                FillField(slot, target, member.Name, member.Value, file);
        }
    }

    static void FillField(FieldSlot slot, object target, string name, JToken json, string file)
    {
        if (!TryRead(slot.Type, json, file, out var value))
        {
            Report(json, file, $"\"{name}\" can't be read as {slot.Type.Name}.");
            return;
        }
        // Goes by the JSON, not by the value that was read, so a list's strings are told of even
        // where TryRead dropped them.
        foreach (var key in json is JArray array ? array : (IEnumerable<JToken>)[json])
            if (key.Type == JTokenType.String)
                KeyUse.Report(slot, (string)key!, file, ((IJsonLineInfo)key).LineNumber);
        slot.Set(target, value);
    }

    /// <summary>An object of fields, or the first field's value alone.</summary>
    static void FillGroup(object group, string name, JToken json, string file)
    {
        if (json is JObject fields)
            Fill(group, fields, file);
        else if (FieldSlot.Of(group.GetType()) is [var first, ..])
            FillField(first, group, name, json, file);
        else
            Report(json, file, $"{name} takes no value.");
    }

    static object? ReadPart(Type kind, JToken json, string file)
    {
        // "NotMovable" gives a name without content; { "Road": { "level": 2 } } gives "Road" and
        // the inner object. Other shapes, such as an object with two members, end in null, which
        // FillField reports.
        var (name, content) = json switch
        {
            JValue { Value: string text } => (text, null),
            JObject { Count: 1, First: JProperty member } => (member.Name, member.Value),
            _ => ("", (JToken?)null),
        };
        if (ContentTypes.FindPart(name, kind) is not { } type)
            return null;
        var part = Activator.CreateInstance(type)!;
        if (content != null)
            FillGroup(part, name, content, file);
        return part;
    }

    static bool TryRead(Type type, JToken json, string file, out object? value)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        value = null;
        // An abstract class is built as a part only from an object. A bare string goes on to the
        // scalar branch, where it can be the key of a data asset.
        if (type.IsInterface && !type.IsGenericType || type.IsAbstract && json is JObject)
        {
            value = ReadPart(type, json, file);
        }
        else if (json is JArray array && (type.IsArray || typeof(IList).IsAssignableFrom(type)))
        {
            var itemType = type.IsArray ? type.GetElementType()! : type.GetGenericArguments()[0];
            var items = new ArrayList();
            // A bad element is reported and left out, and the list still counts as read: [1, "x",
            // 3] gives the ints 1 and 3.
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
        else if (typeof(IFieldGroup).IsAssignableFrom(type))
        {
            value = Activator.CreateInstance(type)!;
            FillGroup(value, type.Name, json, file);
        }
        else if (json is JValue { Value: { } scalar })
        {
            // Numbers pass through invariant text, so 1.5 reads the same under every culture and a
            // lone 2 fills a whole vector. The returned flag isn't needed, as the last line checks
            // the value.
            FieldText.TryParse(type, Convert.ToString(scalar, CultureInfo.InvariantCulture)!, out value);
            if (value == null && typeof(DataAsset).IsAssignableFrom(type))
                value = Assets.Load<DataAsset>(scalar + ".asset");
        }
        // Null is an instance of no type, so this catches failed parsing as well as a loaded asset
        // of the wrong kind.
        return type.IsInstanceOfType(value);
    }

    static void Report(JToken at, string file, string text) => ContentProblem.Report(file, ((IJsonLineInfo)at).LineNumber, text);
}
