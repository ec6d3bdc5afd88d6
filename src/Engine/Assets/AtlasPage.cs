using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A page of an atlas. Its file holds the picture as the graphics card takes it, with all smaller versions.</summary>
sealed class AtlasPage(string path, int width, int height) : Texture(width, height)
{
    /// <summary>Pages are read one after the other and soon forgotten, so they share their memory.</summary>
    static readonly WeakReference<byte[]> _memory = new([]);

    /// <summary>The picture, then its half, quarter... sizes down to one pixel. Nothing, and a report, when the file can't be used.</summary>
    internal override ReadOnlySpan<byte> ReadLevels()
    {
        try
        {
            using var file = File.OpenRead(path);
            Span<int> head = stackalloc int[3];
            file.ReadExactly(MemoryMarshal.AsBytes(head));
            if (head[0] != Width || head[1] != Height)
                throw new InvalidDataException("It belongs to another index.");
            var length = (int)(file.Length - file.Position);
            if (!_memory.TryGetTarget(out var memory) || memory.Length < length)
                _memory.SetTarget(memory = GC.AllocateUninitializedArray<byte>((int)BitOperations.RoundUpToPowerOf2((uint)length)));
            file.ReadExactly(memory, 0, length);
            return memory.AsSpan(0, length);
        }
        catch (IOException exception)
        {
            ContentProblem.Report(path, 0, exception.Message);
            return default;
        }
    }
}
