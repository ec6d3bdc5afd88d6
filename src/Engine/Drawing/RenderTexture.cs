using Raylib_cs;

namespace Engine;

/// <summary>A texture that cameras and materials draw into.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height)
{
    uint _framebuffer;

    /// <summary>Has everything drawn into it from now on.</summary>
    internal unsafe void Open()
    {
        if (_framebuffer == 0)
        {
            _framebuffer = Rlgl.LoadFramebuffer();
            var id = Rlgl.LoadTexture(null, Width, Height, PixelFormat.UncompressedR8G8B8A8, 1);
            SetSampling(id);
            Rlgl.FramebufferAttach(_framebuffer, id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
            if (!Rlgl.FramebufferComplete(_framebuffer))
                Log.Error($"The graphics card can't draw into a texture of {Width} x {Height}.");
            Id = id;
        }
        Rlgl.EnableFramebuffer(_framebuffer);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    private protected override void Release(uint id)
    {
        Rlgl.UnloadFramebuffer(_framebuffer);
        base.Release(id);
    }
}
