using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>A kind of record that saves know by its name. Of two with one name or one Guid, only the first counts.</summary>
public interface IUniqueDescription;

/// <summary>
/// The records of one category of the design data, by name in any letter case. A record without a name, or with one that
/// is taken, stands under the text of its Guid.
/// </summary>
public class CategoryBalance<T> : IEnumerable<KeyValuePair<string, T>> where T : NamedDescription, new()
{
    Dictionary<string, T> _settings = new(StringComparer.OrdinalIgnoreCase);

    public IReadOnlyDictionary<string, T> Settings => _settings;

    public T? GetDescription(string? id) => id == null ? null : _settings.GetValueOrDefault(id);

    public Dictionary<string, T>.Enumerator GetEnumerator() => _settings.GetEnumerator();

    IEnumerator<KeyValuePair<string, T>> IEnumerable<KeyValuePair<string, T>>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Takes the record unless it belongs to the other half of the players.</summary>
    public void Add(T description, Dictionary<Guid, NamedDescription>? globalContainer, AbGroupType group)
    {
        if (description.GroupType != AbGroupType.A && description.GroupType != group)
            return;
        if (description is IUniqueDescription && _settings.Values.Any(known => IsSame(known, description)))
        {
            Log.Error($"The {typeof(T).Name} \"{description.Name}\" stands twice in the design data; the second is left out.");
            return;
        }
        globalContainer?[description.AssetGuid] = description;
        var isTaken = description.Name == null
            || _settings.TryGetValue(description.Name, out var known) && known.AssetGuid != description.AssetGuid;
        _settings[isTaken ? description.AssetGuid.ToString() : description.Name!] = description;
    }

    /// <summary>A record for half of the players is no double of the one for everybody.</summary>
    static bool IsSame(T one, T other) =>
        one.GroupType == other.GroupType && (one.AssetGuid != Guid.Empty && one.AssetGuid == other.AssetGuid || string.Equals(one.Name, other.Name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Replaces all records. One that can't be read is reported and left out; without a list all stay.</summary>
    public void Initialize(JArray? items, JsonSerializer serializer, Dictionary<Guid, NamedDescription>? globalContainer, AbGroupType group)
    {
        if (items == null)
            return;
        _settings.Clear();
        foreach (var item in items)
            try
            {
                Add(item.ToObject<T>(serializer) ?? new T(), globalContainer, group);
            }
            catch (Exception exception) when (exception is JsonException or FormatException or OverflowException or ArgumentException)
            {
                Log.Error($"A {typeof(T).Name} can't be read: {exception.Message}");
            }
    }
}
