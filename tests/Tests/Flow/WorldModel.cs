/*
 * Predicts the state of a world by simple means, so that it can be compared with a real one.
 * Without a walk, a change moves the entity at once to the row list of its new set of types.
 * Between BeginWalk and EndWalk the new set is only noted in the entity's Thing and the entity is
 * queued; EndWalk then applies what no outer walk still covers. The order of places, rows, queue
 * and names is part of the prediction, so the order of steps matters throughout.
 */
namespace Tests;

using static FlowTest;

/// <summary>What an entity of the model can carry.</summary>
[Flags]
enum Types
{
    None,
    /// <summary>
    /// Marks come first: Update takes Created away and destroys what carries Destroy, and
    /// PostUpdate takes away the marks that Raise has noted.
    /// </summary>
    Created = 1 << 0,
    Destroy = 1 << 1,
    PositionAdded = 1 << 2,
    PositionChanged = 1 << 3,
    PositionRemoved = 1 << 4,
    IsOpenChanged = 1 << 5,
    Position = 1 << 6,
    Size = 1 << 7,
    InStorage = 1 << 8,
    IsOpen = 1 << 9,
    Sign = 1 << 10,
    Name = 1 << 11,
    Goal = 1 << 12,
}

/// <summary>
/// What a world is expected to hold, in plain lists and dictionaries: entities stand in rows by their set of types, the
/// sets in the order in which they came up. While a walk runs, changes of types wait as the set that an entity is to
/// have.
/// </summary>
sealed class WorldModel
{
    /// <summary>
    /// Age is the index in places, by which IsCovered tells whether the set existed when a walk
    /// began. The place for entities created in a walk has -1 and is in no list.
    /// </summary>
    sealed record Place(Types Types, int Age)
    {
        public readonly List<Entity> Rows = [];
        public bool Has(Types type) => Types.HasFlag(type);
    }

    sealed class Thing(Place place)
    {
        public Place Place = place;
        public Dictionary<Types, object?> Values = [];
        /// <summary>
        /// The set due once the walk is over, or null while no change of types waits.
        /// </summary>
        public Types? Later;
        /// <summary>
        /// Values of types that Place lacks; those of types it has are written straight to Values.
        /// </summary>
        public Dictionary<Types, object?> LaterValues = [];
        public bool IsDoomed;
        public bool IsQueued;
        public Types Types => Later ?? Place.Types;
    }

    /// <summary>
    /// Only ever grows, so that an Age stays valid and Find keeps its order.
    /// </summary>
    readonly List<Place> places = [];
    readonly Dictionary<Types, Place> placesByTypes = [];
    /// <summary>
    /// Being outside places, it hides its entities from Find until EndWalk moves them.
    /// </summary>
    readonly Place createdInWalk = new(Types.Created, -1);
    readonly Dictionary<Entity, Thing> things = [];
    readonly List<(Func<Types, bool>? Filter, int Places)> walks = [];
    readonly List<Entity> queue = [];
    readonly List<Types> raised = [];

    public WorldModel() => PlaceOf(Types.Created);

    /// <summary>How many errors the world is to have logged.</summary>
    public int Errors;

    /// <summary>Entities outside storage by their name, in the order in which they came.</summary>
    public readonly Dictionary<string, List<Entity>> Names = [];

    public bool Exists(Entity entity) => things.ContainsKey(entity);
    public bool Has(Entity entity, Types type) => Exists(entity) && things[entity].Types.HasFlag(type);

    /// <summary>
    /// Goes by the place, not by the waiting set: a type removed during a walk can still be read
    /// here, while Has already denies it.
    /// </summary>
    public bool TryGet(Entity entity, Types type, out object? value)
    {
        value = null;
        return things.TryGetValue(entity, out var thing)
            && (thing.Place.Has(type) ? thing.Values : thing.LaterValues).TryGetValue(type, out value);
    }

    /// <summary>
    /// Returns a new list, so callers may move entities while they go through it.
    /// </summary>
    public List<Entity> Find(Func<Types, bool> filter) =>
        [.. places.Where(place => filter(place.Types)).SelectMany(place => place.Rows)];

    /// <summary>Whether a loop that reads these components still comes by.</summary>
    public bool IsReadable(Entity entity, Types types) => Exists(entity) && things[entity].Place.Has(types);

    public void Create(Entity entity)
    {
        var place = walks.Count > 0 ? createdInWalk : PlaceOf(Types.Created);
        things.Add(entity, new Thing(place));
        place.Rows.Add(entity);
    }

    public void Copy(Entity entity, Entity source, Kind[] kinds)
    {
        Create(entity);
        if (!things.TryGetValue(source, out var thing))
            return;
        // Takes what the source's place holds, not what waits for it. If the source is gone, the
        // new entity stays bare.
        foreach (var kind in kinds)
            if (thing.Place.Has(kind.Type))
                Add(entity, kind, thing.Values[kind.Type]);
        if (thing.Place.Has(Types.Goal))
            foreach (var element in (List<int>)thing.Values[Types.Goal]!)
                Insert(entity, Count(entity), element);
    }

