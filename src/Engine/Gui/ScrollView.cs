using System.Numerics;

namespace Engine;

/// <summary>
/// Moves a content larger than the viewport that it lies in: by dragging, with the wheel and with scrollbars. Let go, the
/// content runs on, and it springs back from beyond its ends. What fits stays at the upper left.
/// </summary>
public class ScrollView : Behaviour, IGuiBehaviour, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler
{
    [Field] SceneObject? _content;
    [Field] Scrollbar? _horizontalBar;
    [Field] Scrollbar? _verticalBar;

    Vector2 _velocity;
    Vector2 _wheelWay;
    Vector2 _dragStart;
    Vector2 _contentStart;
    Vector2 _lastPosition;
    Tween? _tween;

    /// <summary>What is moved. Its parent is the viewport.</summary>
    public SceneObject? Content { get => _content; set => _content = value; }

    public SceneObject? Viewport => _content?.Parent;

    [Field] public bool Horizontal { get; set; }
    [Field] public bool Vertical { get; set; } = true;

    /// <summary>Runs on after a drag.</summary>
    [Field] public bool Inertia { get; set; } = true;

    /// <summary>The part of its speed that the content keeps in a second.</summary>
    [Field] public float SpeedKept { get; set; } = 0.135f;

    /// <summary>Seconds to spring back from beyond the ends; 0 stops hard at them.</summary>
    [Field] public float Elasticity { get; set; } = 0.1f;

    /// <summary>How far a step of the wheel goes.</summary>
    [Field] public float WheelStep { get; set; } = 120;

    public bool IsDragging { get; private set; }

    public void StopMotion()
    {
        _velocity = _wheelWay = Vector2.Zero;
        _tween?.Stop();
    }

    // ---- where it stands

    /// <summary>0 at the left end, 1 at the right one.</summary>
    public float HorizontalFraction
    {
        get => Hidden.X > 0 ? (View.X - Extent.X) / Hidden.X : 0;
        set => Move(new Vector2(View.X - Extent.X - value * Math.Max(Hidden.X, 0), 0));
    }

    /// <summary>1 at the top, 0 at the bottom.</summary>
    public float VerticalFraction
    {
        get => Hidden.Y > 0 ? (View.Y - Extent.Y) / Hidden.Y : 1;
        set => Move(new Vector2(0, Hidden.Y > 0 ? View.Y - Extent.Y - value * Hidden.Y : View.Top - Extent.Top));
    }

    /// <summary>Brings an item to the left end of the view, or to its middle, as far as the content reaches.</summary>
    public void ScrollToX(SceneObject item, bool center = false, bool fast = false) => ScrollTo(item, center, fast, Vector2.UnitX);

    /// <summary>Brings an item to the top of the view, or to its middle, as far as the content reaches.</summary>
    public void ScrollToY(SceneObject item, bool center = false, bool fast = false) => ScrollTo(item, center, fast, Vector2.UnitY);

    void ScrollTo(SceneObject item, bool center, bool fast, Vector2 axis)
    {
        if (_content?.Gui == null || item.Gui == null)
            return;
        StopMotion();
        GuiLayout.Update();
        var place = item.Gui.Rect.Transform(item.LocalToWorld * Viewport!.WorldToLocalMatrix);
        var way = center ? View.Center - place.Center : new Vector2(View.X - place.X, View.Top - place.Top);
        way = (way - OvershootAfter(way)) * axis;
        if (fast)
            Move(way);
        else
            _tween = _content.MoveAnchoredTo(_content.Gui.AnchoredPosition + way);
    }

    // ---- touches

