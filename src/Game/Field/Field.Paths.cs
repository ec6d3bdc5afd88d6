namespace VazuZududuv;

// Ways over the field, and what lies in them.
public partial class Field
{
    readonly Func<Cell, bool> _isReachable;

    // Scratch lists of the searches below.
    readonly List<Cell> _passableStarts = [];
    readonly List<Cell> _tempPath = [];
    readonly List<Cell> _sideCells = [];
    readonly List<Cell> _startPositions = [];
    readonly Dictionary<Cell, Entity> _startPositionToEntity = [];
    readonly List<Entity> _entitiesInWay = [];

    /// <param name="path">Gets the cells after the start up to the end. It stays as it is when there is no way.</param>
    /// <param name="throughObstacles">Obstacles are in the way only as far as clearing them costs something.</param>
    /// <param name="throughLockByQuest">Also those that wait for a quest.</param>
    /// <param name="throughLockByLevel">Also those that need a higher player level.</param>
    /// <param name="excludeResources">What needs one of these is to be avoided.</param>
    public PathFinder.Result FindPath(
        Cell start, Cell end, List<Cell>? path, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excludeResources = null)
    {
        if (GetPathCost(end, throughObstacles, throughLockByQuest, throughLockByLevel, excludeResources) < 0)
            return default;
        var (cost, map) = InitPathFinder(throughObstacles, throughLockByQuest, throughLockByLevel, excludeResources);
        return PathFinder.FindPath(GetBounds(), cost, map, start, end, path);
    }

    /// <summary>The cheapest way from one of the starts to a cell that meets the condition, in at most so many steps.</summary>
    public PathFinder.Result FindPaths(
        List<Cell> starts, Func<Cell, bool> endCondition, long maxLen, List<Cell>? path, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel,
        IReadOnlySet<Guid>? excludeResources = null)
    {
        _passableStarts.Clear();
        foreach (var start in starts)
            if (GetPathCost(start, throughObstacles, throughLockByQuest, throughLockByLevel, excludeResources) >= 0)
                _passableStarts.Add(start);
        if (_passableStarts.Count == 0)
            return default;
        var (cost, map) = InitPathFinder(throughObstacles, throughLockByQuest, throughLockByLevel, excludeResources);
        return PathFinder.FindPaths(GetBounds(), cost, map, _passableStarts, endCondition, maxLen, path);
    }

    /// <summary>The object that is cheapest to get to from where the player can be, for less than <paramref name="maxCost"/>.</summary>
    public Entity FindNearestReachableEntity(
        IReadOnlyList<Entity> entities, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excludeResources = null,
        long maxCost = long.MaxValue)
    {
        _startPositions.Clear();
        _startPositionToEntity.Clear();
        for (var i = 0; i < entities.Count; i++)
        {
            CollectSideCells(entities[i], new Cell(1, 1));
            foreach (var cell in _sideCells)
                if (!_startPositionToEntity.ContainsKey(cell) && GetPathCost(cell, true, throughLockByQuest, throughLockByLevel, excludeResources) >= 0)
                {
                    _startPositions.Add(cell);
                    _startPositionToEntity.Add(cell, entities[i]);
                }
        }
        if (_startPositions.Count == 0)
            return default;
        // One search, from the objects towards the player, finds the nearest of them all.
        var result = FindPaths(_startPositions, _isReachable, long.MaxValue, null, throughObstacles, throughLockByQuest, throughLockByLevel, excludeResources);
        return result.IsSuccess && result.Cost < maxCost ? _startPositionToEntity[result.Start] : default;
    }

    /// <summary>The cells along the sides of the object, without the corners: below and above, then left and right.</summary>
    void CollectSideCells(Entity entity, Cell usualSize = default)
    {
        _sideCells.Clear();
        if (!entity.Match(out Position position))
            return;
        var size = entity.Match(out Size known) ? known.Value : usualSize;
        for (var x = position.x; x < position.x + size.X; x++)
        {
            _sideCells.Add(new Cell(x, position.y - 1));
            _sideCells.Add(new Cell(x, position.y + size.Y));
        }
        for (var y = position.y; y < position.y + size.Y; y++)
        {
            _sideCells.Add(new Cell(position.x - 1, y));
            _sideCells.Add(new Cell(position.x + size.X, y));
        }
    }

    /// <summary>The way for a hero to a cell beside the obstacle. At home he gets there through anything.</summary>
    public bool FindPathToObstacle(Cell start, Entity entity, List<Cell> path)
    {
        CollectSideCells(entity);
        var best = -1L;
        foreach (var cell in _sideCells)
        {
            if (cell == start)
            {
                path.Clear();
                path.Add(start);
                return true;
            }
            var result = FindPath(start, cell, _tempPath, throughObstacles: false, true, false);
            if (!result.IsSuccess || best >= 0 && result.Cost >= best)
                continue;
            best = result.Cost;
            path.Clear();
            path.AddRange(_tempPath);
        }
        return best >= 0 || Game.CurrentWorldType == WorldType.Home && FindDetour(start, path);
    }

    /// <summary>Through whatever is in the way, from the side cells at hand to the start.</summary>
    bool FindDetour(Cell start, List<Cell> path)
    {
        var result = FindPaths(_sideCells, cell => cell == start, long.MaxValue, path, throughObstacles: true, true, false);
        if (result.IsSuccess)
            TurnRound(path, result);
        return result.IsSuccess;
    }

    /// <summary>Makes the way from its end to its start: the end itself goes, the start is added.</summary>
    static void TurnRound(List<Cell> path, PathFinder.Result result)
    {
        if (path.Count == 0)
            return;
        path.RemoveAt(path.Count - 1);
        path.Reverse();
        path.Add(result.Start);
    }

