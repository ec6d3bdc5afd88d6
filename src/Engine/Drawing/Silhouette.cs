using System.Numerics;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Where a texture shows anything, and where nothing shines through it, in bands from the lowest up.</summary>
sealed class Silhouette
{
    /// <summary>It is taken from the quarter size, whose pixels stand for so many texels each way.</summary>
    const int Coarseness = 4;

    /// <summary>
    /// A band is four numbers of texels from the left: where what shows begins and ends, and where what is solid begins and
    /// ends. They are multiplied by these signs, so that for each of them less is the safe side: more shows, less is solid.
    /// </summary>
    public static Vector4 Signs => new(1, -1, -1, 1);

    readonly Vector4[] _bands;

    Silhouette(Vector4[] bands) => _bands = bands;

    /// <summary>Of a picture with its smaller versions; null for one whose quarter size doesn't match it.</summary>
    public static Silhouette? Of(ReadOnlySpan<byte> levels, int width, int height)
    {
        if (width % Coarseness != 0 || height % Coarseness != 0)
            return null;
        var quarter = levels[((width * height + width * height / 4) * 4)..];
        var row = width / Coarseness * 4;
        var bands = new Vector4[height / Coarseness];
        for (var y = 0; y < bands.Length; y++)
            bands[y] = Measure(quarter.Slice(y * row, row));
        return new Silhouette(bands);
    }

    /// <summary>What shows in any of the rows of texels from one height to another, and what is solid in all of them.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector4 Between(float bottom, float top)
    {
        var bands = _bands;
        var first = Math.Min(Math.Max(float.ConvertToIntegerNative<int>(bottom / Coarseness), 0), bands.Length - 1);
        var last = Math.Min(float.ConvertToIntegerNative<int>(top / Coarseness), bands.Length - 1);
        var band = bands[first];
        for (var i = first + 1; i <= last; i++)
            band = Vector4.MinNative(band, bands[i]);
        return band;
    }

    /// <summary>Of several solid stretches the longest counts.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static Vector4 Measure(ReadOnlySpan<byte> row)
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
        return new Vector4(left, right, solidLeft, solidRight) * Coarseness * Signs;
    }
}
