using System.IO.MemoryMappedFiles;

namespace Engine;

// A dialog brings many large pictures at once. While it fades in nobody misses them, so another thread reads them.
sealed unsafe partial class AtlasPage
{
    /// <summary>A page of fewer pixels is read in no time.</summary>
    const int LeastFetchedPixels = 128 * 128;

    /// <summary>How fast fetched pages go to the graphics card: a quick frame takes few of them, a slow one many.</summary>
    const float BytesPerSecond = 120e6f;

    static readonly List<AtlasPage> _fetching = [];

    /// <summary>Tells whether the file could be read.</summary>
    Task<bool>? _fetch;

    // Straight from the system, and straight back: a heap would keep it, and one for each thread.
    MemoryMappedViewAccessor? _fetched;
    int _fetchedLength;

    /// <summary>On in play. Off, every picture is complete in the frame that first shows it.</summary>
    internal static bool Fetches { get; set; }

    /// <summary>The renderer is left out of this frame, because a page of it is on its way.</summary>
    internal static bool KeepsWaiting(Renderer renderer)
    {
        if (!Fetches || renderer is not GuiGraphic)
            return false;
        var waits = false;
        foreach (ref readonly var run in renderer.Quads.PlacedRuns)
            if (run.Texture is AtlasPage { _bytes: 0 } page)
            {
                if (page._fetch == null && page.Width * page.Height > LeastFetchedPixels && renderer.InheritedAlpha < 1)
                    page.Fetch();
                waits |= page._fetch != null;
            }
        return waits;
    }

    /// <summary>Brings pages that have arrived to the graphics card.</summary>
    internal static void TakeFetched()
    {
        var bytes = 0;
        while (bytes <= BytesPerSecond * Time.UnscaledDelta && _fetching.Find(static page => page._fetch!.IsCompleted) is { } page)
        {
            _ = page.Id;
            bytes += page._bytes;
            _fetching.Remove(page);
            page._fetched?.Dispose();
            page._fetched = null;
            page._fetch = null;
        }
    }

    void Fetch()
    {
        _fetching.Add(this);
        _fetch = Task.Run(() =>
        {
            try
            {
                ReadFile(MapMemory);
                return true;
            }
            catch (Exception exception) when (IsDamage(exception))
            {
                // The frame's thread will find the same, and report it.
                return false;
            }
        });
    }

    Span<byte> MapMemory(int length)
    {
        using var memory = MemoryMappedFile.CreateNew(null, length);
        (_fetched, _fetchedLength) = (memory.CreateViewAccessor(), length);
        return Fetched;
    }

    Span<byte> Fetched => new((void*)_fetched!.SafeMemoryMappedViewHandle.DangerousGetHandle(), _fetchedLength);

    /// <summary>Waits for a page that is on its way: the island may need it at once.</summary>
    bool TryGetFetched(out Span<byte> levels)
    {
        levels = _fetch is { Result: true } ? Fetched : default;
        return !levels.IsEmpty;
    }
}