    public void Destroy(Entity entity)
    {
        if (!Exists(entity))
            Errors++;
        else if (walks.Count > 0)
            Queue(entity).IsDoomed = true;
        else
            DestroyNow(entity);
    }

    public void Add(Entity entity, Kind kind, object? value)
    {
        if (!things.TryGetValue(entity, out var thing))
            return;
        // Types includes what waits, so adding twice within one walk is an error too; the second
        // value still wins.
        if (thing.Types.HasFlag(kind.Type))
        {
            Errors++;
            Replace(entity, kind, value);
            return;
        }
        AddValue(entity, kind.Type, value, kind.Added);
    }

    public void Set(Entity entity, Kind kind, object? value)
    {
        if (!Exists(entity))
            Errors++;
        else if (Has(entity, kind.Type))
            Replace(entity, kind, value);
        else
            Add(entity, kind, value);
    }

    public void Remove(Entity entity, Types type, Types removed = 0)
    {
        if (!Exists(entity))
            return;
        // Queued even if the type turns out to be missing, because the first call fixes the
        // entity's turn in EndWalk.
        if (walks.Count > 0)
            Queue(entity);
        if (!Has(entity, type))
            return;
        // The mark follows as a second change. Without a walk, Position and Size become Size, then
        // Size with PositionRemoved, and both sets come up in that order.
        Change(entity, things[entity].Types & ~type);
        if (removed != 0)
            Raise(entity, removed);
    }

    public void Raise(Entity entity, Types type)
    {
        if (!Exists(entity))
            return;
        Change(entity, things[entity].Types | type);
        if (type != Types.Destroy && !raised.Contains(type))
            raised.Add(type);
    }

    public int Count(Entity entity) => TryGet(entity, Types.Goal, out var list) ? ((List<int>)list!).Count : 0;

    public void Insert(Entity entity, int index, int element)
    {
        if (!Exists(entity))
            return;
        // Also true if the goals were removed earlier in this walk; AddValue then replaces the old
        // list with an empty one.
        if (!Has(entity, Types.Goal))
            AddValue(entity, Types.Goal, new List<int>(), 0);
        TryGet(entity, Types.Goal, out var list);
        ((List<int>)list!).Insert(index, element);
    }

    /// <summary>
    /// The entity must have goals. Taking the last one removes the type as well.
    /// </summary>
    public void RemoveAt(Entity entity, int index)
    {
        TryGet(entity, Types.Goal, out var list);
        ((List<int>)list!).RemoveAt(index);
        if (((List<int>)list).Count == 0)
            Remove(entity, Types.Goal);
    }

    /// <summary>
    /// A null filter covers no place, but changes wait all the same.
    /// </summary>
    public void BeginWalk(Func<Types, bool>? filter) => walks.Add((filter, places.Count));

    public void EndWalk()
    {
        walks.RemoveAt(walks.Count - 1);
        foreach (var entity in queue.ToArray())
        {
            var thing = things[entity];
            // An entity keeps waiting if it was created in a walk and one still runs, or if an
            // outer walk covers its place or its target. With an outer walk begun at 3 places, a
            // target of age 3 came up later and doesn't hold it back.
            if (thing.Place == createdInWalk && walks.Count > 0 || IsCovered(thing.Place)
                || walks.Count > 0 && !thing.IsDoomed && thing.Later != null && IsCovered(PlaceOf(thing.Later.Value)))
                continue;
            queue.Remove(entity);
            thing.IsQueued = false;
            var (later, values) = (thing.Later, thing.LaterValues);
            (thing.Later, thing.LaterValues) = (null, []);
            if (thing.IsDoomed)
                DestroyNow(entity);
            else if (later != null && later != thing.Place.Types)
                Move(entity, PlaceOf(later.Value), values);
        }
        // Taken from the end: A, B and C, created in the walk and left untouched, arrive as C, B,
        // A.
        if (walks.Count == 0)
            while (createdInWalk.Rows.Count > 0)
                Move(createdInWalk.Rows[^1], PlaceOf(Types.Created), []);
    }

    public void Update()
    {
        Pass(Types.Destroy, Destroy);
        Pass(Types.Created, entity => Remove(entity, Types.Created));
    }

    public void PostUpdate()
    {
        if (raised.Count == 0)
            return;
        // As a walk, this collects the changes: an entity with both PositionAdded and
        // PositionChanged moves once, without a set in between coming up.
        BeginWalk(null);
        foreach (var type in raised)
            foreach (var entity in Find(types => types.HasFlag(type)))
                Change(entity, things[entity].Types & ~type);
        raised.Clear();
        EndWalk();
    }

