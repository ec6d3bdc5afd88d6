using System.IO.Compression;
using System.Runtime.InteropServices;

namespace ContentBuilder;

/// <summary>
/// A texture as the game reads it: width, height and bytes for a pixel, then the compressed pixels, the lowest row first.
/// The game makes the smaller versions itself.
/// </summary>
sealed class Page(int width, int height, int channels)
{
    /// <summary>Sides are multiples of this, so that a page can be halved three times without a rest.</summary>
    const int Grid = 8;

    // Higher ones take five times as long and save a twentieth.
    const int Quality = 5;

    readonly byte[] _pixels = new byte[width * height * channels];

    public int Width => width;
    public int Height => height;

    public static int RoundUp(int length) => (length + Grid - 1) / Grid * Grid;

    /// <summary>A page for one picture. Its last column and row are repeated into what is left, so that its edges stay as they are.</summary>
    public static Page Of(Raster picture)
    {
        var page = new Page(RoundUp(picture.Width), RoundUp(picture.Height), Raster.Channels);
        var from = MemoryMarshal.Cast<byte, uint>(picture.Pixels.AsSpan());
        var to = MemoryMarshal.Cast<byte, uint>(page._pixels.AsSpan());
        for (var y = 0; y < page.Height; y++)
        {
            var row = from.Slice(Math.Min(y, picture.Height - 1) * picture.Width, picture.Width);
            row.CopyTo(to[(y * page.Width)..]);
            to.Slice(y * page.Width + row.Length, page.Width - row.Length).Fill(row[^1]);
        }
        return page;
    }

    /// <summary>Copies a picture with its lower left corner at (x, y).</summary>
    public void Put(int x, int y, int pictureWidth, int pictureHeight, ReadOnlySpan<byte> picture)
    {
        for (var row = 0; row < pictureHeight; row++)
            picture.Slice(row * pictureWidth * channels, pictureWidth * channels).CopyTo(_pixels.AsSpan(((y + row) * width + x) * channels));
    }

    public void Write(string path) => SafeFile.Write(path, stream =>
    {
        ReadOnlySpan<int> head = [width, height, channels];
        stream.Write(MemoryMarshal.AsBytes(head));
        using var packed = new BrotliStream(stream, new BrotliCompressionOptions { Quality = Quality }, leaveOpen: true);
        packed.Write(_pixels);
    });
}
