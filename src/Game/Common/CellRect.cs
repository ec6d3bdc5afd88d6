namespace VazuZududuv;

/// <summary>A rectangle of cells; the maxima lie outside.</summary>
public readonly record struct CellRect(int X, int Y, int Width, int Height)
{
    public int MaxX => X + Width;
    public int MaxY => Y + Height;

    public bool Contains(Cell cell) => cell.X >= X && cell.Y >= Y && cell.X < MaxX && cell.Y < MaxY;
}
