using System.Numerics;

namespace TestScenes;

// What the player makes of the game's hints.
public sealed partial class GamePlayer
{
    /// <summary>Seconds after which a hint's camera has arrived, and a trail has led on to what is in the way.</summary>
    const double HintSeconds = 1;
    const double TrailSeconds = 2.2;

    /// <summary>The object or creature under an arrow that can be seen; the null entity when no arrow stands over one.</summary>
    public static Entity PointedThing()
    {
        foreach (var arrow in Stage.Root.GetAllInChildren<HintGui>().Where(arrow => IsOnScreen(ToPixel(arrow.Object.Position.XY()))))
            foreach (var (thing, view) in Game.CurrentWorld.Group().Enumerate<PrefabView>())
                if (view.Object.GetInChildren<Collider>()?.Bounds is { } bounds && Vector2.Distance(bounds.Center with { Y = bounds.Top }, arrow.Object.Position.XY()) < 0.15f)
                    return thing;
        return default;
    }

    /// <summary>An arrow stands at this element of the interface.</summary>
    public static bool IsPointedAt(Behaviour element) =>
        element.IsRunning && element.Object.Gui!.WorldRect is var rect
        && Stage.Root.GetAllInChildren<HintGui>().Exists(arrow => Vector2.Distance(arrow.Object.Position.XY(), rect.Center) <= rect.Height * 0.55f);

    /// <summary>Waits until a hint has shown all that it has to show.</summary>
    public void WatchHint()
    {
        Wait(HintSeconds);
        if (Find<Waypoint>() != null && !Game.FieldView!.IsReachable(PointedThing()))
            Wait(TrailSeconds);
    }

    /// <summary>Clears each obstacle that the hints offer, by the button of its bubble, until they offer none. Gives their ids.</summary>
    public List<string> ClearWhatIsOffered()
    {
        var cleared = new List<string>();
        for (WatchHint(); Game.CurrentWorld.Group<Select>().Enumerate<ObstacleBubble>().ToList() is [var (obstacle, bubble)]; WatchHint())
        {
            cleared.Add(obstacle.GetId()!);
            Tap(bubble.Object.GetAllInChildren<Button>()[^1]);
            if (!Happens(() => !obstacle.Exists(), atMost: 20))
                throw Stuck($"The hint offers {cleared[^1]}, which can't be cleared: {TextsOf(bubble)}");
            Wait(0.5);
        }
        return cleared;
    }
}
