using System.Runtime.CompilerServices;

namespace Flow;

/// <summary>Entities, and the systems that step them once a frame.</summary>
public partial class World
{
    static readonly Action<Entity> destroy = entity => EntityManager.Find(entity.WorldIndex)!.DestroyEntity(entity);
    static readonly Action<Entity> removeCreated = entity => EntityManager.Find(entity.WorldIndex)!.RemoveComponent<Created>(entity);

    public static string EntityDoesNotExist => "Entity does not exist";

    public int Index => Manager.Index;

    /// <summary>The format of the world's save, and how often the world was saved.</summary>
    public int Version { get; set; }
    public long IncrementalVersion { get; set; }

    /// <summary>True once the world was filled from a save.</summary>
    public bool Loaded => Manager.Loaded;

    /// <summary>Gets the changes of the world's saved state from now on.</summary>
    public ILog? Log
    {
        set => Manager.Log = value;
    }

    public MultiIndexContainer<Parent> Children => Manager.Children;

    internal EntityManager Manager { get; } = new();

    /// <summary>Hands in the list of everything that entities can carry. It must precede the first world; a list that
    /// is in use already stays.</summary>
    public static void Register(ComponentTable table) => ComponentTable.Use(table);

    /// <summary>Forgets every world. The next one is number 0.</summary>
    public static void DisposeAllWorlds() => EntityManager.ForgetAll();

    /// <summary>Empties the world and lets go of it. Its number is not used again. A world that is being walked refuses.</summary>
    public void Dispose()
    {
        if (Manager.TryRelease())
            EntityListener.Forget(Index);
    }

    public bool TryGet(Guid id, out Entity entity) => Manager.TryGet(id, out entity);

    public Entity CreateEntity(
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
    {
        Manager.CurrentSource = new Log.Source(member, file, line);
        return Manager.CreateEntity();
    }

    /// <summary>Creates an entity with copies of the components of another, from any world. Objects are shared.</summary>
    public Entity CreateEntity(Entity entity,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
    {
        Manager.CurrentSource = new Log.Source(member, file, line);
        return Manager.CreateEntity(Guid.Empty, entity);
    }

    public void DestroyEntity(Entity entity,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
    {
        Manager.CurrentSource = new Log.Source(member, file, line);
        Manager.DestroyEntity(entity);
    }

    /// <summary>The world's step. At its end the entities that carry <see cref="Destroy"/> go, and
    /// <see cref="Created"/> comes off the others.</summary>
    public void Update(
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
    {
        OnUpdate();
        EntityListener.Listen();
        Manager.CurrentSource = new Log.Source(member, file, line);
        Group<Destroy>().ForeachDeprecated(destroy);
        Group<Created>().ForeachDeprecated(removeCreated);
    }

    /// <summary>The step of a world that is not being played.</summary>
    public void IdleUpdate() => OnIdleUpdate();

    /// <summary>The end of the frame. Events go off the entities.</summary>
    public void PostUpdate()
    {
        OnPostUpdate();
        EntityListener.Listen();
        Manager.CleanEvents();
    }

    /// <summary>Removes every entity. Handles to them stay dead.</summary>
    public void Clear() => Manager.Clear();

    /// <summary>Keeps the container up to date with this world's entities, those that are there included.</summary>
    public void AddContainer<TKey>(IContainer<TKey> container) where TKey : IComponent => Manager.AddIndexContainer(container);

    /// <summary>The entities to walk.</summary>
    public GroupImplementation<Empty> Group() => new(Manager);
    public GroupImplementation<With<T1>> Group<T1>() where T1 : IFilter => new(Manager);
    public GroupImplementation<With<T1, T2>> Group<T1, T2>() where T1 : IFilter where T2 : IFilter => new(Manager);
    public GroupImplementation<With<T1, T2, T3>> Group<T1, T2, T3>()
        where T1 : IFilter where T2 : IFilter where T3 : IFilter => new(Manager);
    public GroupImplementation<With<T1, T2, T3, T4>> Group<T1, T2, T3, T4>()
        where T1 : IFilter where T2 : IFilter where T3 : IFilter where T4 : IFilter => new(Manager);

    protected virtual void OnUpdate()
    {
    }

    protected virtual void OnIdleUpdate()
    {
    }

    protected virtual void OnPostUpdate()
    {
    }
}
