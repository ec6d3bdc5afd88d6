/*
 * Floods the field from the rims of the start areas, one side step at a time, to learn which cells
 * can be walked to. UpdateReachable seeds a shared wave list, either from the roots after wiping
 * the grid or from reached cells around a removed obstacle, and then spreads it over available,
 * walkable cells. A partial update only adds reached cells, so anything that newly blocks the way
 * needs a full one. Queries read the resulting grid, and answers per object are kept until the
 * next update.
 */
using System.Runtime.CompilerServices;

namespace VazuZududuv;

// Where one can get to from the island's start areas.
public partial class Field
{
    /// <summary>
    /// No diagonals: cells that touch only at a corner don't connect.
    /// </summary>
    static readonly Cell[] StepOffsets = [new(0, 1), new(1, 0), new(0, -1), new(-1, 0)];

    static int _reachabilityCount;

    readonly Dictionary<Entity, bool> _reachableEntities = [];
    /// <summary>
    /// Serves as a queue that is read by index and never shortened during a search.
    /// </summary>
    readonly List<Cell> _searchWave = [];
    BitGrid _reachableCells;

    /// <summary>Another number after every <see cref="UpdateReachable"/>, on whichever field.</summary>
    public int Reachability { get; private set; }

    /// <summary>
    /// Finds out anew which cells can be reached: all of them, or only what a removed obstacle has opened.
    /// </summary>
    // Left to the runtime, its long loop would be compiled anew in the middle of some frame.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void UpdateReachable(bool fullUpdate, Cell position = default, Cell obstacleSize = default)
    {
        _reachableEntities.Clear();
        _searchWave.Clear();
        if (fullUpdate)
            StartFromRoots();
        else
            StartFromObstacle(position, obstacleSize);

        // Count is read anew on each turn because Reach appends while the loop runs. It ends
        // because a cell joins the wave only once.
        for (var i = 0; i < _searchWave.Count; i++)
            foreach (var offset in StepOffsets)
            {
                var cell = new Cell(_searchWave[i].X + offset.X, _searchWave[i].Y + offset.Y);
                if (!_reachableCells[cell] && _availabilityCells[cell] && IsEntityWalkable(GetEntity(cell)))
                    Reach(cell);
            }
        Reachability = ++_reachabilityCount;
        Events.Push(new ReachabilityUpdated());
    }

    void StartFromRoots()
    {
        ForgetPathCosts();
        var bounds = GetBounds();
        if (_reachableCells.Bounds != bounds)
            _reachableCells = new BitGrid(bounds, false);
        else
            _reachableCells.Fill(false);

        if (_world == null)
            return;
        // Rim cells count as reached without a walkability check. Of a 3x3 root that is eight
        // cells; the middle one is left to the wave.
        foreach (var (_, position, size) in _world.Group<PassabilityRoot>().Enumerate<Position, Size>())
            for (var x = position.x; x < position.x + size.x; x++)
                for (var y = position.y; y < position.y + size.y; y++)
                    if (x == position.x || y == position.y || x == position.x + size.x - 1 || y == position.y + size.y - 1)
                        Reach(new Cell(x, y));
    }

    void StartFromObstacle(Cell position, Cell size)
    {
        if (size.X == 0 || size.Y == 0)
            size = new Cell(1, 1);
        // The obstacle must already be off the field, since the wave looks at what stands there
        // now. For one cell at (5, 5) the ring runs from 4 to 6 both ways. With no reached cell in
        // it, nothing opens.
        for (var x = position.X - 1; x <= position.X + size.X; x++)
            for (var y = position.Y - 1; y <= position.Y + size.Y; y++)
            {
                var cell = new Cell(x, y);
                if (Contains(cell, position, size))
                    ForgetPathCost(cell);
                else if (_reachableCells[cell])
                    _searchWave.Add(cell);
            }
    }

    void Reach(Cell cell)
    {
        // Marking and queueing go together, which keeps duplicates out of the wave.
        if (_reachableCells[cell])
            return;
        _reachableCells[cell] = true;
        _searchWave.Add(cell);
    }

    static bool Contains(Cell cell, Cell position, Cell size) =>
        cell.X >= position.X && cell.Y >= position.Y && cell.X < position.X + size.X && cell.Y < position.Y + size.Y;

    /// <summary>Whoever walks gets past the object. At home nobody is stopped by a building.</summary>
    internal bool IsEntityWalkable(Entity entity)
    {
        if (entity.IsNull || entity.Has<Road>() || entity.Has<Walkable>() || entity.Has<Move>())
            return true;
        var isHome = Game.CurrentWorldType == WorldType.Home;
        if (isHome && (entity.Has<BuildingBalance>() || entity.Has<DecorBalance>()))
            return true;
        // With a LevelsCount of 3, level 2 still blocks and level 3 lets through. NotWalkable
        // counts only away from home.
        return entity.Match(out RestorableObjectBalance balance, out Level level)
            && (isHome || !entity.Has<NotWalkable>()) && level.Value >= balance.LevelsCount;
    }

    public bool IsReachable(Cell cell) => _reachableCells[cell];

    /// <summary>One can stand beside the object. The answer stays until the next <see cref="UpdateReachable"/>.</summary>
    public bool IsReachable(Entity entity)
    {
        if (!_reachableEntities.TryGetValue(entity, out var isReachable))
            _reachableEntities.Add(entity, isReachable = HasReachableSide(entity));
        return isReachable;
    }

    bool HasReachableSide(Entity entity)
    {
        if (!entity.Match(out Position position))
            return false;
        if (!entity.Match(out Size size))
            return IsReachable(position);
        // Corners don't count. An object of 2x1 at (5, 5) is reached from (5, 4), (6, 4), (5, 6),
        // (6, 6), (4, 5) or (7, 5).
        for (var x = position.x; x < position.x + size.x; x++)
            if (_reachableCells[x, position.y - 1] || _reachableCells[x, position.y + size.y])
                return true;
        for (var y = position.y; y < position.y + size.y; y++)
            if (_reachableCells[position.x - 1, y] || _reachableCells[position.x + size.x, y])
                return true;
        return false;
    }
}
