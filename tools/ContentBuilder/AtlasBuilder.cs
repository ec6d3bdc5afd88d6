using System.Collections.Concurrent;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>
/// Packs every folder of pictures into pages and writes an index beside them. A folder in which nothing changed is left
/// alone. Page names carry the folder's hash, so an index never points at pages of another build.
/// </summary>
sealed class AtlasBuilder(string source, string target, RasterCache cache, Report report)
{
    const int PageSize = 2048;

    // Part of every folder's hash: raise it when the files written here change their form.
    const string Version = "4";

    readonly ConcurrentDictionary<string, byte> _usedKeys = [];

    sealed record Source(string Name, string Path, byte[] Svg, string Key);

    sealed record Picture(string Name, SvgHead Head, Raster Raster);

    sealed record Placed(Picture Picture, int Page, Box Box);

    public void Build()
    {
        Directory.CreateDirectory(target);
        var atlases = Directory.EnumerateDirectories(source).Select(folder => Path.GetFileName(folder)).ToHashSet();
        foreach (var index in Directory.EnumerateFiles(target, "*.atlas"))
            if (!atlases.Contains(Path.GetFileNameWithoutExtension(index)))
                Remove(index);
        foreach (var atlas in atlases.Order(StringComparer.Ordinal))
            Build(atlas);
        cache.Keep(_usedKeys.Keys.ToHashSet());
    }

    void Build(string atlas)
    {
        var files = Directory.GetFiles(Path.Combine(source, atlas), "*.svg").Order(StringComparer.Ordinal);
        var sources = files.AsParallel().AsOrdered().Select(Load).ToList();
        var hash = Hash(sources);
        var index = Path.Combine(target, atlas + ".atlas");
        if (File.Exists(index) && File.ReadLines(index).FirstOrDefault() == hash)
            return;

        var pictures = sources.AsParallel().AsOrdered().Select(Draw).OfType<Picture>().ToList();
        var placed = Place(pictures, out var pages);
        Parallel.For(0, pages.Count, i =>
        {
            var page = new Page(Page.RoundUp(pages[i].UsedWidth), Page.RoundUp(pages[i].UsedHeight), Raster.Channels);
            foreach (var (picture, _, box) in placed.Where(place => place.Page == i))
                page.PutWithBorder(box.X, box.Y, picture.Raster.Width, picture.Raster.Height, picture.Raster.Pixels);
            page.Write(Path.Combine(target, PageName(atlas, hash, i)));
        });

        // With a broken picture the atlas doesn't count as finished: the next build tries, and complains, again.
        var state = pictures.Count == sources.Count ? hash : hash + " incomplete";
        SafeFile.WriteText(index, Describe(state, pages.Select((page, i) => $"{PageName(atlas, hash, i)}\t{Page.RoundUp(page.UsedWidth)}\t{Page.RoundUp(page.UsedHeight)}"), placed));
        foreach (var old in Directory.EnumerateFiles(target, atlas + ".*.page"))
            if (!Path.GetFileName(old).StartsWith($"{atlas}.{hash}.", StringComparison.Ordinal))
                File.Delete(old);
        report.Count("atlases packed");
    }

    Source Load(string path)
    {
        var svg = File.ReadAllBytes(path);
        var key = RasterCache.Key(svg);
        _usedKeys[key] = 0;
        return new Source(Path.GetFileNameWithoutExtension(path), path, svg, key);
    }

    Picture? Draw(Source picture)
    {
        try
        {
            var head = SvgHead.Read(picture.Svg);
            var raster = cache.Get(picture.Key, picture.Svg, head, out var isNew);
            if (isNew)
                report.Count("pictures drawn");
            if (Page.RoundUp(Math.Max(raster.Width, raster.Height)) + 2 * Page.Border > PageSize)
                throw new FormatException($"Too large: {PageSize / RasterCache.Scale - 2 * Page.Border} is the longest side.");
            return new Picture(picture.Name, head, raster);
        }
        catch (Exception exception)
        {
            report.Broken(picture.Path, exception.Message);
            return null;
        }
    }

    static List<Placed> Place(List<Picture> pictures, out List<Packer> pages)
    {
        pages = [];
        var placed = new List<Placed>();
        foreach (var picture in pictures.OrderByDescending(picture => Math.Max(picture.Raster.Width, picture.Raster.Height)).ThenBy(picture => picture.Name, StringComparer.Ordinal))
        {
            var (width, height) = (Page.RoundUp(picture.Raster.Width) + 2 * Page.Border, Page.RoundUp(picture.Raster.Height) + 2 * Page.Border);
            var page = 0;
            Box box;
            while (true)
            {
                if (page == pages.Count)
                    pages.Add(new Packer(PageSize, PageSize));
                if (pages[page].TryPlace(width, height, out box))
                    break;
                page++;
            }
            placed.Add(new Placed(picture, page, new Box(box.X + Page.Border, box.Y + Page.Border, picture.Raster.Width, picture.Raster.Height)));
        }
        placed.Sort((a, b) => string.CompareOrdinal(a.Picture.Name, b.Picture.Name));
        return placed;
    }

    /// <summary>
    /// The state, the pages with their sizes, an empty line, then a line for each sprite: name, page, its rectangle there in pixels, that
    /// rectangle's corner in the whole picture in pixels, whole size, pivot and slice (left, top, right, bottom) in
    /// design pixels, footprint, outline, marks.
    /// </summary>
    static string Describe(string state, IEnumerable<string> pages, List<Placed> placed)
    {
        var text = new StringBuilder().Append(state).Append('\n');
        foreach (var page in pages)
            text.Append(page).Append('\n');
        foreach (var (picture, page, box) in placed)
        {
            var (head, raster) = (picture.Head, picture.Raster);
            text.Append(CultureInfo.InvariantCulture, $"\n{picture.Name}\t{page}\t{box.X}\t{box.Y}\t{box.Width}\t{box.Height}\t{raster.X}\t{raster.Y}");
            text.Append(CultureInfo.InvariantCulture, $"\t{head.Width}\t{head.Height}\t{head.PivotX}\t{head.PivotY}");
            foreach (var side in head.Slice)
                text.Append(CultureInfo.InvariantCulture, $"\t{side}");
            text.Append('\t').Append(head.Footprint).Append('\t').Append(head.StandsOnOrigin ? raster.Outline() : "-").Append('\t').Append(head.Marks);
        }
        return text.Append('\n').ToString();
    }

    static string PageName(string atlas, string hash, int number) => $"{atlas}.{hash}.{number}.page";

    static string Hash(List<Source> sources)
    {
        var text = new StringBuilder(Version);
        foreach (var source in sources)
            text.Append(source.Name).Append(source.Key);
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())))[..12];
    }

    void Remove(string index)
    {
        File.Delete(index);
        foreach (var page in Directory.EnumerateFiles(target, Path.GetFileNameWithoutExtension(index) + ".*.page"))
            File.Delete(page);
    }
}
