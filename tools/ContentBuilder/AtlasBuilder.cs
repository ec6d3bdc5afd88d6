using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>
/// Gives every picture a page of its own, so that the game holds in memory only what it shows, and every folder an
/// index. Pages are named after what they were drawn from, so an index never points at a page of another build.
/// </summary>
sealed class AtlasBuilder(string source, string target, PageCache cache, Report report)
{
    readonly HashSet<string> _usedKeys = [];

    sealed record Source(string Path, byte[] Svg, string Key)
    {
        public string Name => System.IO.Path.GetFileNameWithoutExtension(Path);
    }

    public void Build()
    {
        Directory.CreateDirectory(target);
        var atlases = Directory.EnumerateDirectories(source).Select(folder => Path.GetFileName(folder)).ToHashSet();
        foreach (var atlas in atlases.Order(StringComparer.Ordinal))
            Build(atlas);
        SafeFile.KeepOnly(target, "*.atlas", atlases);
        SafeFile.KeepOnly(target, "*.page", _usedKeys);
        cache.Keep(_usedKeys);
    }

    void Build(string atlas)
    {
        var files = Directory.GetFiles(Path.Combine(source, atlas), "*.svg").Order(StringComparer.Ordinal).ToList();
        var sources = files.AsParallel().AsOrdered().Select(Load).OfType<Source>().ToList();
        _usedKeys.UnionWith(sources.Select(picture => picture.Key));
        var hash = Hash(sources);
        var index = Path.Combine(target, atlas + ".atlas");
        if (AtlasIndex.IsUpToDate(index, hash))
            return;

        // Two files may hold the same picture; they share its page.
        var descriptions = sources.DistinctBy(picture => picture.Key).AsParallel().Select(picture => (picture.Key, Text: Draw(picture))).ToDictionary();
        var sprites = sources.Where(picture => descriptions[picture.Key] != null).Select(picture => (picture.Name, descriptions[picture.Key]!)).ToList();

        // With a broken picture the atlas doesn't count as finished: the next build tries, and complains, again.
        AtlasIndex.Write(index, sprites.Count == files.Count ? hash : hash + " incomplete", sprites);
        report.Count("atlases listed");
    }

    Source? Load(string path)
    {
        try
        {
            var svg = Collage.Expand(File.ReadAllBytes(path), source);
            return new Source(path, svg, PageCache.Key(svg));
        }
        catch (Exception exception)
        {
            report.Broken(path, exception);
            return null;
        }
    }

    string? Draw(Source picture)
    {
        try
        {
            var description = cache.Deliver(picture.Key, picture.Svg, target, out var isNew);
            if (isNew)
                report.Count("pictures drawn");
            return description;
        }
        catch (Exception exception)
        {
            report.Broken(picture.Path, exception);
            return null;
        }
    }

    static string Hash(List<Source> sources) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Concat(sources.Select(source => source.Name + source.Key)))))[..12];
}
