using System.Runtime.InteropServices;

namespace ContentBuilder;

/// <summary>
/// A texture as the graphics card takes it: lowest row first, followed by its half, quarter... sizes down to one pixel.
/// </summary>
sealed class Page(int width, int height, int channels)
{
    /// <summary>
    /// Free pixels round every picture, and the grid they stand on. Down to the quarter size no picture bleeds into its
    /// neighbour.
    /// </summary>
    public const int Border = 4;

    readonly byte[] _pixels = new byte[width * height * channels];

    public int Width => width;
    public int Height => height;

    public static int RoundUp(int length) => (length + Border - 1) / Border * Border;

    /// <summary>Copies a picture with its lower left corner at (x, y).</summary>
    public void Put(int x, int y, int pictureWidth, int pictureHeight, ReadOnlySpan<byte> picture)
    {
        for (var row = 0; row < pictureHeight; row++)
            picture.Slice(row * pictureWidth * channels, pictureWidth * channels).CopyTo(_pixels.AsSpan(((y + row) * width + x) * channels));
    }

    /// <summary>Copies a picture, too, and repeats its edge pixels into the border round it.</summary>
    public void PutWithBorder(int x, int y, int pictureWidth, int pictureHeight, ReadOnlySpan<byte> picture)
    {
        for (var row = -Border; row < RoundUp(pictureHeight) + Border; row++)
        {
            var from = picture.Slice(Math.Clamp(row, 0, pictureHeight - 1) * pictureWidth * channels, pictureWidth * channels);
            var to = _pixels.AsSpan(((y + row) * width + x - Border) * channels, (RoundUp(pictureWidth) + 2 * Border) * channels);
            for (var i = 0; i < Border; i++)
                from[..channels].CopyTo(to[(i * channels)..]);
            from.CopyTo(to[(Border * channels)..]);
            for (var i = Border * channels + from.Length; i < to.Length; i += channels)
                from[^channels..].CopyTo(to[i..]);
        }
    }

    public void Write(string path) => SafeFile.Write(path, stream =>
    {
        ReadOnlySpan<int> head = [width, height, channels];
        stream.Write(MemoryMarshal.AsBytes(head));
        var (level, levelWidth, levelHeight) = (_pixels, width, height);
        stream.Write(level);
        while (levelWidth > 1 || levelHeight > 1)
        {
            level = Halve(level, ref levelWidth, ref levelHeight);
            stream.Write(level);
        }
    });

    byte[] Halve(byte[] pixels, ref int fullWidth, ref int fullHeight)
    {
        var (halfWidth, halfHeight) = (Math.Max(fullWidth / 2, 1), Math.Max(fullHeight / 2, 1));
        var half = new byte[halfWidth * halfHeight * channels];
        var right = fullWidth > 1 ? channels : 0;
        var up = fullHeight > 1 ? fullWidth * channels : 0;
        var rowLength = fullWidth * channels;
        for (var y = 0; y < halfHeight; y++)
            for (var x = 0; x < halfWidth; x++)
                for (var c = 0; c < channels; c++)
                {
                    var i = y * 2 * rowLength + x * 2 * channels + c;
                    half[(y * halfWidth + x) * channels + c] = (byte)((pixels[i] + pixels[i + right] + pixels[i + up] + pixels[i + up + right] + 2) / 4);
                }
        (fullWidth, fullHeight) = (halfWidth, halfHeight);
        return half;
    }
}
