using System.Numerics;

namespace VazuZududuv;

/// <summary>A cell of the field's grid, or a size in cells.</summary>
public record struct Cell(int X, int Y)
{
    /// <summary>Where the art expects the front corner of a cell: a cell is a diamond of 1.28 by 0.64 units.</summary>
    public static Vector2 PlaceInArt(float x, float y) => new((x - y) * 0.64f, (x + y) * 0.32f);

    public int X = X;
    public int Y = Y;
}
