namespace VazuZududuv;

// What stands on which cell, and where there is room for more.
public partial class Field
{
    const ushort EmptyEntityIndex = 65535;

    /// <summary>The objects on a cell, by their places in <see cref="_entities"/>. Hardly ever more than two share one.</summary>
    struct Item
    {
        public static readonly Item Empty = new() { Index1 = EmptyEntityIndex, Index2 = EmptyEntityIndex };

        public ushort Index1;
        public ushort Index2;
        public HashSet<ushort>? Indices;

        public readonly bool IsFree => Index1 == EmptyEntityIndex && Index2 == EmptyEntityIndex && Indices is not { Count: > 0 };

        public readonly bool Contains(ushort index) => index == Index1 || index == Index2 || Indices?.Contains(index) == true;

        public void Add(ushort index)
        {
            if (Index1 == EmptyEntityIndex)
                Index1 = index;
            else if (Index2 == EmptyEntityIndex)
                Index2 = index;
            else
                (Indices ??= []).Add(index);
        }

        public void Remove(ushort index)
        {
            if (Index1 == index)
                Index1 = EmptyEntityIndex;
            else if (Index2 == index)
                Index2 = EmptyEntityIndex;
            else
                Indices?.Remove(index);
        }
    }

    /// <summary>What the kind of an object allows it.</summary>
    /// <param name="CanAddToOlimp">It may stand on the hill that is kept for decorations.</param>
    public readonly record struct AddEntityInfo(bool CanAddToOlimp);

    /// <summary>An object keeps its place here while it stands on the field. The null entity marks a free one.</summary>
    readonly List<Entity> _entities = [];
    int _freePlaces;
    Grid<Item> _field;

    public CellRect GetBounds() => _field.Bounds;

    /// <summary>Puts the object's footprint into the grid.</summary>
    public void AddEntity(Entity entity)
    {
        if (!entity.Match(out Position position, out Size size))
            return;
        if (TakePlace(entity) is not (>= 0 and < EmptyEntityIndex and var index))
            return;

        for (var x = position.x; x < position.x + size.x; x++)
            for (var y = position.y; y < position.y + size.y; y++)
            {
                var item = _field[x, y];
                item.Add((ushort)index);
                _field[x, y] = item;
                fieldPathCost[x, y] = NotComputed;
            }
        entity.Set(new Zone(GetZone(position)));
    }

    int TakePlace(Entity entity)
    {
        if (_freePlaces > 0 && _entities.IndexOf(Entity.Null) is >= 0 and var free)
        {
            _freePlaces--;
            _entities[free] = entity;
            return free;
        }
        if (_entities.Count >= EmptyEntityIndex)
        {
            Log.Error("The field can't hold any more objects.");
            return -1;
        }
        _entities.Add(entity);
        return _entities.Count - 1;
    }

    /// <summary>Takes the object's footprint out of the grid.</summary>
    public void RemoveFromField(Entity entity)
    {
        if (entity.Match(out Position position, out Size size))
            RemoveFromField(entity, position, size);
    }

    void RemoveFromField(Entity entity, Cell position, Cell size)
    {
        var index = _entities.IndexOf(entity);
        if (index < 0)
            return;
        _entities[index] = Entity.Null;
        _freePlaces++;
        // Whatever takes the place next has a price of its own.
        ResetEntityCostWithObstacles(index);
        for (var x = position.X; x < position.X + size.X; x++)
            for (var y = position.Y; y < position.Y + size.Y; y++)
            {
                var item = _field[x, y];
                item.Remove((ushort)index);
                _field[x, y] = item;
                fieldPathCost[x, y] = NotComputed;
            }
    }

    /// <summary>Fills the grid. What has no place in it goes to the player's storage instead of getting lost.</summary>
    void AddAllEntities(World world)
    {
        var hasStored = false;
        world.Group<Position, Without<SellView>, Without<Fog>>().ForeachDeprecated<Position>((entity, position) =>
        {
            if (!entity.Match(out Size size) || size.x < 1 || size.y < 1 || entity.Has<NotMovable>() || Overlaps(position, size))
            {
                AddEntity(entity);
                return;
            }
            entity.Set(new InStorage());
            entity.Set(new DisableView());
            entity.Remove<Position>();
            hasStored = true;
        });
        if (hasStored)
            Analytics.Exception("Field entity put into storage");
    }

    static bool Overlaps(Cell position, Cell size) =>
        position.X < FieldBounds.MaxX && position.Y < FieldBounds.MaxY && position.X + size.X > FieldBounds.X && position.Y + size.Y > FieldBounds.Y;

    /// <summary>Destroys an object with all that belongs to it and takes it off the field.</summary>
    public void DestroyEntity(Entity entity, bool immediately)
    {
        if (entity.Match(out Obstacle obstacle) && obstacle.Type is ObstacleType.Chest or ObstacleType.Present)
            Game.Settings.Sounds.Game.RemoveChestWithKey.Play(fadeIn: true);
        DestroyWithChildren(entity, immediately);
    }

    /// <summary>False for one of the buildings without which no game can go on: it stays.</summary>
    bool DestroyWithChildren(Entity entity, bool immediately)
    {
        // Read before it is gone.
        var stands = entity.Match(out Position position, out Size size);
        var children = entity.Children.ToList();
        if (!entity.SafeDestroy(immediately))
            return false;
        foreach (var child in children)
            child.SafeDestroy(immediately);
        if (stands)
            RemoveFromField(entity, position, size);
        return true;
    }

