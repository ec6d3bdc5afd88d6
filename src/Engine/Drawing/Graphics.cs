using System.Numerics;
using Raylib_cs;

namespace Engine;

/// <summary>The graphics card. Without a window there is none, and everything works except that nothing is drawn.</summary>
public static class Graphics
{
    public static bool IsReady { get; internal set; }

    /// <summary>The light of the scene. Sprites shine by themselves; shaders that want light find it as "_AmbientLight".</summary>
    public static Color AmbientLight
    {
        get;
        set
        {
            field = value;
            Material.SetGlobal("_AmbientLight", value);
        }
    } = Color.White;

    /// <summary>The colour of the water that is seen where no camera fills the window.</summary>
    static Color _background;

    internal static void Open(Color background)
    {
        IsReady = true;
        _background = background;
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    // ---- pictures without a scene

    static readonly Rect _unit = new(0, 0, 1, 1);
    static readonly QuadList _quads = new();

    /// <summary>
    /// Fills a texture, or the window for null, with a picture, drawn by one pass of a material. Without a window nothing
    /// happens.
    /// </summary>
    public static void Copy(Texture source, RenderTexture? target, Material? material = null, int pass = 0)
    {
        if (IsReady)
            Copy(source, _unit, _unit, target, material, pass);
    }

    /// <summary>Fills a texture with a sprite, its margins included.</summary>
    public static void Copy(Sprite source, RenderTexture target)
    {
        if (IsReady)
            Copy(source.Texture, source.Uv, source.PlaceIn(_unit), target, null, 0);
    }

    static void Copy(Texture source, Rect uv, Rect place, RenderTexture? target, Material? material, int pass)
    {
        if (target != null)
            target.Open();
        else
            OpenWindow();
        Clear(Color.Clear);
        DrawQuad(source, uv, place, _unit, material, pass, Color.White);
        target?.Finish();
    }

    static void DrawQuad(Texture? source, Rect uv, Rect place, Rect view, Material? material, int pass, Color color)
    {
        _quads.Clear();
        _quads.Add(source, material, place, uv, color.ToPremultipliedBytes());
        _quads.Place(Matrix4x4.Identity, 1, null);
        Painter.Begin(view);
        Painter.Add(source, material, _quads.Placed, 0, 4, view);
        Painter.End(new Vector3(2 / view.Width, 0, -1), new Vector3(0, 2 / view.Height, -1), pass);
    }

    // ---- frames

    /// <summary>Draws the scene as it stands, with every camera that is on.</summary>
    internal static void Draw()
    {
        MakeRoom();
        Painter.BeginFrame();
        var renderers = DrawingList.Prepare();
        var cameras = Camera.Running;
        if (cameras.Find(static camera => camera.Target == null) is not { Background.A: > 0 })
            DrawWater();
        for (var i = 0; i < cameras.Count; i++)
            cameras[i].Draw(renderers);
    }

    /// <summary>What is no longer needed goes before anything new comes, which then takes its memory.</summary>
    internal static void MakeRoom()
    {
        AtlasPage.UnloadResting();
        ReleaseTextures();
        NativeHeap.Step();
    }

    /// <summary>Frees graphics memory before the next picture. May be called from anywhere.</summary>
    internal static void Release(uint texture, uint framebuffer)
    {
        if (!IsReady || texture == 0)
            return;
        lock (_released)
            _released.Add((texture, framebuffer));
    }

    static readonly List<(uint Texture, uint Framebuffer)> _released = [];

    static void ReleaseTextures()
    {
        lock (_released)
        {
            foreach (var (texture, framebuffer) in _released)
            {
                if (framebuffer != 0)
                    Rlgl.UnloadFramebuffer(framebuffer);
                Rlgl.UnloadTexture(texture);
            }
            _released.Clear();
        }
    }

    /// <summary>The sea from above, so that a window that no camera fills is not an empty one.</summary>
    static void DrawWater()
    {
        OpenWindow();
        var view = new Rect(0, 0, Screen.Width / 100f, Screen.Height / 100f);
        DrawQuad(null, view, view, view, Material.Find("Custom/Water"), 0, _background);
    }

    internal static void OpenWindow()
    {
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Screen.Width, Screen.Height);
    }

    internal static void Clear(Color color)
    {
        var bytes = color.ToPremultipliedBytes();
        Rlgl.ClearColor((byte)bytes, (byte)(bytes >> 8), (byte)(bytes >> 16), (byte)(bytes >> 24));
        Rlgl.ClearScreenBuffers();
    }
}
