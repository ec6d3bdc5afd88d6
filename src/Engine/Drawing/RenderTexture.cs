using Raylib_cs;

namespace Engine;

/// <summary>A texture that cameras and materials draw into.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height)
{
    /// <summary>Has everything drawn into it from now on.</summary>
    internal unsafe void Open()
    {
        if (Framebuffer == 0)
        {
            Framebuffer = Rlgl.LoadFramebuffer();
            var id = Rlgl.LoadTexture(null, Width, Height, PixelFormat.UncompressedR8G8B8A8, 1);
            SetSampling(id);
            Rlgl.FramebufferAttach(Framebuffer, id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
            if (!Rlgl.FramebufferComplete(Framebuffer))
                Log.Error($"The graphics card can't draw into a texture of {Width} x {Height}.");
            Id = id;
        }
        Rlgl.EnableFramebuffer(Framebuffer);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    /// <summary>Ends the drawing: makes the smaller versions, where they are wanted.</summary>
    internal unsafe void Finish()
    {
        if (!HasMipmaps)
            return;
        int levels;
        Rlgl.GenTextureMipmaps(Id, Width, Height, PixelFormat.UncompressedR8G8B8A8, &levels);
        SetSampling(Id, hasLevels: true);
    }
}
