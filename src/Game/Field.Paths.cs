using Flow;

namespace VazuZududuv;

public partial class Field
{
    /// <summary>What it costs to pass the object; -1 when nobody passes.</summary>
    public long GetPathCost(Entity entity, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excludeResources = null) => -1;

    /// <summary>What it costs to enter the cell; -1 when nobody can.</summary>
    public long GetPathCost(Cell cell, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excludeResources = null) => -1;

    /// <param name="path">Gets the cells after the start up to the end.</param>
    /// <param name="throughObstacles">Obstacles are in the way only as far as clearing them costs something.</param>
    /// <param name="throughLockByQuest">Also those that wait for a quest.</param>
    /// <param name="throughLockByLevel">Also those that need a higher player level.</param>
    /// <param name="excludeResources">What needs one of these is to be avoided.</param>
    public PathFinder.Result FindPath(Cell start, Cell end, List<Cell>? path, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excludeResources = null) => default;

    /// <summary>The way from one of the starts to the first cell that meets the condition.</summary>
    public PathFinder.Result FindPaths(List<Cell> starts, Func<Cell, bool> endCondition, long maxLen, List<Cell>? path, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excludeResources = null) => default;

    /// <summary>The object that is cheapest to get to from where the player can be.</summary>
    public Entity FindNearestReachableEntity(List<Entity> entities, bool throughObstacles, bool throughLockByQuest, bool throughLockByLevel, IReadOnlySet<Guid>? excludeResources = null, long maxCost = long.MaxValue) => default;

    /// <summary>The way for a hero to a cell beside the obstacle.</summary>
    public bool FindPathToObstacle(Cell start, Entity entity, List<Cell> path) => false;

    /// <summary>The cells from where the player can be to an object that is out of reach.</summary>
    public List<Cell> FindPathForWaypoints(Entity target) => [];

    /// <summary>The first thing in the way to an object that is out of reach.</summary>
    public Entity FindBlockedEntityByPath(Entity target) => default;

    public Entity FindBlockedEntityByPath(List<Cell> path) => default;

    /// <param name="radius">Below 0: as far as the field goes.</param>
    /// <param name="distance">-1 when there is none.</param>
    public Cell GetNearestReachablePosition(Cell start, int radius, out int distance)
    {
        distance = -1;
        return start;
    }

    /// <summary>Anywhere a hero can stand.</summary>
    public Cell GetRandomPassableCell() => default;

    public Cell GetRandomHeroPassablePosition(Entity entity, Cell start, int radius) => start;

    /// <summary>A building that stands on this field.</summary>
    public Entity GetRandomBuilding() => default;

    /// <summary>An obstacle beside the object that the player can clear right now.</summary>
    public Entity GetClosestObstacle(Entity entity) => default;
}
