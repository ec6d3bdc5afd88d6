using Flow;

namespace VazuZududuv;

public partial class Field
{
    /// <summary>What the kind of an object allows it.</summary>
    /// <param name="CanAddToOlimp">It may stand on the Lid.</param>
    public readonly record struct AddEntityInfo(bool CanAddToOlimp);

    /// <summary>Where an island lies, in cells. Its map sets it.</summary>
    public static CellRect FieldBounds { get; private set; } = new(-30, -30, 59, 59);

    public CellRect GetBounds() => FieldBounds;

    /// <summary>Puts the object's footprint into the grid.</summary>
    public void AddEntity(Entity entity) { }

    /// <summary>Takes the object's footprint out of the grid.</summary>
    public void RemoveFromField(Entity entity) { }

    /// <summary>Destroys an object with all that belongs to it and takes it off the field.</summary>
    public void DestroyEntity(Entity entity, bool immediately) { }

    /// <summary>The first object on the cell, or the null entity.</summary>
    public Entity GetEntity(Cell cell) => default;

    /// <summary>Adds everything on the cell to the list.</summary>
    public void GetEntities(Cell cell, List<Entity> entities) { }

    /// <summary>How many of the same kind there are in the world, wherever they are.</summary>
    public int GetObjectCount(Entity entity) => 0;

    public int GetObjectCount(Settings settings) => 0;

    /// <summary>How many with this id stand in the zone.</summary>
    public int GetObjectCount(ZoneType zone, ID id) => 0;

    public ZoneType GetZone(Cell cell) => ZoneType.None;

    public AddEntityInfo GetAddEntityInfo(Entity entity) => new(entity.Has<DecorBalance>());

    /// <summary>The footprint fits with its first cell here: free, in reach, out of the cloud.</summary>
    public bool CanAddEntity(Cell cell, Cell size, AddEntityInfo info) => false;

    /// <summary>The object fits where it stands, or where it is being moved to.</summary>
    public bool CanAddEntity(Entity entity) => false;

    public bool CanAddMovingEntity() => false;

    public bool TryGetRandomFreePosition(Entity entity, ZoneType zone, Cell size, out Cell cell)
    {
        cell = default;
        return false;
    }

    /// <summary>The nearest free cell that passes the filter, or the start.</summary>
    public Cell GetNearestFreePosition(Entity entity, Cell start, Func<Cell, bool>? filter) => start;

    /// <summary>The nearest cell from which the whole object fits, or the start.</summary>
    public Cell TryGetFreePosition(Entity entity, Cell start) => start;
}
