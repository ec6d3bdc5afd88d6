using System.Numerics;

namespace VazuZududuv;

/// <summary>Lays a trail of markers from where the player can be to an object that is out of reach. One trail shows at a time.</summary>
public static class WaypointSystem
{
    const float PanSeconds = 1;

    /// <summary>The player has seen the target by then, and is shown what blocks the way.</summary>
    const float FocusDelay = 1.8f;

    /// <summary>From a cell's front corner up to its marker.</summary>
    const float MarkerHeight = 0.5f;

    public static void Update()
    {
        var world = Game.CurrentWorld;
        if (world.Group<WaypointSettings.Added>().HasEntities())
            RemoveTrails();

        world.Group<WaypointSettings.Added>().ForeachDeprecated<WaypointSettings>(static (request, settings) => BuildTrail(request, settings));

        world.Group<WaypointSettings, Without<Timer>>().ForeachDeprecated(static request =>
        {
            if (request.Match(out Multi<Waypoint> markers))
                foreach (var marker in markers)
                    if (marker.Exists())
                        marker.Hide(() => Pool.RecycleInstance(marker));
            End(request);
        });
    }

    /// <summary>At once, without a fade.</summary>
    public static void RemoveTrails() =>
        Game.CurrentWorld.Group<WaypointSettings>().ForeachDeprecated<Multi<Waypoint>>(static (request, markers) =>
        {
            foreach (var marker in markers)
                Pool.RecycleInstance(marker);
            End(request);
        });

    static void End(Entity request)
    {
        request.Remove<WaypointSettings>();
        request.SafeDestroy(immediately: false);
    }

    static void BuildTrail(Entity request, WaypointSettings settings)
    {
        var (field, target) = (Game.FieldView!, settings.TargetEntity);
        if (!target.Match(out Position position))
            return;
        if (settings.IsFullPath && field.FindPathForWaypoints(target) is { Count: > 0 } cells)
        {
            Hint.BringIntoView(target, PanSeconds);
            if (field.FindBlockedEntityByPath(cells) is { IsNull: false } blocked)
                field.CallAfterSeconds(FocusDelay, () => Game.Gui!.Hints.AddUnasked(() =>
                {
                    if (!Game.Gui.Hints.PutsOff(blocked))
                        SelectSystem.FocusBlockedEntity(target, blocked);
                }, isOnTrail: true, settings.IsPatient));
            if (target.Match(out Size size))
                AppendCenter(field, cells, position, size);
            var points = GetSmoothPath(RemoveCorners(cells));
            foreach (var point in points)
                request.Add(CreatePoint(point, Vector2.DistanceSquared(point, points[^1]) < 1e-10f));
        }
        else
            request.Add(CreatePoint(field.FieldToWorldPosition(position.Value), isTargetWaypoint: true));
        foreach (var marker in new Multi<Waypoint>(request))
            marker.LeadTo(target);
        request.Set(new Timer(TimeSpan.FromSeconds(settings.LifetimeInSeconds)));
    }

    /// <summary>Leads the trail on to the middle of the footprint.</summary>
    static void AppendCenter(Field field, List<Cell> cells, Position position, Size size)
    {
        var center = field.WorldToFieldPosition(field.MiddleOf(position.Value, size));
        if (center == cells[^1])
            return;
        List<Cell> rest = [];
        if (size.x <= 2 && size.y <= 2)
            cells.Add(center);
        else if (field.FindPath(cells[^1], center, rest, throughObstacles: true, throughLockByQuest: true, throughLockByLevel: false).IsSuccess)
            cells.AddRange(rest);
    }

    /// <summary>Where the path turns, it cuts across. The list itself is changed.</summary>
    public static List<Cell> RemoveCorners(List<Cell> path)
    {
        for (var i = 0; i < path.Count - 2; i++)
            if (Math.Abs(path[i].X) != Math.Abs(path[i + 2].X) && Math.Abs(path[i].Y) != Math.Abs(path[i + 2].Y))
                path.RemoveAt(i + 1);
        return path;
    }

    /// <summary>The cells as points of the world, each drawn towards its neighbours. The ends stay.</summary>
    public static List<Vector2> GetSmoothPath(List<Cell> path)
    {
        var points = path.ConvertAll(static cell => Game.FieldView!.FieldToWorldPosition(cell));
        for (var i = 0; i < points.Count - 2; i++)
            points[i + 1] = Bezier(points[i], points[i + 1], points[i + 2], 0.5f);
        return points;
    }

    public static Vector2 Bezier(Vector2 a, Vector2 b, Vector2 c, float t) => Bezier(Bezier(a, b, t), Bezier(b, c, t), t);

    public static Vector2 Bezier(Vector2 a, Vector2 b, float t) => Vector2.Lerp(a, b, Math.Clamp(t, 0, 1));

    public static Waypoint CreatePoint(Vector2 position, bool isTargetWaypoint)
    {
        var marker = Pool.GetInstance(Game.Gui!.Waypoint, Game.FieldView!.Gui!.ContainerButton);
        marker.Initialize(new Vector3(position.X, position.Y + MarkerHeight, 0), isTargetWaypoint);
        return marker;
    }
}
