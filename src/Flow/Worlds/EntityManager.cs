namespace Flow;

public partial class World
{
    /// <summary>The entities of one world.</summary>
    public sealed partial class EntityManager
    {
        internal const int RememberedFills = 256;

        static readonly List<EntityManager?> managers = [];

        /// <summary>The highest version that any handle ever had. Worlds made after a reload go on from it, so that
        /// handles kept from before stay dead.</summary>
        static int lastVersion;

        readonly int firstVersion;
        readonly Dictionary<Guid, int> identities = [];
        readonly List<Chunk> chunks = [];
        readonly List<KeyIndex> indexes = [];
        readonly Chunk[] latestFills = new Chunk[RememberedFills];
        Chunk?[] chunksByArchetype = [];
        Query?[] queries = [];
        Slot[] slots = [];
        int nextFree;

        /// <summary>Where new entities begin, and where they wait while a walk runs.</summary>
        readonly Chunk created;
        readonly Chunk createdInWalk;

        internal EntityManager()
        {
            if (ComponentType<Created>.Index == 0)
                throw new InvalidOperationException("World.Register comes before the first world");
            Index = managers.Count;
            managers.Add(this);
            firstVersion = lastVersion;
            AddSlots(128);
            created = GetChunk(ComponentTable.Current.NoTypes.With(ComponentType<Created>.Index));
            createdInWalk = new Chunk(created.Archetype, -1, [], []);
            AddIndexContainer(Children);
        }

        /// <summary>By world index; a world that was released leaves its place empty.</summary>
        public static IReadOnlyList<EntityManager?> Managers => managers;

        public int Index { get; }

        /// <summary>True once the world was filled from a save.</summary>
        public bool Loaded { get; internal set; }

        public ILog? Log { get; set; }

        /// <summary>Who made the latest change.</summary>
        public Log.Source CurrentSource { get; set; }

        internal MultiDictionaryContainer<Parent> Children { get; } = new(default);

        /// <summary>Every set of types that came up, oldest first.</summary>
        internal List<Chunk> Chunks => chunks;

        /// <summary>How often a chunk got its first entity.</summary>
        internal long Fills { get; private set; }

        /// <summary>The chunk of one of the <see cref="Fills"/>. Only the latest are remembered.</summary>
        internal Chunk GetFilled(long fill) => latestFills[fill % RememberedFills];

        internal static EntityManager? Find(int index) => (uint)index < (uint)managers.Count ? managers[index] : null;

        internal static void ForgetAll() => managers.Clear();

        /// <summary>Clears the world and frees its place, unless the place belongs to a newer world or a walk is running.</summary>
        internal bool TryRelease()
        {
            if (Find(Index) != this)
                return false;
            Clear();
            if (IsHeld)
                return false;
            managers[Index] = null;
            return true;
        }

        public bool Exists(Entity entity) =>
            (uint)entity.Index < (uint)slots.Length && slots[entity.Index].Version == entity.Version && slots[entity.Index].Chunk != null;

        public bool TryGet(Guid id, out Entity entity)
        {
            var found = identities.TryGetValue(id, out var index);
            entity = found ? new Entity(index, slots[index].Version, Index) : Entity.Null;
            return found;
        }

        public Guid GetID(Entity entity)
        {
            if (!Exists(entity))
            {
                ReportMissing();
                return Guid.Empty;
            }
            ref var slot = ref slots[entity.Index];
            if (slot.Id == Guid.Empty)
            {
                // An identity is made at the first question, since most entities are never asked.
                slot.Id = Guid.NewGuid();
                identities.Add(slot.Id, entity.Index);
            }
            return slot.Id;
        }

        /// <summary>Creates an entity with that identity, or with a new one when it is empty. An identity that is in
        /// use is refused: the result is the null entity.</summary>
        public Entity CreateEntity(Guid id = default) => CreateEntity(id, IsHeld ? createdInWalk : created);

