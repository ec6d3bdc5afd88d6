/*
 * Draws each road piece by which of its four neighbour cells also hold a road. When a road
 * changes, one pass gathers the cells of the roads into roadsCache, and a second looks up
 * neighbours there, picks a piece and sets its sprite. The passes can't be merged, since a
 * neighbour may be enumerated later. The cache is emptied at the end, so that no old cell joins
 * the next run.
 */
namespace VazuZududuv;

public partial class World
{
    [Lasting] static readonly HashSet<Cell> roadsCache = [];

    /// <summary>The pieces of a road join. While one is being moved they join where it would lie.</summary>
    void RoadsViewSystem()
    {
        // One change redraws the other roads too, because its neighbours change shape with it. A
        // road being destroyed starts a run but adds no cell.
        if (!Group<Road, WithAny<WithAny<PrefabView.Added, Position.Changed, Move.Changed, Move.Removed>, InConstructor.Added, InConstructor.Removed, Destroy>>().HasEntities())
            return;
        Group<Road, Without<Destroy, DisableView>>().ForeachDeprecated(static entity =>
        {
            if (TryGetRoadCell(entity, out var cell))
                roadsCache.Add(cell);
        });
        Group<Without<Destroy, DisableView>>().ForeachDeprecated<Road, PrefabView>(static (entity, road, view) =>
        {
            if (road.Settings is { } pieces && TryGetRoadCell(entity, out var cell) && view.Exists() && view.Object.GetInChildren<SpriteRenderer>() is { } renderer)
                InitSprite(renderer, pieces, ChoosePiece(pieces, cell));
        });
        roadsCache.Clear();
    }

    static bool TryGetRoadCell(Entity entity, out Cell cell)
    {
        // Move wins over Position, so a lifted road leaves no joint where it stood.
        cell = entity.Match(out Move move) ? move.Position : entity.Match(out Position position) ? position.Value : default;
        return entity.Has<Move>() || entity.Has<Position>();
    }

    static RoadSettings.SpriteInfo? ChoosePiece(RoadSettings pieces, Cell cell)
    {
        var (x, y) = cell;
        // Up is y + 1. A road at (4, 2) with others at (3, 2) and (4, 3) gives (true, false, true,
        // false), so TurnLeftUp.
        return (Left: HasRoad(x - 1, y), Right: HasRoad(x + 1, y), Up: HasRoad(x, y + 1), Down: HasRoad(x, y - 1)) switch
        {
            (true, true, true, true) => pieces.Cross,
            (true, true, true, false) => pieces.CrossUp,
            (true, true, false, true) => pieces.CrossDown,
            (true, false, true, true) => pieces.CrossLeft,
            (false, true, true, true) => pieces.CrossRight,
            (true, true, false, false) => pieces.LineLeft,
            (false, false, true, true) => pieces.LineUp,
            (true, false, true, false) => pieces.TurnLeftUp,
            (true, false, false, true) => pieces.TurnLeftDown,
            (false, true, true, false) => pieces.TurnRightUp,
            (false, true, false, true) => pieces.TurnRightDown,
            // An end is called by the side on which the road stops.
            (false, true, false, false) => pieces.EndLeft,
            (true, false, false, false) => pieces.EndRight,
            (false, false, false, true) => pieces.EndUp,
            (false, false, true, false) => pieces.EndDown,
            (false, false, false, false) => pieces.LineLeft,
        };

        static bool HasRoad(int x, int y) => roadsCache.Contains(new Cell(x, y));
    }

    static void InitSprite(SpriteRenderer renderer, RoadSettings pieces, RoadSettings.SpriteInfo? piece)
    {
        // Without a sprite the cross stands in; if that is null too, the renderer keeps its
        // picture.
        if (piece?.Sprite == null)
            piece = pieces.Cross;
        if (piece != null)
            (renderer.Sprite, renderer.FlipX, renderer.FlipY) = (piece.Sprite, piece.FlipX, piece.FlipY);
    }
}
