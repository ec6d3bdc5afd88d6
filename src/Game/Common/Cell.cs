namespace VazuZududuv;

/// <summary>A cell of the field's grid, or a size in cells.</summary>
public record struct Cell(int X, int Y)
{
    public int X = X;
    public int Y = Y;
}
