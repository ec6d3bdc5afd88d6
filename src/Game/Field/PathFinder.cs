namespace VazuZududuv;

/// <summary>
/// Searches a rectangle of cells, from side to side, for the cheapest way. It keeps its tables, so that a search
/// allocates nothing.
/// </summary>
/// <remarks>Steps are priced by a cost of entering a cell or, where the way in matters, by a map from cell to cell. A
/// negative price is a wall.</remarks>
public sealed class PathFinder
{
    /// <summary>The order decides between ways that cost the same.</summary>
    static readonly Cell[] RectangleAdjacent1 = [new(-1, 0), new(1, 0), new(0, 1), new(0, -1)];

    readonly PriorityQueue _queue = new();
    PathNode[] _nodes = [];
    CellRect _rect;
    int _search;
    Func<Cell, long>? _getCostFunc;
    Func<Cell, Cell, long>? _mapFunc;

    /// <summary>All zero when the search failed.</summary>
    public readonly record struct Result(bool IsSuccess, Cell Start, Cell End, long Cost);

    struct PathNode
    {
        /// <summary>The search that reached the cell last.</summary>
        public int Search;
        public long CostFromStart;
        public long LenFromStart;

        /// <summary>Where the way came from; a start is its own parent.</summary>
        public Cell Parent;
    }

    /// <param name="path">Gets the cells after the start up to the end. It stays as it is when there is no way.</param>
    public Result FindPath(CellRect rect, Func<Cell, long>? getCost, Func<Cell, Cell, long>? map, Cell start, Cell end, List<Cell>? path)
    {
        if (!rect.Contains(end))
            return default;
        Init(rect, getCost, map);
        AddStartPoint(start);
        return Search(end, null, long.MaxValue, path);
    }

    /// <summary>Goes from the starts outward to the first cell that meets the condition, in at most so many steps.</summary>
    public Result FindPaths(
        CellRect rect, Func<Cell, long>? getCost, Func<Cell, Cell, long>? map, List<Cell> starts, Func<Cell, bool> endCondition, long maxLen, List<Cell>? path)
    {
        Init(rect, getCost, map);
        AddStartPoints(starts);
        return Search(default, endCondition, maxLen, path);
    }

    /// <summary>The cells that a step leads to, as offsets. They are the same everywhere.</summary>
    public static ReadOnlySpan<Cell> GetAdjacent(Cell cell) => RectangleAdjacent1;

    /// <summary>The steps between two cells when nothing is in the way.</summary>
    public static long GetTraversalCost(Cell from, Cell to) => Math.Abs((long)to.X - from.X) + Math.Abs((long)to.Y - from.Y);

    long GetCost(Cell from, Cell to) => _mapFunc != null ? _mapFunc(from, to) : _getCostFunc!(to);

    /// <summary>Begins a search. Nothing is cleared: what an earlier one left in the nodes bears its number.</summary>
    void Init(CellRect rect, Func<Cell, long>? getCost, Func<Cell, Cell, long>? map)
    {
        (_getCostFunc, _mapFunc) = (getCost, map);
        if (rect.Width != _rect.Width || rect.Height != _rect.Height)
            _nodes = new PathNode[rect.Width * rect.Height];
        _rect = rect;
        _search++;
        _queue.Clear();
    }

    void AddStartPoints(List<Cell> starts)
    {
        foreach (var start in starts)
            AddStartPoint(start);
    }

    void AddStartPoint(Cell start)
    {
        if (!_rect.Contains(start))
            return;
        _queue.Enqueue(start, 0);
        NodeAt(start) = new PathNode { Search = _search, Parent = start };
    }

    ref PathNode NodeAt(Cell cell) => ref _nodes[(cell.X - _rect.X) * _rect.Height + cell.Y - _rect.Y];

    Result Search(Cell end, Func<Cell, bool>? endCondition, long maxLen, List<Cell>? path)
    {
        while (_queue.Count > 0)
        {
            var current = _queue.Dequeue();
            var node = NodeAt(current);
            if (endCondition?.Invoke(current) ?? current == end)
                return new Result(true, Trace(current, path), current, node.CostFromStart);

            var length = node.LenFromStart + 1;
            if (length > maxLen)
                continue;
            foreach (var offset in GetAdjacent(current))
            {
                var next = new Cell(current.X + offset.X, current.Y + offset.Y);
                if (!_rect.Contains(next))
                    continue;
                var step = GetCost(current, next);
                if (step < 0)
                    continue;
                var cost = node.CostFromStart + step;
                ref var reached = ref NodeAt(next);
                if (reached.Search == _search && cost >= reached.CostFromStart)
                    continue;
                reached = new PathNode { Search = _search, CostFromStart = cost, LenFromStart = length, Parent = current };
                _queue.Enqueue(next, endCondition == null ? cost + GetTraversalCost(next, end) : cost);
            }
        }
        return default;
    }

    /// <summary>Follows the way back to its start.</summary>
    Cell Trace(Cell end, List<Cell>? path)
    {
        path?.Clear();
        var cell = end;
        for (var parent = NodeAt(cell).Parent; parent != cell; parent = NodeAt(cell).Parent)
        {
            path?.Add(cell);
            cell = parent;
        }
        path?.Reverse();
        return cell;
    }

    /// <summary>
    /// Gives out the cell of least priority. Which of several equals comes first is settled by the heap, and walkers
    /// rely on it: the same field gives the same way.
    /// </summary>
    public sealed class PriorityQueue
    {
        (long Priority, Cell Value)[] _data = new (long, Cell)[64];

        public int Count { get; private set; }

        public void Clear() => Count = 0;

        public void Enqueue(Cell value, long priority)
        {
            if (Count == _data.Length)
                Array.Resize(ref _data, Count * 2);
            var index = Count++;
            while (index > 0 && priority < _data[(index - 1) / 2].Priority)
            {
                _data[index] = _data[(index - 1) / 2];
                index = (index - 1) / 2;
            }
            _data[index] = (priority, value);
        }

        public Cell Dequeue()
        {
            var first = _data[0].Value;
            var moved = _data[--Count];
            var index = 0;
            for (var child = 1; child < Count; child = 2 * index + 1)
            {
                if (child + 1 < Count && _data[child + 1].Priority < _data[child].Priority)
                    child++;
                if (moved.Priority <= _data[child].Priority)
                    break;
                _data[index] = _data[child];
                index = child;
            }
            _data[index] = moved;
            return first;
        }
    }
}
