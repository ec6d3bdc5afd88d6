namespace VazuZududuv;

/// <summary>
/// A value for each cell of a rectangle; the maxima lie outside. Reads beyond it give the default, writes there do
/// nothing. Copies share their cells.
/// </summary>
public readonly struct Grid<T> where T : struct
{
    public readonly int MinX;
    public readonly int MinY;
    public readonly int MaxX;
    public readonly int MaxY;

    readonly T[]? _model;
    readonly T _defaultValue;

    public Grid(int minX, int minY, int maxX, int maxY, T defaultValue = default)
    {
        (MinX, MinY, MaxX, MaxY, _defaultValue) = (minX, minY, maxX, maxY, defaultValue);
        _model = new T[Math.Max(Width, 0) * Math.Max(Height, 0)];
        Clear();
    }

    public Grid(CellRect bounds, T defaultValue = default) : this(bounds.X, bounds.Y, bounds.MaxX, bounds.MaxY, defaultValue)
    {
    }

    public int Width => MaxX - MinX;
    public int Height => MaxY - MinY;
    public CellRect Bounds => new(MinX, MinY, Width, Height);

    /// <summary>True for the default value, which has no cells.</summary>
    public bool IsEmpty => _model == null;

    public T this[int x, int y]
    {
        get => Contains(x, y) ? _model![IndexOf(x, y)] : _defaultValue;
        set
        {
            if (Contains(x, y))
                _model![IndexOf(x, y)] = value;
        }
    }

    public T this[Cell cell]
    {
        get => this[cell.X, cell.Y];
        set => this[cell.X, cell.Y] = value;
    }

    public void Clear() => _model?.AsSpan().Fill(_defaultValue);

    public bool TryGetValue(int x, int y, out T value)
    {
        value = this[x, y];
        return Contains(x, y);
    }

    bool Contains(int x, int y) => x >= MinX && y >= MinY && x < MaxX && y < MaxY;

    int IndexOf(int x, int y) => (x - MinX) * (MaxY - MinY) + y - MinY;
}
