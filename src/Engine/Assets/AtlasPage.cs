using System.IO.Compression;
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A texture that lies compressed in a file. It is on the graphics card only while somebody looks at it, so the memory
/// that the game takes follows what it shows, not what it has.
/// </summary>
sealed partial class AtlasPage(string path, int width, int height) : Texture(width, height)
{
    /// <summary>Pages are read one after the other and soon forgotten, so they share their memory.</summary>
    static readonly WeakReference<byte[]> _memory = new([]);

    /// <summary>Seconds after which a page that nobody looks at leaves the graphics card.</summary>
    const double LongestRest = 60;

    /// <summary>The same while the pages there take more than <see cref="Budget"/>.</summary>
    const double ShortestRest = 1;

    static readonly List<AtlasPage> _loaded = [];

    /// <summary>When the last frame was drawn. What it showed is still in sight, however long it took.</summary>
    static double _lastFrame;

    Silhouette? _silhouette;
    double _loadedAt;
    bool _wasRead;
    int _bytes;

    /// <summary>Bytes. What is in sight stays, whatever it takes.</summary>
    internal static long Budget => AreHalvesWorthIt ? 80_000_000 : 120_000_000;

    /// <summary>What the pages on the graphics card take.</summary>
    internal static long LoadedBytes { get; private set; }

    /// <summary>Known from the first reading on, which asking for it brings about.</summary>
    internal override Silhouette? Silhouette
    {
        get
        {
            if (!_wasRead && Graphics.IsReady)
                _ = Id;
            return _silhouette;
        }
    }

    /// <summary>Islands that were left and dialogs that were closed don't keep their pictures for ever.</summary>
    internal static void UnloadResting()
    {
        // Those that came first go first.
        for (var i = 0; i < _loaded.Count; i++)
        {
            var page = _loaded[i];
            var rest = Time.SinceStartup - page.LastUse;
            var isInTheWay = LoadedBytes > Budget && page.LastUse < _lastFrame - ShortestRest;
            if (rest is >= 0 and <= LongestRest && !isInTheWay)
                continue;
            page.Rest();
            i--;
        }
        _lastFrame = Time.SinceStartup;
    }

    internal static void UnloadSince(double time) => _loaded.FindAll(page => page._loadedAt >= time).ForEach(static page => page.Rest());

    public override void Rest()
    {
        if (!_loaded.Remove(this))
            return;
        Unload();
        LoadedBytes -= _bytes;
        (_bytes, _isHalved) = (0, false);
    }

    /// <summary>The picture, then its half, quarter... sizes down to one pixel. A damaged one is clear.</summary>
    internal override ReadOnlySpan<byte> ReadLevels()
    {
        var levels = TryGetFetched(out var fetched) ? fetched : ReadNow();
        if (!_wasRead && levels.Length == Mipmaps.CountPixels(Width, Height) * 4)
            _silhouette = Silhouette.Of(levels, Width, Height);
        _wasRead = true;
        levels = Needed(levels);
        _loaded.Add(this);
        _loadedAt = Time.SinceStartup;
        LoadedBytes += _bytes = levels.Length;
        return levels;
    }

    Span<byte> ReadNow()
    {
        try
        {
            return ReadFile(GetMemory);
        }
        catch (Exception exception) when (IsDamage(exception))
        {
            ContentProblem.ReportDamage(path, 0, exception.Message);
            var clear = GetMemory(Mipmaps.CountPixels(Width, Height) * 4);
            clear.Clear();
            return clear;
        }
    }

    static bool IsDamage(Exception exception) => exception is IOException or InvalidDataException or InvalidOperationException or UnauthorizedAccessException;

    Span<byte> ReadFile(Func<int, Span<byte>> getMemory)
    {
        using var file = File.OpenRead(path);
        Span<int> head = stackalloc int[3];
        file.ReadExactly(MemoryMarshal.AsBytes(head));
        if (head[0] != Width || head[1] != Height || head[2] is not (1 or 4))
            throw new InvalidDataException("It belongs to another index.");
        var channels = head[2];
        var levels = getMemory(Mipmaps.CountPixels(Width, Height) * channels);
        using var pixels = new BrotliStream(file, CompressionMode.Decompress);
        pixels.ReadExactly(levels[..(Width * Height * channels)]);
        Mipmaps.Fill(levels, Width, Height, channels);
        return levels;
    }

    static Span<byte> GetMemory(int length)
    {
        if (!_memory.TryGetTarget(out var memory) || memory.Length < length)
            _memory.SetTarget(memory = GC.AllocateUninitializedArray<byte>((int)BitOperations.RoundUpToPowerOf2((uint)length)));
        return memory.AsSpan(0, length);
    }
}
