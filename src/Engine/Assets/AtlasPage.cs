using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A page of an atlas. Its file holds the picture as the graphics card takes it, with all smaller versions.</summary>
sealed class AtlasPage(string path, int width, int height) : Texture(width, height)
{
    /// <summary>The picture, then its half, quarter... sizes down to one pixel. Null, and a report, when the file can't be used.</summary>
    internal override byte[]? ReadLevels()
    {
        try
        {
            using var file = File.OpenRead(path);
            Span<int> head = stackalloc int[3];
            file.ReadExactly(MemoryMarshal.AsBytes(head));
            if (head[0] != Width || head[1] != Height)
                throw new InvalidDataException("It belongs to another index.");
            var levels = GC.AllocateUninitializedArray<byte>((int)(file.Length - file.Position));
            file.ReadExactly(levels);
            return levels;
        }
        catch (IOException exception)
        {
            ContentProblem.Report(path, 0, exception.Message);
            return null;
        }
    }
}
