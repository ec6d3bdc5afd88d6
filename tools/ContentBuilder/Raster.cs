namespace ContentBuilder;

/// <summary>
/// A drawn picture without its empty margins. (X, Y) is where it lies in the whole picture, counted in pixels from the
/// lower left corner; the lowest row comes first. Colours are premultiplied, red first.
/// </summary>
sealed record Raster(int X, int Y, int Width, int Height, byte[] Pixels)
{
    public const int Channels = 4;

    /// <summary>Cuts empty margins off, but leaves one empty pixel where there is one: edges fade into it.</summary>
    public static Raster Trim(int width, int height, byte[] pixels)
    {
        var (left, right, bottom, top) = (width, -1, height, -1);
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                if (pixels[(y * width + x) * Channels + 3] == 0)
                    continue;
                left = Math.Min(left, x);
                right = Math.Max(right, x);
                bottom = Math.Min(bottom, y);
                top = y;
            }
        }
        if (right < 0)
            return new Raster(0, 0, 1, 1, new byte[Channels]);

        left = Math.Max(left - 1, 0);
        bottom = Math.Max(bottom - 1, 0);
        right = Math.Min(right + 1, width - 1);
        top = Math.Min(top + 1, height - 1);
        var cut = new Raster(left, bottom, right - left + 1, top - bottom + 1, new byte[(right - left + 1) * (top - bottom + 1) * Channels]);
        for (var y = 0; y < cut.Height; y++)
            pixels.AsSpan(((bottom + y) * width + left) * Channels, cut.Width * Channels).CopyTo(cut.Pixels.AsSpan(y * cut.Width * Channels));
        return cut;
    }

    /// <summary>
    /// How far the picture reaches to the left and to the right in each of some bands of equal height, the lowest first:
    /// two bytes for a band, from 0 to 255 across the width. Soft shadows don't count; an empty band is "ff00".
    /// </summary>
    public string Outline()
    {
        const int bands = 16;
        const int solid = 128;
        Span<byte> outline = stackalloc byte[bands * 2];
        for (var band = 0; band < bands; band++)
        {
            var (left, right) = (Width, -1);
            for (var y = band * Height / bands; y < Math.Max((band + 1) * Height / bands, band * Height / bands + 1); y++)
                for (var x = 0; x < Width; x++)
                    if (Pixels[(y * Width + x) * Channels + 3] >= solid)
                        (left, right) = (Math.Min(left, x), Math.Max(right, x));
            outline[band * 2] = (byte)(left * 255 / Width);
            outline[band * 2 + 1] = (byte)((right + 1) * 255 / Width);
        }
        return Convert.ToHexStringLower(outline);
    }

    /// <summary>
    /// Moves the colours of solid pixels to the nearest multiple of three. No eye sees a step of one in 255, and a
    /// grainy picture takes far less room.
    /// </summary>
    public void RoundColors()
    {
        for (var i = 0; i < Pixels.Length; i += Channels)
            if (Pixels[i + 3] == byte.MaxValue)
                for (var channel = 0; channel < 3; channel++)
                    Pixels[i + channel] = (byte)((Pixels[i + channel] + 1) / 3 * 3);
    }
}