        Entity CreateEntity(Guid id, Chunk chunk)
        {
            if (id != Guid.Empty && identities.ContainsKey(id))
            {
                Engine.Log.Error($"Entity {id} already exists");
                return Entity.Null;
            }
            FreezeLoops();
            if (nextFree == slots.Length)
                AddSlots(slots.Length * 2);
            var index = nextFree;
            ref var slot = ref slots[index];
            nextFree = slot.Row;
            slot.Version = slot.Version == -1 ? 1 : slot.Version + 1;
            if (slot.Version > lastVersion)
                lastVersion = slot.Version;
            slot.Id = id;
            if (id != Guid.Empty)
                identities.Add(id, index);
            var entity = new Entity(index, slot.Version, Index);
            Enter(entity, ref slot, chunk);
            return entity;
        }

        /// <summary>Creates an entity with copies of another one's components. Objects are shared, events are not copied.</summary>
        public Entity CreateEntity(Guid id, Entity source)
        {
            var entity = CreateEntity(id);
            AddMissing(entity, source);
            return entity;
        }

        /// <summary>Gives the entity copies of those components of another one, from any world, that it lacks.</summary>
        internal void AddMissing(Entity entity, Entity source)
        {
            if (Find(source.WorldIndex) is not { } manager || !manager.TryGetPlace(source, out var chunk, out var row))
                return;
            foreach (var column in chunk!.Columns)
                if (!HasComponent(entity, new ComponentType(column.Info.Index)))
                    column.CopyTo(this, entity, row);
        }

        /// <summary>Destroys the entity at once, or when the walks that run have ended.</summary>
        public void DestroyEntity(Entity entity)
        {
            FreezeLoops();
            if (!Exists(entity))
                ReportMissing();
            else if (IsHeld)
                GetCommand(entity).IsDestroyed = true;
            else
                DestroyNow(entity);
        }

        /// <summary>Destroys the entity at the end of the world's next step.</summary>
        internal void DestroyLater(Entity entity)
        {
            if (Exists(entity))
                Raise(entity, ComponentType<Destroy>.Index);
            Log?.DestroyPrepare(CurrentSource, Index);
        }

        /// <summary>The entities whose <see cref="Parent"/> names this one. An entity that was never asked for its
        /// identity has none.</summary>
        internal Entities GetChildren(Entity entity) =>
            Exists(entity) && slots[entity.Index].Id != Guid.Empty ? Children[slots[entity.Index].Id] : default;

        public void Clear()
        {
            if (IsHeld)
            {
                Engine.Log.Error("A world is not cleared while its entities are walked");
                return;
            }
            FreezeLoops();
            TearDownAllViews();
            identities.Clear();
            foreach (var chunk in chunks)
                chunk.Clear();
            foreach (var index in indexes)
                index.Clear();
            for (var i = 0; i < slots.Length; i++)
            {
                slots[i].Chunk = null;
                slots[i].Row = i + 1;
            }
            nextFree = 0;
            ForgetEvents();
            Log?.Clear(CurrentSource, Index);
            Loaded = false;
        }

        public void AddIndexContainer<T>(IContainer<T> container) where T : IComponent
        {
            var index = new KeyIndex<T>(container);
            indexes.Add(index);
            foreach (var chunk in chunks)
            {
                if (!index.Covers(chunk.Archetype))
                    continue;
                chunk.Indexes = [.. chunk.Indexes, index];
                for (var row = 0; row < chunk.Count; row++)
                    index.Add(chunk, row);
            }
        }

        internal Query GetQuery<TFilter>() where TFilter : IFilter
        {
            var number = FilterNumber.Of<TFilter>.Value;
            return number < queries.Length && queries[number] is { } query ? query : AddQuery(number, typeof(TFilter));
        }

        Query AddQuery(int number, Type filter)
        {
            if (number >= queries.Length)
                Array.Resize(ref queries, Math.Max(64, number * 2));
            return queries[number] = new Query(this, Condition.Parse(filter));
        }

