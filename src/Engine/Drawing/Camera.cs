using System.Numerics;
using System.Runtime.InteropServices;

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
    internal static List<Camera> Running => _running;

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

    /// <summary>The way from the world to the camera's own space, where it looks along the z axis.</summary>
    public Matrix4x4 WorldToCamera => Object.WorldToLocalMatrix;

    /// <summary>The way from the camera's space into the picture, which runs from -1 to 1 on every axis.</summary>
    public Matrix4x4 Projection => Matrix4x4.CreateScale(Stretch.X / (Size * Aspect), Stretch.Y / Size, 1 / Reach);

    /// <summary>How far it sees, which matters only where depths are compared.</summary>
    const float Reach = 1000;

    /// <summary>Takes over place and settings of another camera, but not where it draws.</summary>
    public void CopyFrom(Camera other)
    {
        (Size, Background, HiddenLayers, Depth, Stretch) = (other.Size, other.Background, other.HiddenLayers, other.Depth, other.Stretch);
        Object.Position = other.Object.Position;
        Object.LocalAngles = other.Object.LocalAngles;
    }

    /// <summary>It would draw something on this object layer with these bounds.</summary>
    internal bool Shows(int layer, in Rect bounds) => (HiddenLayers >> layer & 1) == 0 && bounds.Overlaps(View);

    /// <summary>Takes a picture now, whether or not the camera is on. Without a window nothing happens.</summary>
    public void Render()
    {
        if (Graphics.IsReady)
            Draw(DrawingList.Prepare());
    }

    internal void Draw(ReadOnlySpan<Renderer> renderers)
    {
        var effect = FindEffect();
        var target = effect == null ? Target : GetSource();
        if (target != null)
            target.Open();
        else
            Graphics.OpenWindow();
        if (Background.A > 0 || target != null)
            Graphics.Clear(Background);

        Collect(renderers);
        Painter.End(Row(0), Row(1));
        target?.Finish();
        effect?.Render(target!, Target);
    }

    /// <summary>Makes the batches of its picture: everything before the first draw call.</summary>
    internal void Collect(ReadOnlySpan<Renderer> renderers)
    {
        var view = View;
        AtlasPage.FetchAhead(renderers, this);
        Painter.Begin(view);
        var height = Target?.Height ?? Screen.Height;
        var pixelsPerUnit = height / view.Height;
        Culling.Begin(Row(0), Row(1), Target?.Width ?? Screen.Width, height);
        for (var i = renderers.Length - 1; i >= 0; i--)
            if (renderers[i].Quads is { IsEmpty: false } shown && (HiddenLayers >> renderers[i].Object.Layer & 1) == 0 && shown.PlacedBounds.Overlaps(view))
            {
                AtlasPage.NoteSizes(shown, pixelsPerUnit);
                if (!AtlasPage.KeepsWaiting(renderers[i]))
                    Culling.AddBehind(shown);
            }
        Culling.End();
        foreach (var quads in CollectionsMarshal.AsSpan(_extra)[.._extraCount])
            foreach (ref readonly var run in quads.Runs)
                Painter.Add(run.Texture, run.Material, quads.Placed, run.Start, run.Count, quads.PlacedBounds);
        _extraCount = 0;
    }

    // ---- meshes without an object

    readonly List<QuadList> _extra = [];
    int _extraCount;

    /// <summary>Adds a part of a mesh to this camera's next picture, in front of everything.</summary>
    public void DrawMesh(Mesh mesh, int subMesh, in Matrix4x4 matrix, Material? material)
    {
        if (!Graphics.IsReady)
            return;
        if (_extraCount == _extra.Count)
            _extra.Add(new QuadList());
        var quads = _extra[_extraCount++];
        quads.Clear();
        mesh.Describe(mesh.SubMeshes[subMesh], material, Color.White, quads);
        quads.Place(matrix, 1, null);
    }

    // ---- effects

    RenderTexture? _source;

    ICameraEffect? FindEffect()
    {
        foreach (var behaviour in Object.Behaviours)
            if (behaviour is ICameraEffect effect && behaviour.IsRunning)
                return effect;
        return null;
    }

    /// <summary>What the camera draws into while an effect makes the final picture of it.</summary>
    RenderTexture GetSource()
    {
        var (width, height) = Target is { } target ? (target.Width, target.Height) : (Screen.Width, Screen.Height);
        if (_source != null && (_source.Width != width || _source.Height != height))
        {
            _source.Destroy();
            _source = null;
        }
        return _source ??= new RenderTexture(width, height);
    }

    protected override void OnDestroyed() => _source?.Destroy();
}

/// <summary>A behaviour beside a <see cref="Camera"/> that works on its finished picture.</summary>
public interface ICameraEffect
{
    /// <summary>Has to fill the destination, which is the window when it is null. See <see cref="Graphics.Copy(Texture, RenderTexture?, Material?, int)"/>.</summary>
    void Render(RenderTexture source, RenderTexture? destination);
}
