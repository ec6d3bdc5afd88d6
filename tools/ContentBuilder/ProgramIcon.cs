using SkiaSharp;
using Svg.Skia;

namespace ContentBuilder;

/// <summary>The icon that Windows shows for the program's file: the window's own, in the sizes that the system asks for.</summary>
static class ProgramIcon
{
    static readonly int[] _sizes = [256, 128, 64, 48, 32, 24, 16];

    /// <summary>Draws it when the picture is newer. Content without the picture has no icon.</summary>
    public static void Build(string svg, string icon, Report report)
    {
        if (File.GetLastWriteTimeUtc(svg) <= File.GetLastWriteTimeUtc(icon))
            return;
        try
        {
            using var document = new SKSvg();
            var picture = document.Load(svg) ?? throw new FormatException("Nothing in it can be drawn.");
            SafeFile.Write(icon, stream => Write(stream, [.. _sizes.Select(size => Draw(picture, size))]));
            report.Count("icons drawn");
        }
        catch (Exception exception)
        {
            report.Broken(svg, exception);
        }
    }

    static byte[] Draw(SKPicture picture, int size)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        surface.Canvas.Scale(size / picture.CullRect.Width);
        surface.Canvas.DrawPicture(picture);
        using var image = surface.Snapshot();
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    /// <summary>A list of the pictures, then the pictures themselves as PNG files.</summary>
    static void Write(Stream stream, byte[][] pictures)
    {
        const int headLength = 6;
        const int entryLength = 16;
        using var writer = new BinaryWriter(stream);
        writer.Write((short)0);
        writer.Write((short)1);
        writer.Write((short)pictures.Length);
        var place = headLength + entryLength * pictures.Length;
        foreach (var (size, picture) in _sizes.Zip(pictures))
        {
            // A side of 256 is written as 0.
            writer.Write((byte)size);
            writer.Write((byte)size);
            writer.Write((short)0);
            writer.Write((short)1);
            writer.Write((short)32);
            writer.Write(picture.Length);
            writer.Write(place);
            place += picture.Length;
        }
        foreach (var picture in pictures)
            writer.Write(picture);
    }
}
