using System.Numerics;

namespace Engine;

/// <summary>
/// Looks at the scene without perspective. <see cref="Size"/> is half the visible height in world units. Pixels count
/// from the lower left corner of the window.
/// </summary>
public sealed class Camera : Behaviour
{
    static readonly List<Camera> _running = [];

    /// <summary>The camera that draws the window.</summary>
    public static Camera? Main { get; private set; }

    /// <summary>The cameras that are on, in the order in which they draw.</summary>
    internal static IReadOnlyList<Camera> Running => _running;

    [Field] public float Size { get; set; } = 5;

    /// <summary>What its picture starts from. A colour without any alpha leaves what other cameras drew before.</summary>
    [Field] public Color Background { get; set; } = Color.Black;

    /// <summary>The object layers that it doesn't draw, a bit for each.</summary>
    [Field] public int HiddenLayers { get; set; }

    /// <summary>Cameras with a higher depth draw later, over the others.</summary>
    [Field]
    public int Depth
    {
        get;
        set
        {
            field = value;
            if (_running.Remove(this))
                Enlist();
        }
    }

    /// <summary>Stretches the picture about its centre.</summary>
    [Field] public Vector2 Stretch { get; set; } = Vector2.One;

    /// <summary>Where to draw; null for the window.</summary>
    public RenderTexture? Target { get; set; }

    public float Aspect => Target is { } target ? (float)target.Width / target.Height : Screen.Aspect;

    protected override void OnEnabled()
    {
        Enlist();
        if (!Main.Exists() || !Main.IsRunning)
            Main = this;
    }

    protected override void OnDisabled() => _running.Remove(this);

    void Enlist()
    {
        var index = _running.Count;
        while (index > 0 && _running[index - 1].Depth > Depth)
            index--;
        _running.Insert(index, this);
    }

    /// <summary>The visible rectangle of the world.</summary>
    public Rect View
    {
        get
        {
            var (x, y) = (Row(0), Row(1));
            var determinant = x.X * y.Y - x.Y * y.X;
            if (determinant == 0)
                return default;
            var half = new Vector2(Math.Abs(y.Y) + Math.Abs(x.Y), Math.Abs(y.X) + Math.Abs(x.X)) / Math.Abs(determinant);
            var center = ToWorld(Vector2.Zero);
            return Rect.FromCorners(center - half, center + half);
        }
    }

    /// <summary>The point of the world that is drawn at a pixel.</summary>
    public Vector2 ScreenToWorld(Vector2 pixel) => ToWorld(pixel / new Vector2(Screen.Width, Screen.Height) * 2 - Vector2.One);

    public Vector2 WorldToScreen(Vector2 point) => (ToView(point) + Vector2.One) / 2 * new Vector2(Screen.Width, Screen.Height);

    /// <summary>
    /// How the x (0) or y (1) of a point becomes a place from -1 to 1 in the picture: factors for x and y, and what is
    /// added. A tilted camera sees the world foreshortened.
    /// </summary>
    internal Vector3 Row(int axis)
    {
        var matrix = Object.LocalToWorld;
        var direction = Vector3.Normalize(axis == 0 ? new Vector3(matrix.M11, matrix.M12, matrix.M13) : new Vector3(matrix.M21, matrix.M22, matrix.M23));
        var factor = axis == 0 ? Stretch.X / (Size * Aspect) : Stretch.Y / Size;
        return new Vector3(direction.X, direction.Y, -Vector3.Dot(matrix.Translation, direction)) * factor;
    }

    Vector2 ToView(Vector2 point) => new(Vector3.Dot(new Vector3(point, 1), Row(0)), Vector3.Dot(new Vector3(point, 1), Row(1)));

    Vector2 ToWorld(Vector2 place)
    {
        var (x, y) = (Row(0), Row(1));
        var determinant = x.X * y.Y - x.Y * y.X;
        if (determinant == 0)
            return Object.Position.XY();
        place -= new Vector2(x.Z, y.Z);
        return new Vector2(place.X * y.Y - place.Y * x.Y, place.Y * x.X - place.X * y.X) / determinant;
    }

    internal void Draw(ReadOnlySpan<Renderer> renderers)
    {
        if (Target is { } target)
            target.Open();
        else
            Graphics.OpenWindow();
        if (Background.A > 0 || Target != null)
            Graphics.Clear(Background);

        var view = View;
        Painter.Begin(view);
        foreach (var renderer in renderers)
        {
            var quads = renderer.Quads;
            if (quads.IsEmpty || (HiddenLayers >> renderer.Object.Layer & 1) != 0 || !quads.PlacedBounds.Overlaps(view))
                continue;
            foreach (ref readonly var run in quads.PlacedRuns)
                Painter.Add(run.Texture, run.Material, quads.Placed, run.Start, run.Count, quads.PlacedBounds);
        }
        Painter.End(Row(0), Row(1));
        Target?.Finish();
    }
}
