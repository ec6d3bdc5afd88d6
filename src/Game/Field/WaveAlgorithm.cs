namespace VazuZududuv;

/// <summary>Looks for a place on the field, from a cell outward.</summary>
public sealed class WaveAlgorithm
{
    static readonly Func<Cell, long> GetStaticCost = static _ => 1;

    readonly Field _field;
    readonly Func<Cell, bool> _isEnd;
    readonly List<Cell> _startPositions = [default];
    Cell _nearestSize;
    Field.AddEntityInfo _nearestInfo;
    Func<Cell, bool>? _filter;

    public WaveAlgorithm(Field field)
    {
        _field = field;
        _isEnd = IsEnd;
    }

    /// <summary>
    /// The cell with the fewest steps from the start on which the footprint fits. Without any it is the start itself or,
    /// when that lies outside the field, the field's middle.
    /// </summary>
    public Cell GetNearestFreePosition(Entity entity, Cell start, Cell size, Func<Cell, bool>? filter)
    {
        TryGetNearestFreePosition(entity, start, size, filter, out var cell);
        return cell;
    }

    /// <summary>The same, and false when the footprint fits nowhere.</summary>
    public bool TryGetNearestFreePosition(Entity entity, Cell start, Cell size, Func<Cell, bool>? filter, out Cell cell)
    {
        var bounds = Field.FieldBounds;
        cell = bounds.Contains(start) ? start : new Cell((int)(bounds.X + bounds.Width * 0.5f), (int)(bounds.Y + bounds.Height * 0.5f));
        _startPositions[0] = cell;
        (_nearestSize, _nearestInfo, _filter) = (size, _field.GetAddEntityInfo(entity), filter);

        var result = _field.PathFinder.FindPaths(_field.GetBounds(), GetStaticCost, null, _startPositions, _isEnd, long.MaxValue, null);
        if (result.IsSuccess)
            cell = result.End;
        return result.IsSuccess;
    }

    bool IsEnd(Cell cell) => _field.HasRoomFor(cell, _nearestSize, _nearestInfo) && (_filter == null || _filter(cell));

    /// <summary>The first cell in reach on the rings round the start, which itself doesn't count.</summary>
    /// <param name="radius">The ring at which to stop; below 0 as far as the field goes.</param>
    /// <param name="distance">-1 when there is none, and the start is returned.</param>
    public Cell GetNearestReachablePosition(Cell start, int radius, out int distance)
    {
        var bounds = Field.FieldBounds;
        var limit = radius >= 0 ? radius : Math.Max(bounds.Width, bounds.Height);
        for (distance = 1; distance < limit; distance++)
        {
            // Each side of the ring together with the one across: first lower left and upper right, with their corners.
            for (var step = 0; step <= distance; step++)
                if (TryBoth(start, new Cell(step - distance, -step), out var found))
                    return found;
            for (var step = 1; step < distance; step++)
                if (TryBoth(start, new Cell(-step, distance - step), out var found))
                    return found;
        }
        distance = -1;
        return start;
    }

    bool TryBoth(Cell start, Cell offset, out Cell found)
    {
        found = new Cell(start.X + offset.X, start.Y + offset.Y);
        if (_field.IsReachable(found))
            return true;
        found = new Cell(start.X - offset.X, start.Y - offset.Y);
        return _field.IsReachable(found);
    }
}