        void DestroyNow(Entity entity)
        {
            TearDownViews(entity);
            if (!Exists(entity))
                return;
            ref var slot = ref slots[entity.Index];
            if (Log != null && GetTypes(in slot).Has(ComponentType<Serializable>.Index))
                Log.Destroy(CurrentSource, Index);
            foreach (var index in slot.Chunk!.Indexes)
                index.Remove(slot.Chunk, slot.Row);
            Leave(slot.Chunk, slot.Row, null, 0);
            slot.Chunk = null;
            slot.Row = nextFree;
            nextFree = entity.Index;
            if (slot.Id != Guid.Empty)
                identities.Remove(slot.Id);
        }

        /// <summary>The types that the entity will have once all changes are made.</summary>
        static Archetype GetTypes(in Slot slot) => slot.Command?.Types ?? slot.Chunk!.Archetype;

        Chunk GetChunk(Archetype archetype) =>
            archetype.Id < chunksByArchetype.Length && chunksByArchetype[archetype.Id] is { } chunk ? chunk : AddChunk(archetype);

        Chunk AddChunk(Archetype archetype)
        {
            if (archetype.Id >= chunksByArchetype.Length)
                Array.Resize(ref chunksByArchetype, Math.Max(64, archetype.Id * 2));
            var columns = new Column[archetype.ColumnCount];
            foreach (var type in archetype.Types)
                if (type > 0)
                    columns[archetype.ColumnOf(type)] = ComponentTable.Current.Infos[type]!.CreateColumn();
            var chunk = new Chunk(archetype, chunks.Count, columns, [.. indexes.Where(index => index.Covers(archetype))]);
            chunks.Add(chunk);
            return chunksByArchetype[archetype.Id] = chunk;
        }

        /// <summary>Moves the entity to another set of types. The values that are new there are up to the caller, who
        /// then calls <see cref="EnterIndexes"/>.</summary>
        void Move(Entity entity, ref Slot slot, Chunk target)
        {
            var source = slot.Chunk!;
            var row = slot.Row;
            foreach (var index in source.Indexes)
                if (!target.Indexes.Contains(index))
                    index.Remove(source, row);
            Enter(entity, ref slot, target);
            Leave(source, row, target, slot.Row);
        }

        static void EnterIndexes(in Slot slot, Chunk source)
        {
            foreach (var index in slot.Chunk!.Indexes)
                if (!source.Indexes.Contains(index))
                    index.Add(slot.Chunk, slot.Row);
        }

        void Enter(Entity entity, ref Slot slot, Chunk chunk)
        {
            if (chunk.Count == 0 && chunk != createdInWalk)
                latestFills[Fills++ % RememberedFills] = chunk;
            slot.Chunk = chunk;
            slot.Row = chunk.Append(entity);
        }

        void Leave(Chunk chunk, int row, Chunk? target, int targetRow)
        {
            chunk.Remove(row, target, targetRow);
            if (row < chunk.Count)
                slots[chunk.Entities[row].Index].Row = row;
        }

        void AddSlots(int count)
        {
            var first = slots.Length;
            Array.Resize(ref slots, count);
            for (var i = first; i < count; i++)
            {
                slots[i].Version = firstVersion;
                slots[i].Row = i + 1;
            }
        }

        /// <summary>The log that wants to hear of changes of that type: only saved types are of interest.</summary>
        ILog? LogOf(ComponentTypeInfo? type) => type?.SerializationInfo != null ? Log : null;

        static void ReportMissing() => Engine.Log.Error(EntityDoesNotExist);

        struct Slot
        {
            public Chunk? Chunk;

            /// <summary>The changes that wait for the end of a walk.</summary>
            public Command? Command;

            /// <summary>In the chunk; the next free slot while this one is free.</summary>
            public int Row;
            public int Version;
            public Guid Id;
        }
    }
}
