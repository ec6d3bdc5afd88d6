using System.Numerics;

namespace VazuZududuv;

// The trail behind the head: a piece for each stretch of fresh tiles, and short bridges between visited ones.
public partial class MiniGameSwipeView
{
    public enum AnimationCommand { MoveLine, StartLine, EndLineTriangle, EndLineGradient }

    /// <summary>What the running move draws, by the distance from its start.</summary>
    readonly Queue<(float Distance, AnimationCommand Kind)> commands = [];

    /// <summary>The neighbours that a piece joins, in both orders.</summary>
    readonly HashSet<(Cell, Cell)> lines = [];
    readonly List<Vector2> rayPoints = [];

    SceneObject _rays = null!;
    LineRenderer2D ray = null!;
    Cell prevDir;

    /// <summary>The head draws a piece behind it.</summary>
    bool lineMode;

    void StartRay()
    {
        commands.Clear();
        lines.Clear();
        (_rays, lineMode, prevDir) = (new SceneObject("Rays", viewTransform), true, default);
        StartPiece(ModelToView(Board.Start), LineRenderer2D.Cap.None);
    }

    void StartPiece(Vector2 point, LineRenderer2D.Cap cap)
    {
        ray = SceneObject.Copy(skinSettings.Ray!, _rays).Get<LineRenderer2D>()!;

        // Sorted like the images round it, a piece lies where it stands in the tree: above the older ones.
        (ray.Object.Layer, ray.sortingLayerID, ray.sortingOrder, ray.startCap) = (Object.Layer, hand.SortingLayerId, hand.Order, cap);
        rayPoints.Clear();
        rayPoints.Add(point);
    }

    void PlanRay(Cell from, Cell direction, List<(Cell Tile, bool IsFresh)> way)
    {
        if (lineMode)
            rayPoints.Add(animationStart);
        var at = from;
        foreach (var (to, isFresh) in way)
        {
            var isJoined = !lines.Add((at, to));
            lines.Add((to, at));
            if (lineMode && !isFresh)
            {
                var turnsBack = at == from && SwipeBoard.Next(direction, prevDir) == default;
                commands.Enqueue((turnsBack ? -ray.width / 2 : DistanceTo(to), turnsBack || to == Board.Start ? AnimationCommand.EndLineGradient : AnimationCommand.EndLineTriangle));
            }
            else if (!lineMode && !isJoined)
            {
                commands.Enqueue((DistanceTo(at), AnimationCommand.StartLine));
                if (!isFresh)
                    commands.Enqueue((DistanceTo(to), AnimationCommand.EndLineTriangle));
            }
            (at, lineMode) = (to, isFresh);
        }
        prevDir = direction;
        if (lineMode)
            commands.Enqueue((animationLen, AnimationCommand.MoveLine));
    }

    void DrawRay()
    {
        while (commands.TryPeek(out var command))
        {
            var point = PointUpTo(command.Distance);
            if (command.Kind != AnimationCommand.StartLine)
            {
                rayPoints[^1] = point;
                ray.points = rayPoints;
            }
            if (animationPos < command.Distance)
                return;

            commands.Dequeue();
            if (command.Kind == AnimationCommand.StartLine)
            {
                StartPiece(point, LineRenderer2D.Cap.Triangle);
                rayPoints.Add(point);
            }
            else if (command.Kind != AnimationCommand.MoveLine)
                ray.endCap = command.Kind == AnimationCommand.EndLineGradient ? LineRenderer2D.Cap.Gradient : LineRenderer2D.Cap.Triangle;
        }
    }
}
