/*
 * Adds, replaces, removes and reads the components and events of a world's entities. With no walk
 * running, a change moves the entity at once into the chunk of its new type set. While IsHeld, the
 * entity keeps its chunk and row, the new set is noted in its command, and a value without a place
 * in the chunk goes to the type's Waiting column. So there are two views: GetTypes counts the
 * waiting changes and decides what may be added or removed, while values are looked up in the
 * chunk first. Components have positive numbers and an Info, events negative ones and no value.
 */
using System.Diagnostics.CodeAnalysis;

namespace Flow;

public partial class World
{
    public sealed partial class EntityManager
    {
        /// <summary>
        /// Adding to an entity that is gone does nothing, and this is checked first, so not even an
        /// unregistered type throws then.
        /// </summary>
        public void AddComponent<T>(Entity entity, T component) where T : IComponent
        {
            if (!Exists(entity))
                return;
            if (ComponentType<T>.Info is not { } info)
            {
                // Without an Info the type can only be an event: its number is raised and the
                // passed value is dropped.
                Raise(entity, GetEvent<T>());
                return;
            }
            RefuseWholeList(info);
            if (GetTypes(in slots[entity.Index]).Has(info.Index))
            {
                // A duplicate is reported, yet the new value still wins. It counts as a
                // replacement, so ChangedEvent is raised and not AddedEvent.
                Engine.Log.Error($"Component {info.Type.Name} already exist");
                Replace(entity, info, component);
                return;
            }
            Add(entity, info, component);
        }

        /// <summary>Replaces the component, or adds it.</summary>
        public void SetComponent<T>(Entity entity, T component) where T : IComponent
        {
            // Unlike an add, a set on a missing entity is reported. An event that is already there
            // matches none of the branches and stays as it is.
            if (!Exists(entity))
                ReportMissing();
            else if (!GetTypes(in slots[entity.Index]).Has(ComponentType<T>.Index))
                AddComponent(entity, component);
            else if (ComponentType<T>.Info is { } info)
            {
                RefuseWholeList(info);
                Replace(entity, info, component);
            }
        }

        public void RemoveComponent<T>(Entity entity) => RemoveComponent(entity, ComponentType.Get<T>());

        public void RemoveComponent(Entity entity, ComponentType type)
        {
            if (!Exists(entity))
                return;
            FreezeLoops();
            LogOf(type.Info)?.Remove(CurrentSource, Index, type);
            if (IsHeld)
                GetCommand(entity);
            var types = GetTypes(in slots[entity.Index]);
            if (!types.Has(type.Index))
                return;
            // Outside a walk the move drops the value. During one only the noted set shrinks, so
            // the value stays readable in its row until the change is carried out.
            ChangeTypes(entity, types.Without(type.Index));
            // Number 0 stands for a component type without such an event.
            if (type.RemovedEvent.Index != 0)
                Raise(entity, type.RemovedEvent.Index);
        }

        public bool HasComponent<T>(Entity entity) => HasComponent(entity, ComponentType.Get<T>());

        /// <summary>Answers as if all changes that wait for a walk were made.</summary>
        public bool HasComponent(Entity entity, ComponentType type) =>
            Exists(entity) && GetTypes(in slots[entity.Index]).Has(type.Index);

        /// <summary>Reads the present value. While a walk runs, a removed component can still be read and an added one
        /// already.</summary>
        public bool TryGetComponent<T>(Entity entity, out T component) where T : IComponent
        {
            component = default!;
            if (!Exists(entity))
                return false;
            ref var slot = ref slots[entity.Index];
            // An event has no column, so only its presence is answered and the value stays
            // default. Either view suffices: one removed during the walk still counts, one raised
            // during it counts already.
            if (ComponentType<T>.Info is not { } info)
                return slot.Chunk!.Has(ComponentType<T>.Index) || slot.Command?.Types?.Has(ComponentType<T>.Index) == true;
            if (Find(in slot, info, out var row) is not { } column)
                return false;
            component = ((Column<T>)column).Values[row];
            return true;
        }

