using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The memory of libraries. A software renderer keeps its textures there, and on Linux the gaps that freed ones leave stay with
/// the process: it would grow by a few megabytes whenever an island's pictures don't fit into those of the last.
/// </summary>
public static unsafe class NativeHeap
{
    /// <summary>Seconds in which new pictures may take the gaps, which is quicker than taking new memory, and the last scene's pictures go.</summary>
    const double Patience = 2;

    const int TrimThreshold = -1, MapThreshold = -3;

    static double? _askedAt;

    internal static Task Work { get; private set; } = Task.CompletedTask;

    /// <summary>
    /// Each thread that has unpacked a picture would keep that much memory for itself, where no trimming reaches it. Saying so ends
    /// the heap's own tuning, so it is also told to keep textures, whose memory the next ones can then take.
    /// </summary>
    internal static void Tune()
    {
        if (!NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "mallopt", out var export))
            return;
        var set = (delegate* unmanaged<int, int, int>)export;
        set(TrimThreshold, 4 << 20);
        set(MapThreshold, 32 << 20);
    }

    /// <summary>Gives the gaps back to the system, once a new scene has settled. Best when the most pictures are in use.</summary>
    public static void TrimSoon() => _askedAt = Time.SinceStartup;

    internal static void Step()
    {
        if (Time.SinceStartup - _askedAt is null or (>= 0 and < Patience))
            return;
        _askedAt = null;
        Work = Task.Run(Trim);
    }

    static void Trim()
    {
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
