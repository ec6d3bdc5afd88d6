using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Where a texture shows anything, and where nothing shines through it, in bands from the lowest up.</summary>
sealed class Silhouette
{
    /// <summary>It is taken from the quarter size, whose pixels stand for so many texels each way.</summary>
    const int Coarseness = 4;

    /// <summary>Texels from the left. A stretch whose left end is not before its right one is empty.</summary>
    public readonly record struct Band(int Left, int Right, int SolidLeft, int SolidRight);

    readonly Band[] _bands;

    Silhouette(Band[] bands) => _bands = bands;

    /// <summary>Of a picture with its smaller versions; null for one whose quarter size doesn't match it.</summary>
    public static Silhouette? Of(ReadOnlySpan<byte> levels, int width, int height)
    {
        if (width % Coarseness != 0 || height % Coarseness != 0)
            return null;
        var quarter = levels[((width * height + width * height / 4) * 4)..];
        var row = width / Coarseness * 4;
        var bands = new Band[height / Coarseness];
        for (var y = 0; y < bands.Length; y++)
            bands[y] = Measure(quarter.Slice(y * row, row));
        return new Silhouette(bands);
    }

    /// <summary>What shows in any of the rows of texels from one height to another, and what is solid in all of them.</summary>
    public Band Between(float bottom, float top)
    {
        var first = Math.Clamp((int)bottom / Coarseness, 0, _bands.Length - 1);
        var last = Math.Clamp((int)top / Coarseness, first, _bands.Length - 1);
        var (left, right, solidLeft, solidRight) = _bands[first];
        foreach (ref readonly var band in _bands.AsSpan(first + 1, last - first))
        {
            (left, right) = (Math.Min(left, band.Left), Math.Max(right, band.Right));
            (solidLeft, solidRight) = (Math.Max(solidLeft, band.SolidLeft), Math.Min(solidRight, band.SolidRight));
        }
        return new Band(left, right, solidLeft, solidRight);
    }

    /// <summary>Of several solid stretches the longest counts.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static Band Measure(ReadOnlySpan<byte> row)
    {
        var width = row.Length / 4;
        var (left, right, solidLeft, solidRight, start) = (width, 0, 0, 0, 0);
        for (var x = 0; x < width; x++)
        {
            var alpha = row[x * 4 + 3];
            if (alpha > 0)
                (left, right) = (Math.Min(left, x), x + 1);
            if (alpha < byte.MaxValue)
                start = x + 1;
            else if (x + 1 - start > solidRight - solidLeft)
                (solidLeft, solidRight) = (start, x + 1);
        }
        return new Band(left * Coarseness, right * Coarseness, solidLeft * Coarseness, solidRight * Coarseness);
    }
}
