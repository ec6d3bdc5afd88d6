namespace VazuZududuv;

// What it costs to walk somewhere. Prices are kept until the reachability changes, or what stands on the cell.
public partial class Field
{
    /// <summary>Locked, or to be had only for something that is to be saved.</summary>
    public const long PathWaitCanNotBuy = 1000000;

    /// <summary>What one unit of hard currency in an obstacle's price adds to a way through it.</summary>
    public const long PathWaitHard = 1000;

    const long ObstacleWithoutPrice = 3;
    const long RestorableCost = 30000;
    const long BuildingCost = 10000;
    const long DecorCost = 20000;

    const long NotComputed = long.MinValue;

    /// <summary>Which locks may be passed: an object has a price for each of the four combinations.</summary>
    const int LockCombinations = 4;

    readonly Func<Cell, long> _getPathCost;
    readonly Func<Cell, Cell, long> _getPathCostThroughObstacles;
    readonly HashSet<Guid> pathExcludeResources = [];
    readonly List<Entity> _costEntities = [];
    Grid<long> fieldPathCost;
    long[] entitiesPathCostWithObstacles = [];
    bool pathFinderQuests;
    bool pathFinderLevel;
    int pathFinderCacheOffset;

    /// <summary>What it costs to pass the object; -1 when nobody passes.</summary>
    public long GetPathCost(
        Entity entity, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excludeResources = null)
    {
        if (entity.Has<StaticMapObject>())
            return -1;
        if (!entity.Has<Position>())
            return 1;
        if (entity.Has<Road>() || entity.Has<Walkable>() || entity.Has<PortalObject>() || IsRestored(entity) && !entity.Has<NotWalkable>())
            return 0;
        if (throughObstacles && GetClearingCost(entity, throughLockByQuest, throughLockByLevel, excludeResources) is { } cost)
            return cost;
        if (Game.CurrentWorldType != WorldType.Home)
            return -1;
        return entity.Has<DecorBalance>() ? throughObstacles ? 0 : DecorCost
            : entity.Has<BuildingBalance>() ? throughObstacles ? 0 : BuildingCost
            : -1;
    }

    static bool IsRestored(Entity entity) =>
        entity.Match(out RestorableObjectBalance balance, out Level level) && level.Value >= balance.LevelsCount;

    /// <summary>The price of having the object out of the way; null when it isn't of the kind that goes.</summary>
    long? GetClearingCost(Entity entity, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excluded)
    {
        if (Game.Quests.IsLocked(entity))
            return throughLockByQuest ? PathWaitCanNotBuy : -1;
        if (entity.Match(out PlayerLevelRequirement requirement) && requirement.Level > Game.PlayerProfile.GetPlayerLevel())
            return throughLockByLevel ? PathWaitCanNotBuy : -1;
        if (entity.Match(out RestorableObjectBalance restorable))
            return entity.Match(out Level level) && level.LevelIndex >= 0 && level.LevelIndex < restorable.LevelsCount
                && Needs(restorable.Levels[level.LevelIndex].NeedResources, excluded)
                ? PathWaitCanNotBuy
                : RestorableCost;
        if (!entity.Has<Obstacle>() || !IsInteract(entity))
            return null;
        // What bears fruit is picked and stays, so nobody is sent through it while there is another way.
        if (entity.Has<GenerateResourceBalance>() || ObstacleReplace.GrowsBack(entity))
            return PathWaitCanNotBuy;
        if (excluded is { Count: > 0 } && entity.Match(out RemoveByRoulette wheel) && !string.IsNullOrEmpty(wheel.BalanceName)
            && Game.BalanceManager.RouletteBalance.GetDescription(wheel.BalanceName) is { } roulette && excluded.Contains(roulette.SpinResource))
            return PathWaitCanNotBuy;
        if (!entity.Match(out ObstacleBalance obstacle))
            return ObstacleWithoutPrice;
        if (obstacle.LevelRequired > Game.PlayerProfile.GetPlayerLevel())
            return throughLockByLevel ? PathWaitCanNotBuy : -1;
        return Needs(obstacle.NeedResources, excluded) ? PathWaitCanNotBuy : obstacle.PathCost;
    }

    static bool Needs(ItemsSet? resources, IReadOnlySet<Guid>? excluded)
    {
        if (resources != null && excluded is { Count: > 0 })
            foreach (var (_, meta) in resources)
                if (excluded.Contains(meta.Guid))
                    return true;
        return false;
    }

