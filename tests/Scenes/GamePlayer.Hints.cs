using System.Numerics;

namespace TestScenes;

// What the player makes of the game's hints.
public sealed partial class GamePlayer
{
    /// <summary>Seconds after which a hint's camera has arrived, and a trail has led on to what is in the way.</summary>
    const double HintSeconds = 1;
    const double TrailSeconds = 2.2;

    /// <summary>The object or creature under an arrow that can be seen; the null entity when no arrow stands over one.</summary>
    public static Entity PointedThing() =>
        (from arrow in Stage.Root.GetAllInChildren<HintGui>()
         where IsOnScreen(ToPixel(arrow.Object.Position.XY()))
         from found in Game.CurrentWorld.Group().Enumerate<PrefabView>().ToList()
         let bounds = found.Component1.Object.GetInChildren<Collider>()?.Bounds
         where bounds != null
         let gap = Vector2.Distance(bounds.Value.Center with { Y = bounds.Value.Top }, arrow.Object.Position.XY())
         // An animal changes its shape under the arrow, and its panel lifts it.
         where gap < 0.15f || arrow.Owner == found.Entity && found.Entity.Has<AnimalBalance>()
         orderby gap > 0.02f && arrow.Owner != found.Entity
         select found.Entity).FirstOrDefault();

    /// <summary>An arrow stands at this element of the interface.</summary>
    public static bool IsPointedAt(Behaviour element) => element.IsRunning && IsPointedAt(element.Object);

    public static bool IsPointedAt(SceneObject element) =>
        element.IsActive && element.Gui!.WorldRect is var rect
        && Stage.Root.GetAllInChildren<HintGui>().Exists(arrow => Vector2.Distance(arrow.Object.Position.XY(), rect.Center) <= rect.Height * 0.55f);

    /// <summary>Waits until a hint has shown all that it has to show.</summary>
    public void WatchHint()
    {
        Wait(HintSeconds);
        if (Find<Waypoint>() != null && !Game.FieldView!.IsReachable(PointedThing()))
            Wait(TrailSeconds);
    }

    /// <summary>Clears or picks each obstacle that the hints offer, until they offer none. Gives their ids.</summary>
    public List<string> ClearWhatIsOffered()
    {
        var cleared = new List<string>();
        for (WatchHint(); OfferedObstacle() is { IsNull: false } obstacle; WatchHint())
        {
            cleared.Add(obstacle.GetId()!);
            Tap(obstacle);
            // A bubble that was up before the hint came needs the second tap too.
            Wait(0.2);
            if (obstacle.Has<Select>())
                Tap(obstacle);
            if (!Happens(() => !obstacle.Exists(), atMost: 20))
                throw Stuck($"The hint offers {cleared[^1]}, which can't be cleared; before it came {string.Join(", ", cleared[..^1])}.");
            Wait(0.3);
        }
        return cleared;
    }

    /// <summary>The one with the bubble that the camera has come to, else the one under an arrow.</summary>
    internal static Entity OfferedObstacle()
    {
        foreach (var (obstacle, _) in Game.CurrentWorld.Group<Position>().Enumerate<ObstacleBubble>())
            if (obstacle.Has<Select>() || Vector2.Distance(BoundsOf(obstacle).Center, Game.Camera!.Object.Position.XY()) < 0.3f)
                return obstacle;
        return PointedThing() is var thing && thing.Has<Obstacle>() ? thing : default;
    }
}
