using System.Security.Cryptography;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>Draws SVG files, each content once: the results stay in a folder under the hash of what they were drawn from.</summary>
sealed class RasterCache(string folder)
{
    /// <summary>Pixels for each design pixel, so that pictures stay sharp when the player zooms in.</summary>
    public const int Scale = 2;

    // Part of every hash: raise it when the same file would be drawn differently.
    const string Version = "1";

    public static string Key(byte[] svg) => Convert.ToHexStringLower(SHA256.HashData([.. Encoding.ASCII.GetBytes(Version), .. svg]))[..32];

    public Raster Get(string key, byte[] svg, SvgHead head, out bool isNew)
    {
        var path = Path.Combine(folder, key + ".raster");
        isNew = !File.Exists(path);
        if (!isNew)
            return Raster.Read(path);

        var raster = Draw(svg, head);
        raster.Write(path);
        return raster;
    }

    /// <summary>Forgets everything that was not asked for in this build.</summary>
    public void Keep(IReadOnlySet<string> keys)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*.raster"))
            if (!keys.Contains(Path.GetFileNameWithoutExtension(file)))
                File.Delete(file);
    }

    static Raster Draw(byte[] svg, SvgHead head)
    {
        using var document = new SKSvg();
        using var stream = new MemoryStream(svg);
        var picture = document.Load(stream) ?? throw new FormatException("Nothing in it can be drawn.");

        var info = new SKImageInfo((int)MathF.Ceiling(head.Width * Scale), (int)MathF.Ceiling(head.Height * Scale), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var bitmap = new SKBitmap(info);
        using (var canvas = new SKCanvas(bitmap))
        {
            // The picture begins at the corner of its viewBox, wherever that starts.
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(Scale);
            canvas.DrawPicture(picture);
        }

        var pixels = PixelsOf(bitmap);

        // Interface art keeps its air, so that it can be sliced, filled and cut by plain fractions.
        return head.StandsOnOrigin ? Raster.Trim(info.Width, info.Height, pixels) : new Raster(0, 0, info.Width, info.Height, pixels);
    }

    /// <summary>The bitmap's rows, the lowest first.</summary>
    public static byte[] PixelsOf(SKBitmap bitmap)
    {
        var pixels = new byte[bitmap.ByteCount];
        var drawn = bitmap.GetPixelSpan();
        for (var y = 0; y < bitmap.Height; y++)
            drawn.Slice((bitmap.Height - 1 - y) * bitmap.RowBytes, bitmap.RowBytes).CopyTo(pixels.AsSpan(y * bitmap.RowBytes));
        return pixels;
    }
}
