/*
 * Keeps one bit per cell, row by row, in an array of 64-bit words; the indexers check the bounds
 * first, then find word and bit through IndexOf. Copies of the struct share that array, so a write
 * through one shows in the others.
 */
namespace VazuZududuv;

/// <summary>A yes or no for each cell of a rectangle, packed. Otherwise as <see cref="Grid{T}"/>.</summary>
public readonly struct BitGrid
{
    public readonly int MinX;
    public readonly int MinY;
    public readonly int MaxX;
    public readonly int MaxY;
    public readonly bool DefaultValue;

    /// <summary>
    /// Null in a default instance, whose bounds are all 0, so Contains turns down every cell before
    /// this is touched.
    /// </summary>
    readonly ulong[]? _model;

    public BitGrid(CellRect bounds, bool defaultValue) : this(bounds.X, bounds.Y, bounds.MaxX, bounds.MaxY, defaultValue)
    {
    }

    public BitGrid(int minX, int minY, int maxX, int maxY, bool defaultValue)
    {
        (MinX, MinY, MaxX, MaxY, DefaultValue) = (minX, minY, maxX, maxY, defaultValue);
        // Rounds up to whole words: 5 by 13 cells need (65 + 63) / 64 = 2.
        _model = new ulong[(Math.Max(maxX - minX, 0) * Math.Max(maxY - minY, 0) + 63) / 64];
        Fill(defaultValue);
    }

    public CellRect Bounds => new(MinX, MinY, MaxX - MinX, MaxY - MinY);

    public bool this[int x, int y]
    {
        get => Contains(x, y) ? (_model![IndexOf(x, y) >> 6] >> IndexOf(x, y) & 1) != 0 : DefaultValue;
        set
        {
            if (!Contains(x, y))
                return;
            ref var word = ref _model![IndexOf(x, y) >> 6];
            // The shift uses only the low six bits of the index: 70 means bit 6 of word 1.
            var bit = 1ul << IndexOf(x, y);
            word = value ? word | bit : word & ~bit;
        }
    }

    public bool this[Cell cell]
    {
        get => this[cell.X, cell.Y];
        set => this[cell.X, cell.Y] = value;
    }

    /// <summary>Sets every cell inside the bounds.</summary>
    public void Fill(bool value) => _model?.AsSpan().Fill(value ? ulong.MaxValue : 0);

    bool Contains(int x, int y) => x >= MinX && y >= MinY && x < MaxX && y < MaxY;

    int IndexOf(int x, int y) => x - MinX + (MaxX - MinX) * (y - MinY);
}
