/*
 * Reads and changes the lists of elements that entities carry, each held in a Multi<T> component.
 * The typed methods fetch the live list through FindElements and edit it in place; each edit also
 * drops the component's saved text and tells the log. Adding or removing the component itself is
 * left to the first and the last element, while other edits raise the change event. The overloads
 * that take a ComponentType hand over to its info.
 */
namespace Flow;

public partial class World
{
    // A list comes with its first element and goes with its last. Its elements change at once, also while a walk runs;
    // only the coming and going waits.
    public sealed partial class EntityManager
    {
        public int GetMultiComponentsCount<T>(Entity entity) where T : IMultiComponent => FindElements<T>(entity)?.Count ?? 0;

        public T GetMultiComponent<T>(Entity entity, int index) where T : IMultiComponent =>
            (FindElements<T>(entity) ?? throw new InvalidOperationException($"The entity has no list of {typeof(T).Name}"))[index];

        /// <summary>
        /// A list removed during a walk can still be read, so its count can't serve as the index: 3
        /// old elements would give 3, while the insertion accepts only 0 once the component is
        /// gone.
        /// </summary>
        public void AddMultiComponent<T>(Entity entity, T component) where T : IMultiComponent =>
            InsertMultiComponent(entity, HasComponent<T>(entity) ? GetMultiComponentsCount<T>(entity) : 0, component);

        public void InsertMultiComponent<T>(Entity entity, int index, T component) where T : IMultiComponent
        {
            if (!Exists(entity) || !IsElement(component))
                return;
            var info = GetList<T>();
            // A list that was removed in a running walk can still be read, but is not the one that the element goes to.
            var isThere = HasComponent<T>(entity);
            // The cast turns -1 into 4294967295, so one comparison refuses negative indexes too.
            // An index equal to the count appends.
            ArgumentOutOfRangeException.ThrowIfGreaterThan((uint)index, isThere ? (uint)GetMultiComponentsCount<T>(entity) : 0, nameof(index));
            if (!isThere)
                Add(entity, info, new Multi<T>(entity, MultiColumn<T>.TakeList()));
            LogOf(info)?.Add(CurrentSource, Index, new ComponentType(info.Index), index);
            // Looked up only after Add, so that a list made just now is found as well.
            FindElements<T>(entity)!.Insert(index, component);
            ForgetText(entity, info);
            // isThere dates from before Add, so the first element of a new list raises no change
            // event here.
            if (isThere && info.ChangedEvent != 0)
                Raise(entity, info.ChangedEvent);
        }

        public void SetMultiComponent<T>(Entity entity, int index, T component) where T : IMultiComponent
        {
            if (FindElements<T>(entity) is not { } elements || !IsElement(component))
                return;
            elements[index] = component;
            var info = GetList<T>();
            ForgetText(entity, info);
            LogOf(info)?.Set(CurrentSource, Index, new ComponentType(info.Index), index);
            if (info.ChangedEvent != 0)
                Raise(entity, info.ChangedEvent);
        }

        public void RemoveAtMultiComponent<T>(Entity entity, int index) where T : IMultiComponent
        {
            if (FindElements<T>(entity) is not { } elements)
                return;
            elements.RemoveAt(index);
            var info = GetList<T>();
            ForgetText(entity, info);
            LogOf(info)?.Remove(CurrentSource, Index, new ComponentType(info.Index), index);
            // Counted after the removal: when the last element goes, the component is removed
            // instead of raising the change event.
            if (elements.Count == 0)
                RemoveComponent(entity, new ComponentType(info.Index));
            else if (info.ChangedEvent != 0)
                Raise(entity, info.ChangedEvent);
        }

        /// <summary>Removes the first element that is equal.</summary>
        public bool RemoveMultiComponent<T>(Entity entity, T component) where T : IMultiComponent
        {
            // A missing list and a missing element both give -1. From a, b, a the first a goes,
            // which leaves b, a.
            var index = FindElements<T>(entity)?.IndexOf(component) ?? -1;
            if (index >= 0)
                RemoveAtMultiComponent<T>(entity, index);
            return index >= 0;
        }

        // The same for elements whose type is known only while the game runs.

        public int GetMultiComponentsCount(Entity entity, ComponentType type) => type.Info?.CountElements(this, entity) ?? 0;

        public IMultiComponent? GetMultiComponent(Entity entity, ComponentType type, int index) => type.Info?.GetElement(this, entity, index);

        /// <summary>
        /// A type without info is passed over silently, here and in the two methods below.
        /// </summary>
        public void InsertMultiComponent(Entity entity, ComponentType type, int index, IMultiComponent element) =>
            type.Info?.InsertElement(this, entity, index, element);

        public void AddMultiComponent(Entity entity, ComponentType type, IMultiComponent element) =>
            type.Info?.AddElement(this, entity, element);

        public void RemoveMultiComponent(Entity entity, ComponentType type, IMultiComponent element) =>
            type.Info?.RemoveElement(this, entity, element);

        internal SnapshotList<T>? FindElements<T>(Entity entity) where T : IMultiComponent =>
            TryGetComponent<Multi<T>>(entity, out var list) ? list.Elements : null;

        static ComponentTypeInfo GetList<T>() => ComponentType<T>.Info
            ?? throw new InvalidOperationException($"{typeof(T)} is not a registered element of a list");

        /// <summary>
        /// A value type can't be null and passes at once; a null reference is logged and refused.
        /// </summary>
        static bool IsElement<T>(T component)
        {
            if (typeof(T).IsValueType || component != null)
                return true;
            Engine.Log.Error($"A list of {typeof(T).Name} takes no null");
            return false;
        }

        /// <summary>
        /// Edits happen inside the list, so each must drop the component's saved text itself. The
        /// slot is indexed unchecked: callers come here only after finding the entity or its list.
        /// </summary>
        void ForgetText(Entity entity, ComponentTypeInfo info) =>
            Find(in slots[entity.Index], info, out var row)?.SetSavedText(row, default);
    }
}