        /// <summary>The default value when the entity lacks the component.</summary>
        public T GetComponent<T>(Entity entity) where T : IComponent => TryGetComponent(entity, out T component) ? component : default!;

        /// <summary>Reads a component that is known by its type's number only. An event has no value to read.</summary>
        public bool TryGetComponent(Entity entity, ComponentType type, [NotNullWhen(true)] out IComponent? component) =>
            (component = GetComponent(entity, type)) != null;

        /// <summary>
        /// The value comes out as an object, so a struct component is boxed and changes to the
        /// result don't reach the column.
        /// </summary>
        public IComponent? GetComponent(Entity entity, ComponentType type) =>
            type.Info is { } info && Exists(entity) && Find(in slots[entity.Index], info, out var row) is { } column
                ? (IComponent?)column.GetObject(row)
                : null;

        /// <summary>Adds a component that is known by its type's number only; an event takes no value.</summary>
        public void AddComponent(Entity entity, ComponentType type, IComponent? component)
        {
            // The Info knows the static type behind the number and leads to the typed add. Raise
            // expects an entity that exists, hence the check for events here.
            if (type.Info is { } info)
                info.Add(this, entity, component);
            else if (Exists(entity))
                Raise(entity, type.Index);
        }

        /// <summary>Replaces a component that is known by its type's number only, or adds it.</summary>
        public void SetComponent(Entity entity, ComponentType type, IComponent? component)
        {
            if (type.Info is { } info)
                info.Set(this, entity, component);
            else if (Exists(entity))
                Raise(entity, type.Index);
            else
                ReportMissing();
        }

        /// <summary>What the entity carries now, by ascending number.</summary>
        public ComponentType[] GetComponentTypes(Entity entity, bool withEvents = false)
        {
            if (!Exists(entity))
            {
                ReportMissing();
                return [];
            }
            var types = new List<ComponentType>();
            // Reads the chunk's own set, so changes that wait for a walk don't show, unlike in
            // HasComponent.
            foreach (var type in slots[entity.Index].Chunk!.Archetype.Types)
                if (withEvents || type > 0)
                    types.Add(new ComponentType(type));
            return [.. types];
        }

        /// <summary>
        /// The row holds only until the next move: Chunk.Remove puts the last entity into the gap
        /// that another one leaves.
        /// </summary>
        internal bool TryGetPlace(Entity entity, out Chunk? chunk, out int row)
        {
            var exists = Exists(entity);
            (chunk, row) = exists ? (slots[entity.Index].Chunk, slots[entity.Index].Row) : (null, 0);
            return exists;
        }

        void Add<T>(Entity entity, ComponentTypeInfo info, T component) where T : IComponent
        {
            FreezeLoops();
            LogOf(info)?.Add(CurrentSource, Index, new ComponentType(info.Index));
            if (IsHeld)
                AddLater(entity, info, component);
            else
                AddNow(entity, info, component);
        }

        /// <summary>
        /// Needs an entity that lacks the component. For example, a set {3} that gains component 5
        /// with AddedEvent -2 becomes {-2, 3, 5} in a single move, and the value goes to column 1,
        /// since events take no column.
        /// </summary>
        void AddNow<T>(Entity entity, ComponentTypeInfo info, T component) where T : IComponent
        {
            ref var slot = ref slots[entity.Index];
            var source = slot.Chunk!;
            var types = source.Archetype.With(info.Index);
            var target = GetChunk(types);
            if (info.AddedEvent != 0)
            {
                // Both steps in one: the place between them comes into being, but the entity need not stop there.
                target = GetChunk(types.With(info.AddedEvent));
                ClearLater(info.AddedEvent);
            }
            Move(entity, ref slot, target);
            // Only after the move does slot.Row name the new row, whose value is still unset. The
            // indexes come last because they may be keyed by this value.
            target.Values<T>()[slot.Row] = component;
            EnterIndexes(in slot, source);
        }

