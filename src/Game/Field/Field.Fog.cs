namespace VazuZududuv;

// The clouds over what the player has not opened yet.
public partial class Field
{
    /// <summary>How many clouds lie over each cell.</summary>
    Grid<ushort> _fogGrid;

    /// <summary>Counts the clouds over every cell anew. Those that can be reached already go.</summary>
    public void InitializeFog()
    {
        if (_world == null)
        {
            Analytics.Exception("World is not assigned");
            return;
        }
        _fogGrid = new Grid<ushort>(FieldBounds);
        _world.Group<Fog>().ForeachDeprecated<Position, Size>((fog, position, size) =>
        {
            if (IsReachable(fog))
                Destroy(fog);
            else
                CountFog(position, size, 1);
        });
    }

    /// <summary>Lifts a cloud.</summary>
    public void RemoveFog(Entity entity)
    {
        if (!entity.Has<Fog>() || !entity.Match(out Position position, out Size size))
            return;
        CountFog(position, size, -1);
        entity.SafeDestroy(immediately: false);
    }

    void CountFog(Position position, Size size, int change)
    {
        for (var x = position.x; x < position.x + size.x; x++)
            for (var y = position.y; y < position.y + size.y; y++)
                _fogGrid[x, y] = (ushort)Math.Max(_fogGrid[x, y] + change, 0);
    }

    public bool IsUnderFog(Cell cell) => _fogGrid[cell] != 0;

    /// <summary>A part of the object is under cloud.</summary>
    public bool IsUnderFog(Entity entity) => HasCell(entity, underFog: true);

    /// <summary>All of the object is under cloud.</summary>
    public bool IsUnderFogFull(Entity entity) => entity.Has<Position>() && !HasCell(entity, underFog: false);

    bool HasCell(Entity entity, bool underFog)
    {
        if (!entity.Match(out Position position))
            return false;
        if (!entity.Match(out Size size))
            return IsUnderFog(position) == underFog;
        for (var x = position.x; x < position.x + size.x; x++)
            for (var y = position.y; y < position.y + size.y; y++)
                if (IsUnderFog(new Cell(x, y)) == underFog)
                    return true;
        return false;
    }
}
