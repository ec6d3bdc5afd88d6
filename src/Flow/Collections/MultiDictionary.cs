using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Flow;

/// <summary>Keys with one or more values each, in the order in which the values came.</summary>
/// <param name="reusesLists">The list of a key that has gone serves the next key. Only for owners who let nobody keep a list.</param>
public sealed class MultiDictionary<TKey, TValue>(bool reusesLists = false) : IEnumerable<(TKey Key, IReadOnlyList<TValue> Values)>
    where TKey : notnull
{
    readonly Dictionary<TKey, SnapshotList<TValue>> items = [];
    readonly Stack<SnapshotList<TValue>> listPool = [];

    public void Add(TKey key, TValue value)
    {
        if (!items.TryGetValue(key, out var values))
            items.Add(key, values = listPool.TryPop(out var spare) ? spare : new SnapshotList<TValue>());
        values.Add(value);
    }

    /// <summary>Removes the first value that is equal.</summary>
    public bool Remove(TKey key, TValue value)
    {
        if (!items.TryGetValue(key, out var values) || values.IndexOf(value) is var index && index < 0)
            return false;
        values.RemoveAt(index);
        if (values.Count == 0)
        {
            items.Remove(key);
            if (reusesLists)
                listPool.Push(values);
        }
        return true;
    }

    public bool ContainsKey(TKey key) => items.ContainsKey(key);

    public bool Contains(TKey key, TValue value) => items.TryGetValue(key, out var values) && values.IndexOf(value) >= 0;

    /// <summary>Gives the key's first value.</summary>
    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        var found = items.TryGetValue(key, out var values);
        value = found ? values![0] : default;
        return found;
    }

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out SnapshotList<TValue> values) => items.TryGetValue(key, out values);

    public void Clear() => items.Clear();

    public Dictionary<TKey, SnapshotList<TValue>>.Enumerator GetEnumerator() => items.GetEnumerator();

    IEnumerator<(TKey Key, IReadOnlyList<TValue> Values)> IEnumerable<(TKey Key, IReadOnlyList<TValue> Values)>.GetEnumerator()
    {
        foreach (var (key, values) in items)
            yield return (key, values);
    }

    IEnumerator IEnumerable.GetEnumerator() => this.AsEnumerable().GetEnumerator();
}
