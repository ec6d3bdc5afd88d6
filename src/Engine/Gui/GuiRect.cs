using System.Numerics;

namespace Engine;

/// <summary>
/// Makes a scene object a rectangle of the interface. Anchors are fractions of the parent's rectangle; the pivot is the
/// fraction of the own one that <see cref="AnchoredPosition"/> moves. Where the anchors differ on an axis, the
/// rectangle stretches with its parent and <see cref="SizeDelta"/> is added to the stretch.
/// </summary>
public sealed class GuiRect
{
    readonly SceneObject _object;
    Vector2 _anchorMin = new(0.5f);
    Vector2 _anchorMax = new(0.5f);
    Vector2 _pivot = new(0.5f);
    Vector2 _anchoredPosition;
    Vector2 _sizeDelta = new(100);
    Vector2 _size;

    internal GuiRect(SceneObject owner) => _object = owner;

    public SceneObject Object => _object;

    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value, isSize: true); }
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value, isSize: true); }
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value, isSize: false); }
    public Vector2 AnchoredPosition { get => _anchoredPosition; set => Set(ref _anchoredPosition, value, isSize: false); }
    public Vector2 SizeDelta { get => _sizeDelta; set => Set(ref _sizeDelta, value, isSize: true); }

    /// <summary>From the lower left anchor to the own lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var change = value - OffsetMin;
            SizeDelta -= change;
            AnchoredPosition += change * (Vector2.One - _pivot);
        }
    }

    /// <summary>From the upper right anchor to the own upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var change = value - OffsetMax;
            SizeDelta += change;
            AnchoredPosition += change * _pivot;
        }
    }

    public Vector2 Size
    {
        get
        {
            _object.EnsurePlaced();
            return _size;
        }
    }

    /// <summary>The rectangle in the object's own space, where the pivot is the origin.</summary>
    public Rect Rect
    {
        get
        {
            _object.EnsurePlaced();
            return ArrangedRect;
        }
    }

    /// <summary>The rectangle as of the last look at the placement.</summary>
    internal Rect ArrangedRect { get; private set; }

    public Rect WorldRect => Rect.Transform(_object.LocalToWorld);

    /// <summary>How far from its place it is shown. Neither positions nor hits know of it.</summary>
    internal Vector2 Shift
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _object.MarkMoved();
        }
    }

    /// <summary>The point of the object's own space that the camera shows at a window pixel.</summary>
    public Vector2 ScreenToLocal(Vector2 pixel) =>
        _object.Scope.Camera is { IsDestroyed: false } camera && TryGetLocal(camera.ScreenToWorld(pixel), out var local) ? local : Vector2.Zero;

    /// <summary>Where a point of the world is in the object's own space, seen from the front. False when that is edge-on.</summary>
    internal bool TryGetLocal(Vector2 world, out Vector2 local)
    {
        var matrix = _object.LocalToWorld;
        var determinant = matrix.M11 * matrix.M22 - matrix.M12 * matrix.M21;
        var (x, y) = (world.X - matrix.M41, world.Y - matrix.M42);
        local = new Vector2(x * matrix.M22 - y * matrix.M21, y * matrix.M11 - x * matrix.M12) / determinant;
        return determinant != 0;
    }

    /// <summary>Gives the rectangle this size, whatever its anchors.</summary>
    public void SetSize(Vector2 size)
    {
        var stretch = (_anchorMax - _anchorMin) * ParentSize;
        SizeDelta = size - stretch;
    }

    public void SetWidth(float width) => SetSize(new Vector2(width, Size.Y));

    public void SetHeight(float height) => SetSize(new Vector2(Size.X, height));

    /// <summary>Fills the parent, leaving the given margins free.</summary>
    public void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        OffsetMin = new Vector2(left, bottom);
        OffsetMax = new Vector2(-right, -top);
    }

    public void CopyFrom(GuiRect other)
    {
        AnchorMin = other.AnchorMin;
        AnchorMax = other.AnchorMax;
        Pivot = other.Pivot;
        AnchoredPosition = other.AnchoredPosition;
        SizeDelta = other.SizeDelta;
    }

    Vector2 ParentSize => _object.Parent?.Gui?.Size ?? Vector2.Zero;

    /// <summary>Pins the rectangle to the left or the top of its parent, on one axis, so far away and so large.</summary>
    internal void PlaceAlong(Axis axis, float start, float size)
    {
        if (axis == Axis.Horizontal)
        {
            AnchorMin = AnchorMin with { X = 0 };
            AnchorMax = AnchorMax with { X = 0 };
            SizeDelta = SizeDelta with { X = size };
            AnchoredPosition = AnchoredPosition with { X = start + size * Pivot.X };
        }
        else
        {
            AnchorMin = AnchorMin with { Y = 1 };
            AnchorMax = AnchorMax with { Y = 1 };
            SizeDelta = SizeDelta with { Y = size };
            AnchoredPosition = AnchoredPosition with { Y = -start - size * (1 - Pivot.Y) };
        }
    }

    void Set(ref Vector2 field, Vector2 value, bool isSize)
    {
        if (field == value)
            return;
        field = value;
        _object.MarkMoved();
        if (isSize)
            _object.Parent?.ArrangementChanged();
    }

    /// <summary>Works out size and local position from the parent's rectangle.</summary>
    internal Vector2 Arrange()
    {
        var parent = _object.Parent?.Gui;
        var parentSize = parent?._size ?? Vector2.Zero;
        _size = (_anchorMax - _anchorMin) * parentSize + _sizeDelta;
        ArrangedRect = new Rect(-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y);

        var anchor = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
        var reference = parent == null ? Vector2.Zero : (anchor - parent._pivot) * parentSize;
        return reference + _anchoredPosition;
    }
}
