using System.Security.Cryptography;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>Draws SVG files, each content once: the results stay in a folder under the hash of what they were drawn from.</summary>
sealed class PageCache(string folder)
{
    /// <summary>Pixels for each design pixel, so that pictures stay sharp when the player zooms in.</summary>
    const int Scale = 2;

    /// <summary>In design pixels. Graphics cards of the oldest kind that runs the game take no larger textures.</summary>
    const int LongestSide = 4096 / Scale;

    // Part of every hash: raise it when the same file would be drawn, stored or described differently.
    const string Version = "2";

    public static string Key(byte[] svg) => Convert.ToHexStringLower(SHA256.HashData([.. Encoding.ASCII.GetBytes(Version), .. svg]))[..32];

    /// <summary>Puts the picture's page into the target folder and gives its description for the index.</summary>
    public string Deliver(string key, byte[] svg, string target, out bool isNew)
    {
        var file = key + ".page";
        var (kept, description) = (Path.Combine(folder, file), Path.Combine(folder, key + ".line"));
        isNew = !File.Exists(kept) || !File.Exists(description);
        if (isNew)
        {
            var head = SvgHead.Read(svg);
            if (Math.Max(head.Width, head.Height) > LongestSide)
                throw new FormatException($"Too large: {LongestSide} is the longest side.");
            var raster = Draw(svg, head);
            var page = Page.Of(raster);
            page.Write(kept);
            SafeFile.WriteText(description, AtlasIndex.Describe(file, page, raster, head));
        }
        if (!File.Exists(Path.Combine(target, file)))
            SafeFile.Write(Path.Combine(target, file), stream => stream.Write(File.ReadAllBytes(kept)));
        return File.ReadAllText(description);
    }

    /// <summary>Forgets everything that was not asked for in this build.</summary>
    public void Keep(IReadOnlySet<string> keys)
    {
        SafeFile.KeepOnly(folder, "*.page", keys);
        SafeFile.KeepOnly(folder, "*.line", keys);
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
