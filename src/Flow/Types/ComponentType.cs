namespace Flow;

/// <summary>
/// A registered type as a number: components from 1 upwards, events from -1 downwards, 0 for none.
/// The numbers hold for one run; saves use names.
/// </summary>
public readonly record struct ComponentType(int Index)
{
    public static ComponentType Get<T>() => new(World.ComponentType<T>.Index);

    /// <exception cref="KeyNotFoundException">The type is not registered.</exception>
    public static ComponentType Get(Type type) => new(ComponentTable.Current.IndexOf(type));

    public bool IsEvent => Index < 0;
    public int MultiTypeIndex => Info?.MultiTypeIndex ?? 0;
    public bool IsSerializable => Info?.SerializationInfo != null;
    public bool IsReadOnly => Info?.IsReadOnly ?? false;
    public ComponentType AddedEvent => new(Info?.AddedEvent ?? 0);
    public ComponentType ChangedEvent => new(Info?.ChangedEvent ?? 0);
    public ComponentType RemovedEvent => new(Info?.RemovedEvent ?? 0);

    internal World.ComponentTypeInfo? Info => Index > 0 ? ComponentTable.Current.Infos[Index] : null;
}
