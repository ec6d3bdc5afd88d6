using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A page of an atlas. Its file holds the picture as the graphics card takes it, with all smaller versions.</summary>
sealed class AtlasPage(string path, int width, int height) : Texture(width, height)
{
    /// <summary>Pages are read one after the other and soon forgotten, so they share their memory.</summary>
    static readonly WeakReference<byte[]> _memory = new([]);

    /// <summary>Seconds after which a page that nobody looks at leaves the graphics card.</summary>
    const double LongestRest = 60;

    static readonly List<AtlasPage> _loaded = [];

    /// <summary>Islands that were left and dialogs that were closed don't keep their pictures for ever.</summary>
    internal static void UnloadResting()
    {
        for (var i = _loaded.Count - 1; i >= 0; i--)
            if (Time.SinceStartup - _loaded[i].LastUse is > LongestRest or < 0)
            {
                _loaded[i].Unload();
                _loaded.RemoveAt(i);
            }
    }

    /// <summary>
    /// The picture, then its half, quarter... sizes down to one pixel. What is missing in a damaged file is clear, and the
    /// smaller versions are left out.
    /// </summary>
    internal override ReadOnlySpan<byte> ReadLevels()
    {
        _loaded.Add(this);
        var (channels, read) = (4, 0);
        try
        {
            using var file = File.OpenRead(path);
            Span<int> head = stackalloc int[3];
            file.ReadExactly(MemoryMarshal.AsBytes(head));
            if (head[0] != Width || head[1] != Height || head[2] is not (1 or 4))
                throw new InvalidDataException("It belongs to another index.");
            channels = head[2];
            var levels = GetMemory(CountPixels() * channels);
            read = file.ReadAtLeast(levels, levels.Length, throwOnEndOfStream: false);
            if (read == levels.Length)
                return levels;
            ContentProblem.ReportDamage(path, 0, "The picture is cut off.");
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            ContentProblem.ReportDamage(path, 0, exception.Message);
        }
        var whole = GetMemory(Width * Height * channels);
        whole[Math.Min(read, whole.Length)..].Clear();
        return whole;
    }

    /// <summary>Those of the smaller versions included.</summary>
    int CountPixels()
    {
        var count = Width * Height;
        for (var (w, h) = (Width, Height); w > 1 || h > 1; count += w * h)
            (w, h) = (Math.Max(w / 2, 1), Math.Max(h / 2, 1));
        return count;
    }

    static Span<byte> GetMemory(int length)
    {
        if (!_memory.TryGetTarget(out var memory) || memory.Length < length)
            _memory.SetTarget(memory = GC.AllocateUninitializedArray<byte>((int)BitOperations.RoundUpToPowerOf2((uint)length)));
        return memory.AsSpan(0, length);
    }
}