        void AddLater<T>(Entity entity, ComponentTypeInfo info, T component) where T : IComponent
        {
            var command = GetCommand(entity);
            ref var slot = ref slots[entity.Index];
            if (slot.Chunk!.Has(info.Index))
                Write(slot.Chunk, slot.Row, info, component); // removed earlier in the walk, so its place is still there
            else
                SetWaiting(command, info, component);
            // Builds on the set with earlier waiting changes, so none is lost. If 3 was removed
            // from {3} and is added again, the noted set is {3} once more.
            command.Types = GetTypes(in slot).With(info.Index);
            if (info.AddedEvent != 0)
                Raise(entity, info.AddedEvent);
        }

        /// <summary>
        /// Needs an entity that has the component by GetTypes. If its chunk lacks it, it was added
        /// during the walk, so a command must exist.
        /// </summary>
        void Replace<T>(Entity entity, ComponentTypeInfo info, T component) where T : IComponent
        {
            LogOf(info)?.Set(CurrentSource, Index, new ComponentType(info.Index));
            ref var slot = ref slots[entity.Index];
            if (slot.Chunk!.Has(info.Index))
                Write(slot.Chunk, slot.Row, info, component);
            else
                SetWaiting(slot.Command!, info, component);
            // Raised after the write, because outside a walk it can move the entity to another
            // chunk and row.
            if (info.ChangedEvent != 0)
                Raise(entity, info.ChangedEvent);
        }

        /// <summary>Replaces a value in its place; the indexes that are keyed by it follow at once.</summary>
        static void Write<T>(Chunk chunk, int row, ComponentTypeInfo info, T component) where T : IComponent
        {
            // The entry must go while the old value is still in the row, as the index finds its
            // key there; it is added again under the new one below.
            foreach (var index in chunk.Indexes)
                if (index.Type == info.Index)
                    index.Remove(chunk, row);
            var column = (Column<T>)chunk[info.Index];
            column.Values[row] = component;
            // The saved text belongs to the old value and would otherwise be taken for the new
            // one.
            column.SetSavedText(row, default);
            foreach (var index in chunk.Indexes)
                if (index.Type == info.Index)
                    index.Add(chunk, row);
        }

        /// <summary>
        /// All entities share one Waiting column per component type; the command remembers which
        /// place in it is this entity's.
        /// </summary>
        static void SetWaiting<T>(Command command, ComponentTypeInfo info, T component) where T : IComponent
        {
            var place = command.FindOrAdd(info);
            ((Column<T>)info.Waiting).Values[place] = component;
        }

        /// <summary>The column that holds the entity's value: in its chunk, else among those that wait for a walk.</summary>
        static Column? Find(in Slot slot, ComponentTypeInfo info, out int row)
        {
            // The chunk comes first because AddLater overwrites a removed component there when it
            // is added again. With a null result the row is -1 and must not be used.
            row = slot.Row;
            if (slot.Chunk!.Has(info.Index))
                return slot.Chunk[info.Index];
            row = slot.Command?.Find(info) ?? -1;
            return row < 0 ? null : info.Waiting;
        }

        /// <summary>
        /// Fits events and removals only, as no value is written for a component that joins the
        /// set. Callers derive the set from GetTypes, since during a walk it replaces the one noted
        /// before.
        /// </summary>
        void ChangeTypes(Entity entity, Archetype types)
        {
            if (IsHeld)
            {
                GetCommand(entity).Types = types;
                return;
            }
            ref var slot = ref slots[entity.Index];
            var source = slot.Chunk!;
            // Comparing references is enough, because every type set exists once.
            if (types == source.Archetype)
                return;
            Move(entity, ref slot, GetChunk(types));
            EnterIndexes(in slot, source);
        }

        /// <summary>
        /// Throws before anything is changed or logged.
        /// </summary>
        static void RefuseWholeList(ComponentTypeInfo info)
        {
            if (info.IsMulti)
                throw new InvalidOperationException($"A list of {info.Type.Name} is built element by element");
        }

        /// <summary>
        /// Number 0 marks a type that was never registered.
        /// </summary>
        static int GetEvent<T>() => ComponentType<T>.Index != 0
            ? ComponentType<T>.Index
            : throw new InvalidOperationException($"{typeof(T)} is not a registered component or event");
    }
}
