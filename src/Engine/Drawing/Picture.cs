using Raylib_cs;

namespace Engine;

/// <summary>Pixels in memory: four bytes each (red, green, blue, alpha), premultiplied, the lowest row first.</summary>
public sealed class Picture(int width, int height, byte[] pixels)
{
    public int Width { get; } = width;
    public int Height { get; } = height;
    public byte[] Pixels { get; } = pixels;

    public Color this[int x, int y]
    {
        get
        {
            var at = (y * Width + x) * 4;
            var alpha = Pixels[at + 3] / 255f;
            return alpha == 0 ? Color.Clear : new Color(Pixels[at] / 255f / alpha, Pixels[at + 1] / 255f / alpha, Pixels[at + 2] / 255f / alpha, alpha);
        }
    }

    /// <summary>
    /// What the window shows. Only while <see cref="Stage.AfterDraw"/> is raised: afterwards the picture belongs to the
    /// system. Null without a window.
    /// </summary>
    public static unsafe Picture? OfWindow()
    {
        if (!Graphics.IsReady)
            return null;
        var (width, height) = (Screen.Width, Screen.Height);
        Rlgl.DisableFramebuffer();
        return FromTop(width, height, Rlgl.ReadScreenPixels(width, height));
    }

    /// <summary>What was drawn into a texture. Null without a window.</summary>
    public static unsafe Picture? Of(RenderTexture texture)
    {
        if (!Graphics.IsReady)
            return null;
        var data = Rlgl.ReadTexturePixels(texture.Id, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8);
        var pixels = new ReadOnlySpan<byte>(data, texture.Width * texture.Height * 4).ToArray();
        Raylib.MemFree(data);
        return new Picture(texture.Width, texture.Height, pixels);
    }

    public unsafe void SavePng(string path)
    {
        fixed (byte* data = ToRowsFromTop())
        fixed (byte* type = ".png\0"u8)
        {
            var image = new Raylib_cs.Image { Data = data, Width = Width, Height = Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            int size;
            var file = Raylib.ExportImageToMemory(image, (sbyte*)type, &size);
            File.WriteAllBytes(path, new ReadOnlySpan<byte>(file, size));
            Raylib.MemFree(file);
        }
    }

    /// <summary>The pixels as files and the system want them: the highest row first, colours not premultiplied.</summary>
    internal byte[] ToRowsFromTop()
    {
        var pixels = new byte[Pixels.Length];
        CopyFlipped(Pixels, pixels, Width, Height);
        for (var i = 0; i < pixels.Length; i += 4)
            if (pixels[i + 3] is not (0 or 255) and var alpha)
                for (var channel = 0; channel < 3; channel++)
                    pixels[i + channel] = (byte)Math.Min(pixels[i + channel] * 255 / alpha, 255);
        return pixels;
    }

    /// <summary>Takes over and frees pixels whose first row is the highest.</summary>
    static unsafe Picture FromTop(int width, int height, byte* data)
    {
        var pixels = new byte[width * height * 4];
        CopyFlipped(new ReadOnlySpan<byte>(data, pixels.Length), pixels, width, height);
        Raylib.MemFree(data);
        return new Picture(width, height, pixels);
    }

    static void CopyFlipped(ReadOnlySpan<byte> from, Span<byte> to, int width, int height)
    {
        for (var y = 0; y < height; y++)
            from.Slice(y * width * 4, width * 4).CopyTo(to[((height - 1 - y) * width * 4)..]);
    }
}
