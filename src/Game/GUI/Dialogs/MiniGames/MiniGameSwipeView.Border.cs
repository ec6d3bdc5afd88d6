using System.Numerics;

namespace VazuZududuv;

// The rim round the board. Its pieces are drawn for a tile's upper side and turned for the others.
public partial class MiniGameSwipeView
{
    void LayBorder(Cell tile)
    {
        var (width, centre) = (skinSettings.BorderWidth, ModelToView(tile));
        var reach = (skinSettings.CellSize + width) / 2;
        var side = Vector2.UnitY;
        for (var angle = 0; angle > -360; angle -= 90, side = new Vector2(side.Y, -side.X))
        {
            if (IsBoard(side))
                continue;
            var along = new Vector2(side.Y, -side.X);
            var corner = centre + (side + along) * reach;

            // Where the board goes on round a corner, the straight piece leaves room for the bend.
            var cutAhead = IsBoard(along) && IsBoard(side + along) ? width : 0;
            var cutBehind = IsBoard(-along) && IsBoard(side - along) ? width : 0;
            Place(skinSettings.Border, centre + side * reach + along * (cutBehind - cutAhead) / 2, angle).LocalScale =
                new Vector3(1 - (cutAhead + cutBehind) / skinSettings.CellSize, 1, 1);
            if (!IsBoard(along))
                Place(skinSettings.BorderOuter, corner, angle);
            else if (cutAhead > 0)
                Place(skinSettings.BorderInner, corner - along * width, angle);
        }

        bool IsBoard(Vector2 step) => Board.Tiles.ContainsKey(new Cell(tile.X + (int)step.X, tile.Y + (int)step.Y));
    }
}
