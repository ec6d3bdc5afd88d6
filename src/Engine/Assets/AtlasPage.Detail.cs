using System.Numerics;

namespace Engine;

// Pictures are made for the largest screens. On the others only their smaller versions are looked at, so the largest, which
// is three quarters of a page, stays off the graphics card until something is drawn large enough to show it.
sealed partial class AtlasPage
{
    /// <summary>With fewer texels to a pixel than this the renderer looks at the largest version.</summary>
    const float LeastTexelsForHalf = 1.68f;

    enum Need { Unknown, Half, Whole }

    Need _need;
    bool _isHalved;

    /// <summary>In a taller window the whole interface needs its largest versions, and each page would be read twice.</summary>
    static bool AreHalvesWorthIt => Screen.Height <= 1280;

    /// <summary>Only the cameras draw it, and no shader counts its texels.</summary>
    internal bool MayBeHalved { private get; init; }

    private protected override bool IsHalved => _isHalved;

    /// <summary>Notes how large the pages of a look are about to be drawn.</summary>
    internal static void NoteSizes(QuadList quads, float pixelsPerUnit)
    {
        foreach (ref readonly var run in quads.Runs)
            if (run.Texture is AtlasPage { MayBeHalved: true } page && (page._need != Need.Whole || page._isHalved))
                page.NoteSize(quads.Placed.AsSpan(run.Start, 4), pixelsPerUnit);
    }

    /// <summary>A run's first quad stands for all of them.</summary>
    void NoteSize(ReadOnlySpan<Vertex> quad, float pixelsPerUnit)
    {
        var isHalfEnough = _need != Need.Whole && AreHalvesWorthIt && Width * Height > LeastFetchedPixels
            && (IsShrunk(quad[0], quad[1], pixelsPerUnit) || IsShrunk(quad[0], quad[3], pixelsPerUnit));
        _need = isHalfEnough ? Need.Half : Need.Whole;
        if (isHalfEnough || !_isHalved)
            return;

        // The half stays in sight until the whole has arrived.
        if (!Fetches)
            Rest();
        else if (_fetch == null)
            Fetch(isAwaited: false);
    }

    bool IsShrunk(in Vertex from, in Vertex to, float pixelsPerUnit) =>
        ((to.Uv - from.Uv) * new Vector2(Width, Height)).LengthSquared() >= ((to.Position - from.Position) * (pixelsPerUnit * LeastTexelsForHalf)).LengthSquared();

    /// <summary>What goes to the graphics card of all the versions.</summary>
    Span<byte> Needed(Span<byte> levels)
    {
        _isHalved = _need == Need.Half;
        var channels = levels.Length / Mipmaps.CountPixels(Width, Height);
        return _isHalved ? levels[(Width * Height * channels)..] : levels;
    }
}
