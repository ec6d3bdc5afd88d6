namespace VazuZududuv.Hints;

// Not built yet.
/// <summary>Leads the player to where a resource comes from.</summary>
public class Resource(Guid resource, bool allowObstacles, bool allowAllResources) : Hint
{
    public Resource(Guid resource, Entity entity, int count, bool allowObstacles, bool allowAllResources) : this(resource, allowObstacles, allowAllResources) { }

    public Resource(List<Guid> group, bool allowObstacles) : this(group[0], allowObstacles, allowAllResources: false) { }

    /// <summary>Shows the hint that waits for this object to change, if any.</summary>
    public static void ShowHint(Entity entity) { }

    public static HintNavigation GetResourceHintNavigation(Guid resource, bool allowObstacle) => new();

    /// <summary>Something on this island gives it.</summary>
    public static bool HasResourceOnMap(Guid resource)
    {
        var hint = new Resource(resource, allowObstacles: true, allowAllResources: true);
        foreach (var (entity, _, _) in Game.CurrentWorld.Group<Position>().Enumerate<Position, Size>())
            if (hint.ObjectFilter(entity))
                return true;
        return false;
    }

    /// <summary>The player can get the resource from the object.</summary>
    public bool ObjectFilter(Entity entity)
    {
        if (entity.Match(out BuildingBalance building))
            return Holds(building.ProductionItems) || building.ExchangeItems?.Exists(pair => pair.Item2.Guid == resource) == true;
        if (entity.Match(out AnimalBalance animal))
            return animal.ProductionItem?.Guid == resource;
        if (!allowObstacles)
            return false;
        if (entity.Match(out ObstacleBalance obstacle))
            return !Holds(obstacle.NeedResources) && (Holds(obstacle.RevenueResources) && !entity.Has<Timer>() || allowAllResources && TurnsIntoSource(entity));
        if (entity.Match(out RestorableObjectBalance restorable, out Level level))
            for (var i = Math.Max(level.LevelIndex, 0); i < restorable.Levels.Count; i++)
                if (Holds(restorable.Levels[i].RevenueResources))
                    return true;
        return false;
    }

    bool TurnsIntoSource(Entity obstacle) =>
        obstacle.Match(out ObstacleReplace successor) && Game.Settings.TryGet(successor.Object, out ObstacleBalance next) && Holds(next.RevenueResources);

    bool Holds(ItemsSet? items)
    {
        foreach (var (_, meta) in items ?? [])
            if (meta.Guid == resource)
                return true;
        return false;
    }
}