    public void Clear()
    {
        if (walks.Count > 0)
        {
            Errors++;
            return;
        }
        things.Clear();
        Names.Clear();
        raised.Clear();
        // The places themselves stay, and with them the order in which the sets came up. The queue
        // is already empty when no walk runs.
        foreach (var place in places)
            place.Rows.Clear();
    }

    void Pass(Types type, Action<Entity> action)
    {
        var entities = Find(types => types.HasFlag(type));
        if (entities.Count == 0)
            return;
        BeginWalk(types => types.HasFlag(type));
        entities.ForEach(action);
        EndWalk();
    }

    void AddValue(Entity entity, Types type, object? value, Types added)
    {
        var thing = things[entity];
        if (walks.Count == 0)
        {
            // Asked for even if the entity goes straight on to the set with the mark: Created with
            // Position has to come up before Created with Position and PositionAdded.
            var target = PlaceOf(thing.Types | type);
            Move(entity, added == 0 ? target : PlaceOf(target.Types | added), new() { [type] = value });
        }
        else
        {
            Queue(entity);
            // The type was removed earlier in this walk but the place still has it, so TryGet will
            // look in Values.
            if (thing.Place.Has(type))
                Write(entity, type, value);
            else
                thing.LaterValues[type] = value;
            Change(entity, thing.Types | type);
        }
        if (added != 0)
            Raise(entity, added);
    }

    void Replace(Entity entity, Kind kind, object? value)
    {
        if (things[entity].Place.Has(kind.Type))
            Write(entity, kind.Type, value);
        else
            things[entity].LaterValues[kind.Type] = value;
        if (kind.Changed != 0)
            Raise(entity, kind.Changed);
    }

    void Write(Entity entity, Types type, object? value)
    {
        var isKey = type == Types.Name && IsNamed(things[entity].Place);
        // Forget finds the list by the old name, so it must run before the value is overwritten.
        // Note appends, so even an equal name sends the entity to the end of its list.
        if (isKey)
            Forget(entity);
        things[entity].Values[type] = value;
        if (isKey)
            Note(entity);
    }

    void Change(Entity entity, Types types)
    {
        if (walks.Count > 0)
            Queue(entity).Later = types;
        else
            Move(entity, PlaceOf(types), []);
    }

    void Move(Entity entity, Place target, Dictionary<Types, object?> values)
    {
        var thing = things[entity];
        var source = thing.Place;
        if (target == source)
            return;
        // A move between two named places leaves the order in Names alone. Forget comes before the
        // name may be dropped, Note after it is in place.
        if (IsNamed(source) && !IsNamed(target))
            Forget(entity);
        Leave(entity);
        target.Rows.Add(entity);
        thing.Place = target;
        foreach (var (type, value) in values)
            if (!source.Has(type))
                thing.Values[type] = value;
        foreach (var type in thing.Values.Keys.ToArray())
            if (!target.Has(type))
                thing.Values.Remove(type);
        if (IsNamed(target) && !IsNamed(source))
            Note(entity);
    }

    void DestroyNow(Entity entity)
    {
        if (IsNamed(things[entity].Place))
            Forget(entity);
        Leave(entity);
        things.Remove(entity);
    }

    /// <summary>The last one takes the free row.</summary>
    void Leave(Entity entity)
    {
        var rows = things[entity].Place.Rows;
        // From A, B, C without A remains C, B; the last one simply goes.
        rows[rows.IndexOf(entity)] = rows[^1];
        rows.RemoveAt(rows.Count - 1);
    }

    Thing Queue(Entity entity)
    {
        if (!things[entity].IsQueued)
            queue.Add(entity);
        things[entity].IsQueued = true;
        return things[entity];
    }

    bool IsCovered(Place place) => walks.Any(walk => place.Age < walk.Places && walk.Filter?.Invoke(place.Types) == true);

    /// <summary>
    /// Asking is enough to make a set come up, and that settles its age for good.
    /// </summary>
    Place PlaceOf(Types types)
    {
        if (!placesByTypes.TryGetValue(types, out var place))
        {
            placesByTypes.Add(types, place = new Place(types, places.Count));
            places.Add(place);
        }
        return place;
    }

    static bool IsNamed(Place place) => place.Has(Types.Name) && !place.Has(Types.InStorage);

    void Note(Entity entity)
    {
        var name = ((Name)things[entity].Values[Types.Name]!).Text;
        if (!Names.TryGetValue(name, out var list))
            Names.Add(name, list = []);
        list.Add(entity);
    }

    void Forget(Entity entity)
    {
        var name = ((Name)things[entity].Values[Types.Name]!).Text;
        Names[name].Remove(entity);
        // No name keeps an empty list.
        if (Names[name].Count == 0)
            Names.Remove(name);
    }
}
