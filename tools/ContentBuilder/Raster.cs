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

    public void Write(string path) => SafeFile.Write(path, stream =>
    {
        using var writer = new BinaryWriter(stream);
        writer.Write(X);
        writer.Write(Y);
        writer.Write(Width);
        writer.Write(Height);
        writer.Write(Pixels);
    });

    public static Raster Read(string path)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        var (x, y, width, height) = (reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32());
        var pixels = new byte[width * height * Channels];
        reader.BaseStream.ReadExactly(pixels);
        return new Raster(x, y, width, height, pixels);
    }
}
