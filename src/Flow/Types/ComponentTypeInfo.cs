namespace Flow;

public partial class World
{
    /// <summary>The number of <typeparamref name="T"/>, 0 while it is not registered. An element type and its
    /// <see cref="Multi{T}"/> share one.</summary>
    public static class ComponentType<T>
    {
        public static int Index { get; internal set; }
    }

    /// <summary>What is known about one component type.</summary>
    public abstract class ComponentTypeInfo
    {
        public int Index { get; internal set; }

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
        public abstract bool IsMulti { get; }

        internal abstract void SetIndex(int index);
    }

    internal sealed class SingleTypeInfo<T> : ComponentTypeInfo where T : IComponent
    {
        public override Type Type => typeof(T);
        public override bool IsMulti => false;
        internal override void SetIndex(int index) => Index = ComponentType<T>.Index = index;
    }

    internal sealed class MultiTypeInfo<T> : ComponentTypeInfo where T : IMultiComponent
    {
        public override Type Type => typeof(T);
        public override bool IsMulti => true;
        internal override void SetIndex(int index) => Index = ComponentType<T>.Index = ComponentType<Multi<T>>.Index = index;
    }
}
