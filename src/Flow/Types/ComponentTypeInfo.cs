namespace Flow;

public partial class World
{
    /// <summary>The number of <typeparamref name="T"/>, 0 while it is not registered. An element type and its
    /// <see cref="Multi{T}"/> share one.</summary>
    public static class ComponentType<T>
    {
        public static int Index { get; internal set; }

        /// <summary>Null when the type is an event.</summary>
        internal static ComponentTypeInfo? Info { get; set; }
    }

    /// <summary>What is known about one component type.</summary>
    public abstract class ComponentTypeInfo(bool isMulti)
    {
        readonly Stack<int> freeWaiting = [];
        Column? waiting;
        int waitingCount;

        public int Index { get; private protected set; }

        /// <summary>The events that adding, setting and removing raise; 0 for none.</summary>
        public int AddedEvent { get; internal set; }
        public int ChangedEvent { get; internal set; }
        public int RemovedEvent { get; internal set; }

        /// <summary>Values are only ever replaced whole, so their saved text can be kept.</summary>
        public bool IsReadOnly { get; internal init; }

        /// <summary>Present when the type is saved.</summary>
        public SerializableComponentTypeInfo? SerializationInfo { get; internal set; }

        /// <summary>The component, or the element of the list.</summary>
        public abstract Type Type { get; }
        public bool IsMulti { get; } = isMulti;

        /// <summary>The type's number among the lists, from 1 upwards; 0 for a single component.</summary>
        public int MultiTypeIndex { get; internal init; }

        /// <summary>Values that were added while a walk holds their entities in place.</summary>
        internal Column Waiting => waiting ??= CreateColumn();

        internal abstract Column CreateColumn();
        internal abstract void SetIndex(int index);

        /// <summary>Adds or sets a value that is known by its type's number only.</summary>
        internal abstract void Add(EntityManager manager, Entity entity, object? component);
        internal abstract void Set(EntityManager manager, Entity entity, object? component);

        /// <summary>The same for one element of a list.</summary>
        internal virtual int CountElements(EntityManager manager, Entity entity) => throw NoList();
        internal virtual IMultiComponent GetElement(EntityManager manager, Entity entity, int index) => throw NoList();
        internal virtual void InsertElement(EntityManager manager, Entity entity, int index, object element) => throw NoList();
        internal virtual void AddElement(EntityManager manager, Entity entity, object element) => throw NoList();
        internal virtual void RemoveElement(EntityManager manager, Entity entity, object element) => throw NoList();

        InvalidOperationException NoList() => new($"{Type.Name} is no element of a list");

        internal int TakeWaiting()
        {
            if (freeWaiting.TryPop(out var place))
                return place;
            if (waitingCount == Waiting.Capacity)
                Waiting.Resize(Math.Max(4, waitingCount * 2));
            return waitingCount++;
        }

        /// <summary>Moves a waiting value into a chunk, or drops it.</summary>
        internal void ReleaseWaiting(int place, Column? target, int row)
        {
            Waiting.Transfer(place, target, row);
            freeWaiting.Push(place);
        }
    }

    internal sealed class SingleTypeInfo<T>() : ComponentTypeInfo(isMulti: false) where T : IComponent
    {
        public override Type Type => typeof(T);

        internal override Column CreateColumn() => new Column<T>(this);

        internal override void SetIndex(int index)
        {
            Index = ComponentType<T>.Index = index;
            ComponentType<T>.Info = index == 0 ? null : this;
        }

        internal override void Add(EntityManager manager, Entity entity, object? component) =>
            manager.AddComponent(entity, (T)component!);

        internal override void Set(EntityManager manager, Entity entity, object? component) =>
            manager.SetComponent(entity, (T)component!);
    }

    internal sealed class MultiTypeInfo<T>() : ComponentTypeInfo(isMulti: true) where T : IMultiComponent
    {
        public override Type Type => typeof(T);

        internal override Column CreateColumn() => new MultiColumn<T>(this);

        internal override void SetIndex(int index)
        {
            Index = ComponentType<T>.Index = ComponentType<Multi<T>>.Index = index;
            ComponentType<T>.Info = ComponentType<Multi<T>>.Info = index == 0 ? null : this;
        }

        internal override void Add(EntityManager manager, Entity entity, object? component) =>
            manager.AddComponent(entity, (Multi<T>)component!);

        internal override void Set(EntityManager manager, Entity entity, object? component) =>
            manager.SetComponent(entity, (Multi<T>)component!);

        internal override int CountElements(EntityManager manager, Entity entity) => manager.GetMultiComponentsCount<T>(entity);

        internal override IMultiComponent GetElement(EntityManager manager, Entity entity, int index) =>
            manager.GetMultiComponent<T>(entity, index);

        internal override void InsertElement(EntityManager manager, Entity entity, int index, object element) =>
            manager.InsertMultiComponent(entity, index, (T)element);

        internal override void AddElement(EntityManager manager, Entity entity, object element) =>
            manager.AddMultiComponent(entity, (T)element);

        internal override void RemoveElement(EntityManager manager, Entity entity, object element) =>
            manager.RemoveMultiComponent(entity, (T)element);
    }
}