    /// <summary>The first object on the cell, or the null entity.</summary>
    public Entity GetEntity(Cell cell)
    {
        var item = _field[cell];
        if (item.Index1 != EmptyEntityIndex)
            return _entities[item.Index1];
        if (item.Index2 != EmptyEntityIndex)
            return _entities[item.Index2];
        if (item.Indices != null)
            foreach (var index in item.Indices)
                return _entities[index];
        return default;
    }

    /// <summary>Adds everything on the cell to the list.</summary>
    public void GetEntities(Cell cell, List<Entity> entities)
    {
        var item = _field[cell];
        if (item.Index1 != EmptyEntityIndex)
            entities.Add(_entities[item.Index1]);
        if (item.Index2 != EmptyEntityIndex)
            entities.Add(_entities[item.Index2]);
        if (item.Indices != null)
            foreach (var index in item.Indices)
                entities.Add(_entities[index]);
    }

    /// <summary>How many of the same kind there are in the world, wherever they are.</summary>
    public int GetObjectCount(Entity entity) => entity.Match(out Settings settings) ? GetObjectCount(settings) : 0;

    public int GetObjectCount(Settings settings)
    {
        var count = 0;
        if (_world != null)
            foreach (var (_, found) in _world.Group<Settings>().Enumerate<Settings>())
                if (found == settings)
                    count++;
        return count;
    }

    /// <summary>How many with this id stand in the zone.</summary>
    public int GetObjectCount(ZoneType zone, ID id)
    {
        var name = id.Value.ToLowerInvariant();
        var count = 0;
        foreach (var entity in _entities)
            if (entity.Match(out ID found, out Zone place) && found.Value == name && place.Type == zone)
                count++;
        return count;
    }

    public ZoneType GetZone(Cell cell) => _zonesGrid[cell];

    public AddEntityInfo GetAddEntityInfo(Entity entity) => new(entity.Has<DecorBalance>());

    /// <summary>The footprint fits with its first cell here: free, in reach, out of the cloud.</summary>
    public bool CanAddEntity(Cell cell, Cell size, AddEntityInfo info)
    {
        for (var x = cell.X; x < cell.X + size.X; x++)
            for (var y = cell.Y; y < cell.Y + size.Y; y++)
            {
                var at = new Cell(x, y);
                if (!_availabilityCells[at] || !_field[at].IsFree || !IsReachable(at) || IsUnderFog(at)
                    || !info.CanAddToOlimp && GetZone(at) == ZoneType.ZoneOlimp)
                    return false;
            }
        return true;
    }

    /// <summary>The object fits where it stands, or where it is being moved to.</summary>
    public bool CanAddEntity(Entity entity)
    {
        if (!entity.Match(out Size size))
            return false;
        if (entity.Match(out Move move))
            return CanAddEntity(move.Position, HeldSize(entity, size), GetAddEntityInfo(entity));
        return entity.Match(out Position position) && CanAddEntity(position, size, GetAddEntityInfo(entity));
    }

    public bool CanAddMovingEntity() => CanAddEntity(_movingEntity);

    /// <summary>For what finds its place by itself. The cells of a lifted object look free, but it may come back to them.</summary>
    internal bool HasRoomFor(Cell cell, Cell size, AddEntityInfo info) =>
        CanAddEntity(cell, size, info)
        && !(_movingEntity.Match(out Position kept, out Size keptSize)
            && cell.X < kept.x + keptSize.x && kept.x < cell.X + size.X && cell.Y < kept.y + keptSize.y && kept.y < cell.Y + size.Y);

    /// <summary>The place goes to a cell drawn from those of the zone on which the footprint fits.</summary>
    public bool TryGetRandomFreePosition(Entity entity, ZoneType zone, Cell size, out Cell cell, Func<Cell, bool>? filter = null)
    {
        cell = default;
        if (zone == ZoneType.None || !_zonesCells.TryGetValue(zone, out var cells))
            return false;
        var info = GetAddEntityInfo(entity);
        var first = Engine.Dice.Int(0, cells.Count);
        for (var i = 0; i < cells.Count; i++)
            if (cells[(first + i) % cells.Count] is var found && HasRoomFor(found, size, info) && filter?.Invoke(found) != false)
            {
                cell = found;
                return true;
            }
        return false;
    }

    /// <summary>The nearest cell that passes the filter and from which the footprint fits; false when there is none.</summary>
    public bool TryGetNearestFreePosition(Entity entity, Cell start, Cell size, Func<Cell, bool> filter, out Cell cell) =>
        _waveFinder.TryGetNearestFreePosition(entity, start, size, filter, out cell);

    /// <summary>The nearest free cell that passes the filter, or the start.</summary>
    public Cell GetNearestFreePosition(Entity entity, Cell start, Func<Cell, bool>? filter)
    {
        if (!_waveFinder.TryGetNearestFreePosition(entity, start, new Cell(1, 1), filter, out var cell))
            Log.Warning("Cannot Find Free Place");
        return cell;
    }

    /// <summary>The nearest cell from which the whole object fits, or the start.</summary>
    public Cell TryGetFreePosition(Entity entity, Cell start) =>
        entity.Match(out Size size) ? _waveFinder.GetNearestFreePosition(entity, start, size, null) : start;
}
