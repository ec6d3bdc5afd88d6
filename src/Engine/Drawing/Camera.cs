using System.Numerics;

namespace Engine;

/// <summary>
/// Looks at the scene without perspective. <see cref="Size"/> is half the visible height in world units. Pixels count
/// from the lower left corner of the window.
/// </summary>
public sealed class Camera : Behaviour
{
    /// <summary>The camera that draws the window.</summary>
    public static Camera? Main { get; private set; }

    [Field] public float Size { get; set; } = 5;
    [Field] public Color Background { get; set; } = Color.Black;

    /// <summary>The object layers that it doesn't draw, a bit for each.</summary>
    [Field] public int HiddenLayers { get; set; }

    /// <summary>Where to draw; null for the window.</summary>
    public RenderTexture? Target { get; set; }

    public float Aspect => Target is { } target ? (float)target.Width / target.Height : Screen.Aspect;

    protected override void OnEnabled()
    {
        if (!Main.Exists() || !Main.IsRunning)
            Main = this;
    }

    /// <summary>The visible rectangle of the world.</summary>
    public Rect View
    {
        get
        {
            var center = Object.Position.XY();
            var half = new Vector2(Size * Aspect, Size);
            return Rect.FromCorners(center - half, center + half);
        }
    }

    public Vector2 ScreenToWorld(Vector2 pixel)
    {
        var view = View;
        return view.Min + pixel / new Vector2(Screen.Width, Screen.Height) * view.Size;
    }

    public Vector2 WorldToScreen(Vector2 point)
    {
        var view = View;
        return (point - view.Min) / view.Size * new Vector2(Screen.Width, Screen.Height);
    }
}
