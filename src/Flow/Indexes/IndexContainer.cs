using System.Collections;

namespace Flow;

/// <summary>Finds entities by the value of their <typeparamref name="TKey"/>. The world that it was added to keeps it
/// up to date.</summary>
public abstract class IndexContainer<TKey>(Filter filter, bool handsOutLists) : World.IContainer<TKey> where TKey : IComponent
{
    private protected readonly MultiDictionary<TKey, Entity> items = new(reusesLists: !handsOutLists);

    public Filter Filter => filter;

    public bool ContainsKey(TKey key) => items.ContainsKey(key);

    public bool TryGet(TKey key, out Entity entity)
    {
        var found = items.TryGetValue(key, out SnapshotList<Entity>? entities);
        entity = found ? Choose(entities!) : Entity.Null;
        return found;
    }

    /// <summary>Reads a component of the key's entity.</summary>
    public bool TryGet<TValue>(TKey key, out TValue value) where TValue : IComponent => TryGet(key, out _, out value);

    public bool TryGet<TValue>(TKey key, out Entity entity, out TValue value) where TValue : IComponent
    {
        value = default!;
        return TryGet(key, out entity) && entity.Match(out value);
    }

    void World.IContainer<TKey>.Add(TKey key, Entity value) => items.Add(key, value);
    void World.IContainer<TKey>.Remove(TKey key, Entity value) => items.Remove(key, value);
    void World.IContainer.Clear() => items.Clear();

    private protected abstract Entity Choose(SnapshotList<Entity> entities);
}

/// <summary>For keys that are expected to belong to one entity. If several carry one, the latest is found, and after it
/// the one before.</summary>
public sealed class DictionaryContainer<T>(Filter filter = default) : IndexContainer<T>(filter, handsOutLists: false), IEnumerable<(T Key, Entity Entity)>
    where T : IComponent
{
    /// <summary>The pairs that are there when the walk begins.</summary>
    public IEnumerator<(T Key, Entity Entity)> GetEnumerator()
    {
        var pairs = new List<(T, Entity)>();
        foreach (var (key, entities) in items)
            pairs.Add((key, Choose(entities)));
        return pairs.GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private protected override Entity Choose(SnapshotList<Entity> entities) => entities[^1];
}

/// <summary>For keys that many entities share. They stand in the order in which they came; setting an entity's key
/// again moves it to the end.</summary>
public abstract class MultiIndexContainer<TKey>(Filter filter) : IndexContainer<TKey>(filter, handsOutLists: true) where TKey : IComponent
{
    public Entities this[TKey key] => items.TryGetValue(key, out SnapshotList<Entity>? entities) ? new Entities(entities) : default;

    public bool TryGet(TKey key, out Entities entities)
    {
        entities = this[key];
        return entities.Count > 0;
    }

    private protected override Entity Choose(SnapshotList<Entity> entities) => entities[0];
}

/// <summary>An index of shared keys that can be walked as a whole.</summary>
public sealed class MultiDictionaryContainer<TKey>(Filter filter = default) : MultiIndexContainer<TKey>(filter), IEnumerable<(TKey Key, Entities Entities)>
    where TKey : IComponent
{
    /// <summary>The keys that are there when the walk begins.</summary>
    public IEnumerator<(TKey Key, Entities Entities)> GetEnumerator()
    {
        var pairs = new List<(TKey, Entities)>();
        foreach (var (key, entities) in items)
            pairs.Add((key, new Entities(entities)));
        return pairs.GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