    public void OnPotentialDrag(PointerEvent pointer) => StopMotion();

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (_content?.Gui == null)
            return;
        IsDragging = true;
        _dragStart = Viewport!.Gui!.ScreenToLocal(pointer.Position);
        _contentStart = _lastPosition = _content.Gui.AnchoredPosition;
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!IsDragging || !_content.Exists())
            return;
        var target = _contentStart + (Viewport!.Gui!.ScreenToLocal(pointer.Position) - _dragStart) * Axes;
        var way = target - _content.Gui!.AnchoredPosition;
        var beyond = OvershootAfter(way);
        Move(way - beyond + new Vector2(Stretch(beyond.X, View.Width), Stretch(beyond.Y, View.Height)));
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        IsDragging = false;
        if (!Inertia)
            _velocity = Vector2.Zero;
    }

    public void OnScroll(PointerEvent pointer)
    {
        // The plain wheel serves a list that only goes sideways, too.
        var steps = pointer.ScrollDelta;
        if (!Vertical && steps.X == 0)
            steps.X = -steps.Y;
        _velocity = Vector2.Zero;
        _wheelWay -= steps * Axes * WheelStep;
    }

    protected override void OnDisabled()
    {
        IsDragging = false;
        StopMotion();
    }

    // ---- motion

    protected override void OnFrame()
    {
        if (_content?.Gui == null || !_content.IsActive)
            return;
        var seconds = Time.UnscaledDelta;
        if (IsDragging)
            FollowHand(seconds);
        else if (_tween is not { IsRunning: true })
            Run(seconds);
        ShowBars();
    }

    void FollowHand(float seconds)
    {
        if (seconds <= 0)
            return;
        var position = _content!.Gui!.AnchoredPosition;
        _velocity = Vector2.Lerp(_velocity, (position - _lastPosition) / seconds, Math.Min(seconds * 10, 1));
        _lastPosition = position;
    }

    void Run(float seconds)
    {
        if (_wheelWay != Vector2.Zero)
        {
            var step = _wheelWay.LengthSquared() < 1 ? _wheelWay : _wheelWay * (1 - MathF.Exp(-15 * seconds));
            _wheelWay -= step;
            Move(step - OvershootAfter(step));
        }
        var beyond = OvershootAfter(Vector2.Zero);
        if (beyond == Vector2.Zero && _velocity == Vector2.Zero)
            return;
        var (x, y) = (Settle(beyond.X, ref _velocity.X, seconds), Settle(beyond.Y, ref _velocity.Y, seconds));
        Move(new Vector2(x, y));
        if (Elasticity <= 0)
            Move(-OvershootAfter(Vector2.Zero));
    }

    /// <summary>The way to go in a frame on one axis: back to the end, or on with the speed that is left.</summary>
    float Settle(float beyond, ref float velocity, float seconds)
    {
        if (beyond == 0)
        {
            velocity *= MathF.Pow(SpeedKept, seconds);
            if (Math.Abs(velocity) < 1)
                velocity = 0;
            return velocity * seconds;
        }
        if (Elasticity <= 0 || Math.Abs(beyond) < 0.1f && Math.Abs(velocity) < 1)
        {
            velocity = 0;
            return -beyond;
        }
        // A spring without any swinging, worked out exactly, so that slow frames can't upset it.
        var stiffness = 2 / Elasticity;
        var pull = (velocity + stiffness * beyond) * seconds;
        var decay = MathF.Exp(-stiffness * seconds);
        velocity = (velocity - stiffness * pull) * decay;
        return (beyond + pull) * decay - beyond;
    }

    void ShowBars()
    {
        if (_horizontalBar.Exists())
            _horizontalBar.Follow(this, Axis.Horizontal);
        if (_verticalBar.Exists())
            _verticalBar.Follow(this, Axis.Vertical);
    }

    // ---- measures, all of them in the viewport's space

    Vector2 Axes => new(Horizontal ? 1 : 0, Vertical ? 1 : 0);

    internal Rect View => Viewport?.Gui?.Rect ?? default;

    /// <summary>The rectangle that the content takes.</summary>
    internal Rect Extent
    {
        get
        {
            if (_content?.Gui == null)
                return default;
            var (rect, scale) = (_content.Gui.Rect, _content.LocalScale.XY());
            return Rect.FromCorners(rect.Min * scale + _content.LocalPosition.XY(), rect.Max * scale + _content.LocalPosition.XY());
        }
    }

    /// <summary>How much of the content the view has no room for.</summary>
    Vector2 Hidden => Extent.Size - View.Size;

    void Move(Vector2 way)
    {
        if (way != Vector2.Zero && _content?.Gui is { } content)
            content.AnchoredPosition += way;
    }

    /// <summary>How far the content would be off its ends after going so far.</summary>
    Vector2 OvershootAfter(Vector2 way)
    {
        var (view, extent) = (View, Extent);
        var x = Beyond(extent.X + way.X - view.X, extent.Right + way.X - view.Right);
        var y = -Beyond(view.Top - extent.Top - way.Y, view.Y - extent.Y - way.Y);
        return new Vector2(x, y) * Axes;
    }

    /// <summary>From the distances of both ends, counted from the side where the content begins.</summary>
    static float Beyond(float start, float end)
    {
        // Less than anybody sees, or rounding would keep the content busy for ever.
        const float nothing = 0.01f;
        var beyond = start > 0 || end - start < 0 ? start : Math.Min(end, 0);
        return Math.Abs(beyond) < nothing ? 0 : beyond;
    }

    /// <summary>The further the hand pulls beyond an end, the less the content follows.</summary>
    float Stretch(float beyond, float room) =>
        Elasticity <= 0 ? 0 : Math.Sign(beyond) * (1 - 1 / (Math.Abs(beyond) * 0.55f / Math.Max(room, 1) + 1)) * room;
}
