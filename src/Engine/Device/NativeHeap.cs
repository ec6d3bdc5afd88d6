using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The memory of libraries. A software renderer keeps its textures there, and on Linux the gaps that freed ones leave stay with
/// the process: it would grow by a few megabytes whenever an island's pictures don't fit into those of the last.
/// </summary>
public static unsafe class NativeHeap
{
    /// <summary>Frames in which new pictures may take the gaps, which is quicker than taking new memory.</summary>
    const int Patience = 30;

    static int _framesLeft;

    /// <summary>Gives the gaps back to the system. Best when the most pictures are in use: what is left then, nobody will need.</summary>
    public static void TrimSoon() => _framesLeft = Patience;

    internal static void Step()
    {
        if (_framesLeft > 0 && --_framesLeft == 0)
            Task.Run(Trim);
    }

    static void Trim()
    {
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }
}
