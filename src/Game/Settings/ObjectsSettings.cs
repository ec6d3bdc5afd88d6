namespace VazuZududuv;

/// <summary>Finds the settings of one kind of object, those that carry <typeparamref name="T"/>, by their id.</summary>
public abstract class ObjectsSettings<T> : DataAsset where T : IComponent
{
    Dictionary<string, Flow.Settings>? id_items;

    public bool TryGet(string key, out Flow.Settings value) => Items.TryGetValue(key, out value);

    public bool Contains(string key) => Items.ContainsKey(key);

    public Flow.Settings Get(string key, Flow.Settings defaultValue) => TryGet(key, out var value) ? value : defaultValue;

    Dictionary<string, Flow.Settings> Items => id_items ??= Find();

    /// <summary>Of two objects with one id the first is found.</summary>
    static Dictionary<string, Flow.Settings> Find()
    {
        var items = new Dictionary<string, Flow.Settings>(StringComparer.OrdinalIgnoreCase);
        foreach (var (_, _, id, settings) in Game.Settings.Group<T>().Enumerate<T, ID, Flow.Settings>())
            if (!items.TryAdd(id.Value, settings))
                Log.Error($"Two {typeof(T).Name} have the id \"{id}\".");
        return items;
    }
}
