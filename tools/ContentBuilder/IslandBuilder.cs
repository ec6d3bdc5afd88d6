using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using VazuZududuv;

namespace ContentBuilder;

/// <summary>
/// Paints the ground of every island and cuts it into pages, leaving out the open sea. The index has the form of an
/// atlas; every piece has its pivot at the island's origin, so that all of them are shown at one place.
/// </summary>
sealed class IslandBuilder(string source, string art, string target, Report report)
{
    const int PageSide = 1024;

    /// <summary>Neighbours share a few pixels, so that no seam shows between them, also from afar.</summary>
    const int Side = PageSide - 2 * Page.Border;
    const int Step = Side - Page.Border;

    // Raise it when the same map would be painted differently.
    const string Version = "3";

    public void Build()
    {
        Directory.CreateDirectory(target);
        if (!Directory.Exists(source))
            return;
        var paint = string.Concat(Directory.GetFiles(art, "*.svg").Order(StringComparer.Ordinal).Select(Hash));
        foreach (var map in Directory.GetFiles(source, "*.txt"))
            Build(Path.GetFileNameWithoutExtension(map), map, HashOf(Version + paint + Hash(map)));
    }

    void Build(string name, string path, string hash)
    {
        var index = Path.Combine(target, name + ".atlas");
        if (File.Exists(index) && File.ReadLines(index).First() == hash)
            return;
        try
        {
            var painter = new IslandPainter(art, new IslandMap(path));
            var places = from top in Enumerable.Range(0, painter.Height / Step + 1)
                         from left in Enumerable.Range(0, painter.Width / Step + 1)
                         select (Left: left * Step, Top: top * Step);
            var pieces = places.AsParallel().AsOrdered().Select(place => (place.Left, place.Top, Raster: Paint(painter, place.Left, place.Top))).Where(piece => piece.Raster.Width > 1).ToList();
            Parallel.ForEach(pieces, (piece, _, number) =>
            {
                var page = new Page(PageSide, PageSide, Raster.Channels);
                page.PutWithBorder(Page.Border, Page.Border, piece.Raster.Width, piece.Raster.Height, piece.Raster.Pixels);
                page.Write(Path.Combine(target, PageName(name, hash, (int)number)));
            });
            SafeFile.WriteText(index, Describe(name, hash, painter, pieces));
            foreach (var old in Directory.EnumerateFiles(target, name + ".*.page"))
                if (!Path.GetFileName(old).StartsWith($"{name}.{hash}.", StringComparison.Ordinal))
                    File.Delete(old);
            report.Count("islands painted");
        }
        catch (Exception exception)
        {
            // The pieces are painted side by side, which packs their faults.
            report.Broken(path, exception.GetBaseException().Message);
        }
    }

    static Raster Paint(IslandPainter painter, int left, int top)
    {
        using var bitmap = painter.Paint(left, top, Side, Side);
        return Raster.Trim(Side, Side, RasterCache.PixelsOf(bitmap));
    }

    static string Describe(string name, string hash, IslandPainter painter, List<(int Left, int Top, Raster Raster)> pieces)
    {
        // Other art has two pixels for a design pixel, ground has one: its pieces count as half as large and are shown doubled.
        const float half = 0.5f;
        var text = new StringBuilder(hash).Append('\n');
        for (var i = 0; i < pieces.Count; i++)
            text.Append(CultureInfo.InvariantCulture, $"{PageName(name, hash, i)}\t{PageSide}\t{PageSide}\n");
        for (var i = 0; i < pieces.Count; i++)
        {
            var (left, top, raster) = pieces[i];
            var (pivotX, pivotY) = ((-painter.Left - left) * half, (-painter.Bottom - (painter.Height - top - Side)) * half);
            text.Append(CultureInfo.InvariantCulture, $"\n{i}\t{i}\t{Page.Border}\t{Page.Border}\t{raster.Width}\t{raster.Height}\t{raster.X}\t{raster.Y}");
            text.Append(CultureInfo.InvariantCulture, $"\t{Side * half}\t{Side * half}\t{pivotX}\t{pivotY}\t0\t0\t0\t0\t-\t-\t-");
        }
        return text.Append('\n').ToString();
    }

    static string PageName(string name, string hash, int number) => $"{name}.{hash}.{number}.page";

    static string Hash(string path) => Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(path)));

    static string HashOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..12];
}
