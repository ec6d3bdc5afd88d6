namespace VazuZududuv;

/// <summary>Finds what a hint should point at, and has the ways of pointing that several kinds of hint share.</summary>
public static class HintsHelper
{
    const float WaypointLifetime = 3;

    public static void FindResource(Guid resource) => Game.Gui!.Hints.Add(new Hints.Resource(resource, allowObstacles: true, allowAllResources: false));

    /// <summary>Leads from source to source until the player has enough, and then back.</summary>
    /// <param name="entity">What needs that much of it.</param>
    public static void FindResource(Guid resource, Entity entity, int count) =>
        Game.Gui!.Hints.Add(new Hints.Resource(resource, entity, count, allowObstacles: true, allowAllResources: false));

    // ---- searching

    /// <summary>The best object that passes the filter: an unlocked one before a locked one, and then one in reach before one behind obstacles.</summary>
    /// <param name="reachable">Only those in reach count.</param>
    /// <param name="resource">What the object is wanted for, if anything.</param>
    public static HintNavigation GetClosestFieldObject(Func<Entity, bool> filterFunc, bool reachable, Guid resource)
    {
        var field = Game.FieldView!;
        var (unlocked, passablePosition, otherPosition) = (new HintNavigation(), new HintNavigation(), new HintNavigation());
        var blocked = new List<Entity>();
        foreach (var (entity, _, _) in Game.CurrentWorld.Group<Without<Destroy>>().Enumerate<Position, Size>())
        {
            var isInReach = field.IsReachable(entity);
            if (reachable && !isInReach || !filterFunc(entity))
                continue;
            if (!isInReach)
                blocked.Add(entity);
            else
                (CanRemoveObstacleBubble.IsLocked(entity) ? passablePosition : unlocked).Offer(entity, resource);
        }
        if (unlocked.IsExists)
            return unlocked;

        if (blocked.Count > 0)
        {
            // A way that costs the very thing that is looked for is of little use.
            var nearest = field.FindNearestReachableEntity(blocked, throughObstacles: true, throughLockByQuest: true, throughLockByLevel: true, new HashSet<Guid> { resource });
            otherPosition.Offer(nearest, resource, cameraDist: 0);
            if (otherPosition.IsExists && !CanRemoveObstacleBubble.IsLocked(nearest))
                return otherPosition;
        }
        else if (!passablePosition.IsExists)
            foreach (var (animal, size, view) in Game.CurrentWorld.Group<AnimalBalance>().Enumerate<Size, AnimalView>())
                if (filterFunc(animal))
                    (animal.Has<Timer>() ? otherPosition : passablePosition)
                        .Update(view.Object.Position, HintNavigation.DistanceTo(view.Object.Position), default, size, default, animal, resource);
        return passablePosition.IsExists ? passablePosition : otherPosition;
    }

    /// <summary>The same among the objects that have this component.</summary>
    public static HintNavigation GetClosestFieldObject<T>(Func<Entity, bool> filterFunc, bool reachable, Guid resource) where T : IComponent =>
        GetClosestFieldObject(entity => entity.Has<T>() && filterFunc(entity), reachable, resource);

    // ---- pointing

    /// <summary>Shows the way to something that is out of reach.</summary>
    public static void CreateWaypoints(Entity entity)
    {
        if (Game.Gui!.Hints.PutsOff(entity))
            return;
        Game.Gui.PrepareForHint();
        Game.CurrentWorld.CreateEntity().Add(new WaypointSettings(entity, WaypointLifetime, isFullPath: true) { IsPatient = Game.Gui.Hints.IsPatient });
    }

    /// <summary>Points at the button of the chart, which will open at that island.</summary>
    /// <param name="onArrival">Shown when the player has sailed there.</param>
    public static void PointAtChart(string island, Hint? onArrival)
    {
        ClearStage().Add(new Hint(Game.FieldView!.Gui!.MapButton.Object, 0));
        MapWindow.MarkToOpen(island, onArrival);
    }

    /// <summary>Points at the button of the shop, which will open at that kind.</summary>
    public static void PointAtShop(Guid kind)
    {
        ClearStage().Add(new Hint(Game.FieldView!.Gui!.BuildButton.Object, 0));
        ShopDialog.MarkToOpen(kind);
    }

    /// <summary>A player who has asked for the way is never left without an answer.</summary>
    public static void SayNotFound() => Game.Gui!.ShowPopupMessageWithKey("resources/resource_not_found");

    /// <summary>Closes all windows and ends the earlier hints.</summary>
    public static HintsGui ClearStage()
    {
        var gui = Game.Gui!;
        gui.PrepareForHint();
        gui.Hints.Clear();
        return gui.Hints;
    }
}
