using System.Runtime.CompilerServices;

namespace Flow;

/// <summary>
/// Names one entity of one world. The handle of an entity that is gone stays dead: reads answer that nothing is there,
/// an add or remove does nothing, a set is reported in the error log.
/// </summary>
public readonly record struct Entity(int Index, int Version, int WorldIndex)
{
    public static Entity Null => default;

    public bool IsNull => Version == 0;

    /// <summary>The entities that name this one as their <see cref="Parent"/>, in the order in which they came.</summary>
    public Entities Children => Manager is { } manager ? manager.GetChildren(this) : default;

    World.EntityManager? Manager => World.EntityManager.Find(WorldIndex);

    public bool Exists() => Manager?.Exists(this) == true;
    public bool IsValid() => !IsNull && Exists();

    /// <summary>The identity by which saves and children name the entity.</summary>
    public Guid GetID() => Manager?.GetID(this) ?? Guid.Empty;

    /// <summary>Destroys the entity at the end of its world's next step, or at once.</summary>
    public void Destroy(bool imidiatly = false,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
    {
        if (Record(member, file, line) is not { } manager)
            return;
        if (imidiatly)
            manager.DestroyEntity(this);
        else
            manager.DestroyLater(this);
    }

    public void Add<T>(T component,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
        where T : IComponent => Record(member, file, line)?.AddComponent(this, component);

    /// <summary>Replaces the component, or adds it.</summary>
    public void Set<T>(T component,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
        where T : IComponent => Record(member, file, line)?.SetComponent(this, component);

    public void Remove<T>(
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
        where T : IComponent => Record(member, file, line)?.RemoveComponent<T>(this);

    /// <summary>Adds copies of those components of another entity, from any world, that this one lacks.</summary>
    public void AddMissing(Entity source,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0) =>
        Record(member, file, line)?.AddMissing(this, source);

    /// <summary>Marks the entity until the end of its world's next post step.</summary>
    public void Raise<T>() where T : struct, IEvent => Manager?.Raise<T>(this);

    public bool Has<T>() => Manager?.HasComponent<T>(this) == true;
    public bool Has(ComponentType type) => Manager?.HasComponent(this, type) == true;

    /// <summary>Reads components. When one is missing the result is false, and all of them are their defaults.</summary>
    public bool Match<T>(out T component) where T : IComponent
    {
        component = default!;
        return Manager?.TryGetComponent(this, out component) == true;
    }

    public bool Match<T1, T2>(out T1 component1, out T2 component2) where T1 : IComponent where T2 : IComponent
    {
        component2 = default!;
        if (Match(out component1) && Match(out component2))
            return true;
        component1 = default!;
        return false;
    }

    public bool Match<T1, T2, T3>(out T1 component1, out T2 component2, out T3 component3)
        where T1 : IComponent where T2 : IComponent where T3 : IComponent
    {
        component3 = default!;
        if (Match(out component1, out component2) && Match(out component3))
            return true;
        (component1, component2) = (default!, default!);
        return false;
    }

    public bool Match<T1, T2, T3, T4>(out T1 component1, out T2 component2, out T3 component3, out T4 component4)
        where T1 : IComponent where T2 : IComponent where T3 : IComponent where T4 : IComponent
    {
        component4 = default!;
        if (Match(out component1, out component2, out component3) && Match(out component4))
            return true;
        (component1, component2, component3) = (default!, default!, default!);
        return false;
    }

    public override int GetHashCode() => Index + (WorldIndex << 16) + (Version << 24);
    public override string ToString() => $"entity {Index}:{Version} of world {WorldIndex}";

    /// <summary>Notes who is about to change the entity's world, and gives the world's entities.</summary>
    internal World.EntityManager? Record(string? member, string? file, int line)
    {
        var manager = Manager;
        if (manager != null)
            manager.CurrentSource = new Log.Source(member, file, line);
        return manager;
    }
}
