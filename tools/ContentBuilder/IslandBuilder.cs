using System.Security.Cryptography;
using System.Text;
using Svg.Skia;
using VazuZududuv;

namespace ContentBuilder;

/// <summary>
/// Paints the ground of every island and cuts it into pages, leaving out the open sea. The index has the form of an
/// atlas; every piece has its pivot at the island's origin, so that all of them are shown at one place.
/// </summary>
sealed class IslandBuilder(string source, string art, string target, Report report)
{
    const int Side = 1024;

    /// <summary>Neighbours share a few pixels, so that no seam shows between them, also from afar.</summary>
    const int Step = Side - 8;

    // Raise it when the same map would be painted differently.
    const string Version = "13";

    public void Build()
    {
        Directory.CreateDirectory(target);
        if (!Directory.Exists(source))
            return;
        var paint = string.Concat(Directory.GetFiles(art, "*.svg").Order(StringComparer.Ordinal).Select(Hash));
        foreach (var map in Directory.GetFiles(source, "*.txt"))
            Build(Path.GetFileNameWithoutExtension(map), map, HashOf(Version + paint + Hash(map) + (DrawingOf(map) is { } drawing ? Hash(drawing) : "")));
    }

    void Build(string name, string path, string hash)
    {
        var index = Path.Combine(target, name + ".atlas");
        if (AtlasIndex.IsUpToDate(index, hash))
            return;
        try
        {
            using var svg = new SKSvg();
            var painter = new IslandPainter(art, new IslandMap(path), DrawingOf(path) is { } drawing ? svg.Load(drawing) : null);
            var places = from top in Enumerable.Range(0, painter.Height / Step + 1)
                         from left in Enumerable.Range(0, painter.Width / Step + 1)
                         select (Left: left * Step, Top: top * Step);
            var pieces = places.AsParallel().AsOrdered().Select(place => (place.Left, place.Top, Raster: Paint(painter, place.Left, place.Top))).Where(piece => piece.Raster.Width > 1).ToList();
            var sprites = pieces.AsParallel().AsOrdered().Select((piece, number) =>
            {
                var file = $"{name}.{hash}.{number}.page";
                piece.Raster.RoundColors();
                var page = Page.Of(piece.Raster);
                page.Write(Path.Combine(target, file));
                return ($"{number}", AtlasIndex.Describe(file, page, piece.Raster, HeadOf(painter, piece.Left, piece.Top)));
            });
            AtlasIndex.Write(index, hash, sprites);
            foreach (var old in Directory.EnumerateFiles(target, name + ".*.page"))
                if (!Path.GetFileName(old).StartsWith($"{name}.{hash}.", StringComparison.Ordinal))
                    File.Delete(old);
            report.Count("islands painted");
        }
        catch (Exception exception)
        {
            report.Broken(path, exception);
        }
    }

    static string? DrawingOf(string map) => Path.ChangeExtension(map, "svg") is var path && File.Exists(path) ? path : null;

    static Raster Paint(IslandPainter painter, int left, int top)
    {
        using var bitmap = painter.Paint(left, top, Side, Side);
        return Raster.Trim(Side, Side, PageCache.PixelsOf(bitmap));
    }

    static SvgHead HeadOf(IslandPainter painter, int left, int top)
    {
        // Other art has two pixels for a design pixel, ground has one: its pieces count as half as large and are shown doubled.
        const float half = 0.5f;
        var (pivotX, pivotY) = (-painter.Left - left, -painter.Bottom - (painter.Height - top - Side));
        return new SvgHead(Side * half, Side * half, pivotX * half, pivotY * half, Slice: new float[4], Footprint: "-");
    }

    static string Hash(string path) => Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(path)));

    static string HashOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..12];
}