    /// <summary>The cells from where the player can be to an object that is out of reach.</summary>
    public bool FindBlockedEntityPath(Entity target, List<Cell> path, bool throughLockByLevel = false)
    {
        if (!target.Match(out Position position))
            return false;
        _startPositions.Clear();
        _startPositions.Add(position);
        var result = FindPaths(_startPositions, _isReachable, long.MaxValue, path, throughObstacles: true, true, throughLockByLevel);
        if (result.IsSuccess)
        {
            if (path.Count > 0)
                path.RemoveAt(path.Count - 1);
            path.Reverse();
            return true;
        }
        CollectSideCells(target);
        result = FindPaths(_sideCells, _isReachable, long.MaxValue, path, throughObstacles: true, true, throughLockByLevel);
        if (result.IsSuccess)
            TurnRound(path, result);
        return result.IsSuccess;
    }

    /// <summary>The cells from where the player can be into the middle of an object that is out of reach.</summary>
    public List<Cell> FindPathForWaypoints(Entity target)
    {
        var path = new List<Cell>();
        if (FindBlockedEntityPath(target, path) && target.Match(out Position position, out Size size))
            path.Add(new Cell(position.x + size.x / 2, position.y + size.y / 2));
        return path;
    }

    /// <summary>The first thing in the way to an object that is out of reach. Where no way is open at the player's level, it is the way that a later one opens.</summary>
    public Entity FindBlockedEntityByPath(Entity target)
    {
        _tempPath.Clear();
        return FindBlockedEntityPath(target, _tempPath) || FindBlockedEntityPath(target, _tempPath, throughLockByLevel: true)
            ? FindBlockedEntityByPath(_tempPath)
            : default;
    }

    public Entity FindBlockedEntityByPath(List<Cell> path)
    {
        foreach (var cell in path)
        {
            _entitiesInWay.Clear();
            GetEntities(cell, _entitiesInWay);
            foreach (var entity in _entitiesInWay)
                if ((entity.Has<Obstacle>() || entity.Has<RestorableObjectBalance>()) && !IsEntityWalkable(entity))
                    return entity;
        }
        return default;
    }

    /// <param name="radius">The ring at which to stop; below 0 as far as the field goes.</param>
    /// <param name="distance">-1 when there is none, and the start is returned.</param>
    public Cell GetNearestReachablePosition(Cell start, int radius, out int distance) => _waveFinder.GetNearestReachablePosition(start, radius, out distance);

    /// <summary>Anywhere a hero can stand.</summary>
    public Cell GetRandomPassableCell()
    {
        _tempPath.Clear();
        var bounds = GetBounds();
        for (var x = bounds.X; x < bounds.MaxX; x++)
            for (var y = bounds.Y; y < bounds.MaxY; y++)
                if (new Cell(x, y) is var cell && IsReachable(cell) && _availabilityCells[cell] && _field[cell].IsFree && !IsUnderFog(cell))
                    _tempPath.Add(cell);
        if (_tempPath.Count > 0)
            return Dice.Pick(_tempPath);
        Log.Warning("Cannot Find Passable Cell");
        return default;
    }

    public Cell GetRandomHeroPassablePosition(Entity entity, Cell start, int radius)
    {
        _tempPath.Clear();
        var info = GetAddEntityInfo(entity);
        for (var x = start.X - radius; x <= start.X + radius; x++)
            for (var y = start.Y - radius; y <= start.Y + radius; y++)
                if (new Cell(x, y) is var cell && CanAddEntity(cell, new Cell(1, 1), info))
                    _tempPath.Add(cell);
        return _tempPath.Count > 0 ? Dice.Pick(_tempPath) : start;
    }

    /// <summary>A building that stands on this field.</summary>
    public Entity GetRandomBuilding()
    {
        _entitiesInWay.Clear();
        foreach (var entity in _entities)
            if (entity.Has<BuildingBalance>())
                _entitiesInWay.Add(entity);
        return _entitiesInWay.Count > 0 ? Dice.Pick(_entitiesInWay) : default;
    }

    /// <summary>An obstacle beside the object, corners included, that the player can clear right now.</summary>
    public Entity GetClosestObstacle(Entity entity)
    {
        if (!entity.Match(out Position position, out Size size))
            return default;
        for (var x = position.x - 1; x <= position.x + size.x; x++)
            if (TryGetActive(new Cell(x, position.y - 1), out var found) || TryGetActive(new Cell(x, position.y + size.y), out found))
                return found;
        for (var y = position.y; y < position.y + size.y; y++)
            if (TryGetActive(new Cell(position.x - 1, y), out var found) || TryGetActive(new Cell(position.x + size.x, y), out found))
                return found;
        return default;
    }

    bool TryGetActive(Cell cell, out Entity obstacle)
    {
        obstacle = GetEntity(cell);
        return IsObstacleActive(obstacle);
    }

    /// <summary>The player can get at the obstacle and has what clearing it costs.</summary>
    public bool IsObstacleActive(Entity entity) =>
        entity.Has<Obstacle>() && !entity.Has<NotInteract>() && IsReachable(entity) && entity.Match(out ObstacleBalance balance)
        && (balance.NeedResources == null || Resource.Has(balance.NeedResources));

    /// <summary>A cell on the rim of a square. The sides are those of least x, least y, greatest x and greatest y.</summary>
    public static Cell GetPassSidePosition(int side, int sideSize, Cell center, int index)
    {
        var half = sideSize / 2;
        return side switch
        {
            0 => new Cell(center.X - half, center.Y - half + index),
            1 => new Cell(center.X - half + index, center.Y - half),
            2 => new Cell(center.X + half, center.Y - half + index),
            3 => new Cell(center.X - half + index, center.Y + half),
            _ => center,
        };
    }
}
