using System.Numerics;

namespace Engine;

/// <summary>The window's inner size, as it is this frame.</summary>
public static class Screen
{
    /// <summary>The size that the interface is drawn for.</summary>
    public static readonly Vector2 DesignSize = new(1920, 1080);

    public static int Width { get; private set; } = 1920;
    public static int Height { get; private set; } = 1080;
    public static float Aspect => (float)Width / Height;

    /// <summary>Told by the window; without one, by whoever runs the stage.</summary>
    public static void SetSize(int width, int height) => (Width, Height) = (Math.Max(width, 1), Math.Max(height, 1));
}