    /// <summary>What it costs to enter the cell; -1 when nobody can.</summary>
    public long GetPathCost(
        Cell cell, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excludeResources = null)
    {
        if (!_availabilityCells[cell])
            return -1;
        _costEntities.Clear();
        GetEntities(cell, _costEntities);
        var sum = 1L;
        foreach (var entity in _costEntities)
        {
            var cost = GetPathCost(entity, throughObstacles, throughLockByQuest, throughLockByLevel, excludeResources);
            if (cost < 0)
                return -1;
            sum += cost;
        }
        return sum;
    }

    /// <summary>For plain walking: what stands there is passed as it is.</summary>
    long GetPathCost(Cell to)
    {
        var cost = fieldPathCost[to];
        if (cost == NotComputed)
            fieldPathCost[to] = cost = GetPathCost(to, throughObstacles: false, false, false);
        return cost;
    }

    /// <summary>For ways that have to be cleared first. An object is paid for once, on the step into it.</summary>
    long GetPathCostThroughObstacles(Cell from, Cell to)
    {
        if (!_availabilityCells[to])
            return -1;
        var (left, entered) = (_field[from], _field[to]);
        var sum = 1L;
        if (!Add(entered.Index1) || !Add(entered.Index2))
            return -1;
        if (entered.Indices != null)
            foreach (var index in entered.Indices)
                if (!Add(index))
                    return -1;
        return sum;

        bool Add(ushort index)
        {
            if (index == EmptyEntityIndex || left.Contains(index))
                return true;
            var cost = GetEntityCostWithObstacles(index);
            sum += cost;
            return cost >= 0;
        }
    }

    long GetEntityCostWithObstacles(int index)
    {
        var place = index * LockCombinations + pathFinderCacheOffset;
        if (place >= entitiesPathCostWithObstacles.Length)
        {
            var known = entitiesPathCostWithObstacles.Length;
            Array.Resize(ref entitiesPathCostWithObstacles, Math.Max(place + 1, _entities.Count * LockCombinations));
            entitiesPathCostWithObstacles.AsSpan(known).Fill(NotComputed);
        }
        ref var cost = ref entitiesPathCostWithObstacles[place];
        if (cost == NotComputed)
            cost = GetPathCost(_entities[index], true, pathFinderQuests, pathFinderLevel, pathExcludeResources);
        return cost;
    }

    void ForgetPathCosts()
    {
        if (fieldPathCost.IsEmpty || fieldPathCost.Bounds != GetBounds())
            fieldPathCost = new Grid<long>(GetBounds(), NotComputed);
        else
            fieldPathCost.Clear();
        entitiesPathCostWithObstacles.AsSpan().Fill(NotComputed);
    }

    void ForgetPathCost(Cell cell)
    {
        fieldPathCost[cell] = NotComputed;
        var item = _field[cell];
        ResetEntityCostWithObstacles(item.Index1);
        ResetEntityCostWithObstacles(item.Index2);
        if (item.Indices != null)
            foreach (var index in item.Indices)
                ResetEntityCostWithObstacles(index);
    }

    void ResetEntityCostWithObstacles(int index)
    {
        var place = index * LockCombinations;
        if (place < entitiesPathCostWithObstacles.Length)
            entitiesPathCostWithObstacles.AsSpan(place, LockCombinations).Fill(NotComputed);
    }

    /// <summary>How the next search prices its steps: by the cell that is entered, or by both cells.</summary>
    (Func<Cell, long>? Cost, Func<Cell, Cell, long>? Map) InitPathFinder(bool throughObstacles, bool quests, bool level, IReadOnlySet<Guid>? excludeResources)
    {
        if (!throughObstacles)
            return (_getPathCost, null);

        // Quests and levels open locks at any time, so prices last for one search. Only while the same resources are to
        // be saved they last for more, since then many searches follow each other.
        if (excludeResources == null || !pathExcludeResources.SetEquals(excludeResources))
        {
            entitiesPathCostWithObstacles.AsSpan().Fill(NotComputed);
            pathExcludeResources.Clear();
            if (excludeResources != null)
                pathExcludeResources.UnionWith(excludeResources);
        }
        (pathFinderQuests, pathFinderLevel) = (quests, level);
        pathFinderCacheOffset = (quests ? 2 : 0) + (level ? 1 : 0);
        return (null, _getPathCostThroughObstacles);
    }
}
