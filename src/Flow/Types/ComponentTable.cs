using System.Reflection;

namespace Flow;

[Flags]
public enum ComponentFlags
{
    None = 0,
    /// <summary>Values are only ever replaced whole, never changed in place.</summary>
    ReadOnly = 1,
    Saved = 2,
}

/// <summary>
/// The ordered list of every type that an entity can carry. The order numbers the types, and with that decides the
/// order of members in a saved entity. The game hands its list to <see cref="World.Register"/> before its first world.
/// </summary>
public sealed class ComponentTable
{
    internal static ComponentTable Current { get; private set; } = new();

    readonly List<World.ComponentTypeInfo?> components = [null];
    Archetype? noTypes;
    readonly List<EventInfo> events = [];
    readonly Dictionary<Type, int> indexes = [];
    readonly Dictionary<string, World.ComponentTypeInfo> saved = new(StringComparer.Ordinal);
    int multiCount;
    bool isComplete;

    /// <summary>By component number; there is none at 0.</summary>
    public IReadOnlyList<World.ComponentTypeInfo?> Components => components;
    public int EventCount => events.Count;

    internal List<World.ComponentTypeInfo?> Infos => components;
    internal Archetype NoTypes => noTypes ??= Archetype.CreateEmpty(this);

    public void Component<T>(ComponentFlags flags = ComponentFlags.None) where T : IComponent =>
        Add(new World.SingleTypeInfo<T> { IsReadOnly = flags.HasFlag(ComponentFlags.ReadOnly) }, flags);

    /// <summary>Registers a type of which an entity carries a list.</summary>
    public void Multi<T>(ComponentFlags flags = ComponentFlags.None) where T : IMultiComponent
    {
        Add(new World.MultiTypeInfo<T> { IsReadOnly = flags.HasFlag(ComponentFlags.ReadOnly), MultiTypeIndex = ++multiCount }, flags);
        indexes.Add(typeof(Multi<T>), indexes[typeof(T)]);
    }

    /// <summary>Registers an event that stands alone. Those nested in a component follow by themselves, after all
    /// others, in the order of the components.</summary>
    public void Event<T>() where T : struct, IEvent => Add(new EventInfo<T>());

    /// <exception cref="KeyNotFoundException">The type is not registered.</exception>
    public int IndexOf(Type type) => indexes.TryGetValue(type, out var index)
        ? index
        : throw new KeyNotFoundException($"{type} is not a registered component or event");

    /// <summary>The saved type of that name; names are case-sensitive.</summary>
    public bool TryGetSaved(string name, out World.ComponentTypeInfo info) => saved.TryGetValue(name, out info!);

    internal static void Use(ComponentTable table)
    {
        if (table == Current)
            return;
        if (World.EntityManager.Managers.Count > 0)
            throw new InvalidOperationException("Component types are registered before the first world");
        table.Complete();
        Current.SetIndexes(registered: false);
        Current = table;
        table.SetIndexes(registered: true);
    }

    void Add(World.ComponentTypeInfo info, ComponentFlags flags)
    {
        indexes.Add(info.Type, components.Count);
        components.Add(info);
        if (!flags.HasFlag(ComponentFlags.Saved))
            return;
        info.SerializationInfo = SerializableComponentTypeInfo.Create(info);
        saved.Add(info.SerializationInfo.Name, info);
    }

    int Add(EventInfo info)
    {
        events.Add(info);
        indexes.Add(info.Type, -events.Count);
        return -events.Count;
    }

    void Complete()
    {
        if (isComplete)
            return;
        isComplete = true;
        foreach (var info in components)
            if (info != null)
                LinkEvents(info);
    }

    void LinkEvents(World.ComponentTypeInfo info)
    {
        var nested = info.Type.GetNestedTypes(BindingFlags.Public | BindingFlags.NonPublic);
        Array.Sort(nested, (a, b) => a.MetadataToken - b.MetadataToken);
        foreach (var type in nested)
        {
            var added = Marks(type, typeof(IEventAdded<>), info.Type);
            var changed = Marks(type, typeof(IEventChanged<>), info.Type);
            var removed = Marks(type, typeof(IEventRemoved<>), info.Type);
            if (!added && !changed && !removed)
                continue;
            var index = Add((EventInfo)Activator.CreateInstance(typeof(EventInfo<>).MakeGenericType(type))!);
            if (added)
                info.AddedEvent = index;
            if (changed)
                info.ChangedEvent = index;
            if (removed)
                info.RemovedEvent = index;
        }
    }

    static bool Marks(Type type, Type mark, Type component) => mark.MakeGenericType(component).IsAssignableFrom(type);

    void SetIndexes(bool registered)
    {
        for (var i = 1; i < components.Count; i++)
            components[i]!.SetIndex(registered ? i : 0);
        for (var i = 0; i < events.Count; i++)
            events[i].SetIndex(registered ? -i - 1 : 0);
    }

    abstract class EventInfo
    {
        public abstract Type Type { get; }
        public abstract void SetIndex(int index);
    }

    sealed class EventInfo<T> : EventInfo
    {
        public override Type Type => typeof(T);
        public override void SetIndex(int index) => World.ComponentType<T>.Index = index;
    }
}
