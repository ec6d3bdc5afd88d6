namespace Flow;

/// <summary>The first of the entities that carry <typeparamref name="T"/>; when it loses it, the next.</summary>
public sealed class SingletonContainer<T>(Filter filter = default) : World.IContainer<T> where T : IComponent
{
    readonly SnapshotList<Entity> entities = new();

    public Filter Filter => filter;

    /// <summary>The null entity when there is none.</summary>
    public Entity Entity => entities.Count > 0 ? entities[0] : Entity.Null;

    void World.IContainer<T>.Add(T key, Entity value) => entities.Add(value);
    void World.IContainer.Clear() => entities.Clear();

    void World.IContainer<T>.Remove(T key, Entity value)
    {
        var index = entities.IndexOf(value);
        if (index >= 0)
            entities.RemoveAt(index);
    }
}
