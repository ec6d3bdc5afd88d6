using System.IO.MemoryMappedFiles;

namespace Engine;

// A dialog brings many large pictures at once. While it fades in nobody misses them, so another thread reads them.
// An island brings still more, and none of them may be missing: those are read side by side, and the frame waits for each.
sealed unsafe partial class AtlasPage
{
    /// <summary>A page of fewer pixels is read in no time.</summary>
    const int LeastFetchedPixels = 128 * 128;

    /// <summary>How fast fetched pages go to the graphics card: a quick frame takes few of them, a slow one many.</summary>
    const float BytesPerSecond = 120e6f;

    static readonly List<AtlasPage> _fetching = [];

    /// <summary>The frame in which the last new scene began.</summary>
    static long _expectedAt = int.MinValue;

    /// <summary>Tells whether the file could be read.</summary>
    Task<bool>? _fetch;

    /// <summary>What shows it waits for it, in place of being left out until it has arrived.</summary>
    bool _isAwaited;

    double? _givenUpUntil;

    // Straight from the system, and straight back: a heap would keep it, and one for each thread.
    MemoryMappedViewAccessor? _fetched;
    int _fetchedLength;

    /// <summary>On in play. Off, every picture is complete in the frame that first shows it.</summary>
    internal static bool Fetches { get; set; }

    internal static int PagesOnTheirWay => _fetching.Count;

    /// <summary>The next pictures show a scene that wasn't there before.</summary>
    internal static void ExpectMany() => _expectedAt = Stage.Frame;

    /// <summary>What shows the pages that are on their way is about to be covered. They stay away for that long, and are then dropped.</summary>
    internal static void GiveUpLate(double seconds)
    {
        foreach (var page in _fetching)
            if (!page._isAwaited)
                page._givenUpUntil = Time.SinceStartup + seconds;
    }

    /// <summary>Begins to read the large pages of the scene that is in view, if a new one is expected.</summary>
    internal static void FetchAhead(ReadOnlySpan<Renderer> renderers, Camera camera)
    {
        // A scene takes a few frames to find its camera's place and to show all its objects.
        if (!Fetches || Stage.Frame - _expectedAt is < 0 or > 3)
            return;

        // From the front, as they will be asked for.
        for (var i = renderers.Length - 1; i >= 0; i--)
            if (!MayComeLate(renderers[i]) && renderers[i].Quads is { IsEmpty: false } quads && camera.Shows(renderers[i].Object.Layer, quads.PlacedBounds))
                foreach (ref readonly var run in quads.PlacedRuns)
                    if (run.Texture is AtlasPage { IsWorthFetching: true } page)
                        page.Fetch(isAwaited: true);
    }

    static bool MayComeLate(Renderer renderer) => renderer is GuiGraphic { InheritedAlpha: < 1 };

    bool IsWorthFetching => _bytes == 0 && _fetch == null && Width * Height > LeastFetchedPixels;

    /// <summary>The renderer is left out of this frame, because a page of it is on its way.</summary>
    internal static bool KeepsWaiting(Renderer renderer)
    {
        if (!Fetches || renderer is not GuiGraphic)
            return false;
        var waits = false;
        foreach (ref readonly var run in renderer.Quads.PlacedRuns)
            if (run.Texture is AtlasPage { _bytes: 0 } page)
            {
                if (page.IsWorthFetching && MayComeLate(renderer))
                    page.Fetch(isAwaited: false);
                // Once it has faded in, it would stand there without its picture, so the frame waits for the page.
                waits |= page is { _fetch: not null, _isAwaited: false } && (MayComeLate(renderer) || page._givenUpUntil != null);
            }
        return waits;
    }

    /// <summary>Brings pages that have arrived to the graphics card.</summary>
    internal static void TakeFetched()
    {
        var bytes = 0;
        while (bytes <= BytesPerSecond * Time.UnscaledDelta && _fetching.Find(static page => page._fetch!.IsCompleted && !(Time.SinceStartup < page._givenUpUntil)) is { } page)
        {
            if (page is { _isHalved: true, _need: Need.Whole, _givenUpUntil: null })
                page.Rest();

            // One that a frame has waited for has given its memory back, and may even have left again.
            if (page is { _givenUpUntil: null, _fetched: not null })
            {
                _ = page.Id;
                bytes += page._bytes;
            }
            _fetching.Remove(page);
            page.DropLevels();
            page._fetch = null;
        }
    }

    void Fetch(bool isAwaited)
    {
        (_isAwaited, _givenUpUntil) = (isAwaited, null);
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

    /// <summary>At once, or a new island would be in memory twice. It takes the system a while, which no frame has to wait for.</summary>
    private protected override void DropLevels()
    {
        if (_fetched is { } memory)
            Task.Run(memory.Dispose);
        _fetched = null;
    }

    Span<byte> Fetched => new((void*)_fetched!.SafeMemoryMappedViewHandle.DangerousGetHandle(), _fetchedLength);

    /// <summary>Waits for a page that is on its way: the island may need it at once.</summary>
    bool TryGetFetched(out Span<byte> levels)
    {
        levels = _fetch is { Result: true } && _fetched != null ? Fetched : default;
        return !levels.IsEmpty;
    }
}
