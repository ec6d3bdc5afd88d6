using Raylib_cs;

namespace Engine;

/// <summary>The graphics card. Without a window there is none, and everything works except that nothing is drawn.</summary>
public static class Graphics
{
    public static bool IsReady { get; private set; }

    /// <summary>What is seen before the first camera is there.</summary>
    internal static Color Background { get; set; } = Color.Black;

    internal static void Open()
    {
        IsReady = true;
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    /// <summary>Draws the scene as it stands, with every camera that is on.</summary>
    internal static void Draw()
    {
        Painter.BeginFrame();
        var renderers = DrawingList.Sort();
        foreach (var renderer in renderers)
            renderer.Refresh();

        var cameras = Camera.Running;
        if (cameras.Count == 0)
        {
            OpenWindow();
            Clear(Background);
        }
        for (var i = 0; i < cameras.Count; i++)
            cameras[i].Draw(renderers);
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
