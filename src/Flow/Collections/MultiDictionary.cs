using System.Diagnostics.CodeAnalysis;

namespace Flow;

/// <summary>Keys with one or more values each, in the order in which the values came.</summary>
public sealed class MultiDictionary<TKey, TValue> where TKey : notnull
{
    readonly Dictionary<TKey, SnapshotList<TValue>> items = [];

    public void Add(TKey key, TValue value)
    {
        if (!items.TryGetValue(key, out var values))
            items.Add(key, values = new SnapshotList<TValue>());
        values.Add(value);
    }

    /// <summary>Removes the first value that is equal.</summary>
    public bool Remove(TKey key, TValue value)
    {
        if (!items.TryGetValue(key, out var values) || values.IndexOf(value) is var index && index < 0)
            return false;
        values.RemoveAt(index);
        if (values.Count == 0)
            items.Remove(key);
        return true;
    }

    public bool ContainsKey(TKey key) => items.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out SnapshotList<TValue> values) => items.TryGetValue(key, out values);

    public void Clear() => items.Clear();

    public Dictionary<TKey, SnapshotList<TValue>>.Enumerator GetEnumerator() => items.GetEnumerator();
}
