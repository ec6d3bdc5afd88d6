using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The smaller versions of a picture. They lie behind it, each half the size of the last, down to one pixel.</summary>
static class Mipmaps
{
    /// <summary>Those of the picture and of all its smaller versions.</summary>
    public static int CountPixels(int width, int height)
    {
        var count = width * height;
        for (; width > 1 || height > 1; count += width * height)
            (width, height) = (Half(width), Half(height));
        return count;
    }

    /// <summary>Makes them of the picture at the start, which has one byte for a pixel or four.</summary>
    public static void Fill(Span<byte> levels, int width, int height, int channels)
    {
        for (; width > 1 || height > 1; (width, height) = (Half(width), Half(height)))
        {
            var (row, halfRow) = (width * channels, Half(width) * channels);
            var half = levels[(row * height)..];
            for (var y = 0; y < Half(height); y++)
            {
                var lower = levels.Slice(y * 2 * row, row);
                var upper = levels.Slice(Math.Min(y * 2 + 1, height - 1) * row, row);
                var to = half.Slice(y * halfRow, halfRow);
                if (channels == 1)
                    HalveGrey(lower, upper, to);
                else
                    HalveColors(MemoryMarshal.Cast<byte, uint>(lower), MemoryMarshal.Cast<byte, uint>(upper), MemoryMarshal.Cast<byte, uint>(to));
            }
            levels = half;
        }
    }

    public static int Half(int length) => Math.Max(length / 2, 1);

    // Most of their work comes at the start, before the compiler would have got round to them.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void HalveGrey(ReadOnlySpan<byte> lower, ReadOnlySpan<byte> upper, Span<byte> to)
    {
        var next = lower.Length > 1 ? 1 : 0;
        for (var x = 0; x < to.Length; x++)
            to[x] = (byte)((lower[x * 2] + lower[x * 2 + next] + upper[x * 2] + upper[x * 2 + next] + 2) / 4);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void HalveColors(ReadOnlySpan<uint> lower, ReadOnlySpan<uint> upper, Span<uint> to)
    {
        // Two channels at a time, each with room for the sum.
        const uint even = 0x00ff00ff, rounding = 0x00020002;
        var next = lower.Length > 1 ? 1 : 0;
        for (var x = 0; x < to.Length; x++)
        {
            var (a, b, c, d) = (lower[x * 2], lower[x * 2 + next], upper[x * 2], upper[x * 2 + next]);
            var redBlue = (a & even) + (b & even) + (c & even) + (d & even) + rounding;
            var greenAlpha = (a >> 8 & even) + (b >> 8 & even) + (c >> 8 & even) + (d >> 8 & even) + rounding;
            to[x] = redBlue >> 2 & even | (greenAlpha >> 2 & even) << 8;
        }
    }
}
