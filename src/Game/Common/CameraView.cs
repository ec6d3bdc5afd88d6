using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// The player's view of the field. It follows the finger and runs on when let go, zooms about the point between the
/// fingers, and stays over the island. The game moves it, too: such a move or zoom replaces the one before it.
/// </summary>
public partial class CameraView : ModuleBehaviour, IInputBehaviour
{
    /// <summary>How quickly the measured speed of a drag follows the finger, per second.</summary>
    const float SpeedSmoothing = 10;

    [Field] float cameraMinSize = 5;
    [Field] float cameraMaxSize = 10;
    [Field] float cameraLeft;
    [Field] float cameraTop;
    [Field] float cameraRight;
    [Field] float cameraBottom;

    /// <summary>The part of its speed that the camera keeps in a second after a throw.</summary>
    [Field] float cameraDecelerationRate = 0.135f;

    readonly Travel _move = new();
    readonly Travel _zoom = new();
    Camera _camera = null!;
    Vector2 _speed;
    Vector2 _measuredSpeed;
    Vector2 _lastPosition;
    bool _isDragging;
    float _rememberedScale;

    /// <summary>How far an island's camera may go, and how near and how wide it sees.</summary>
    public struct MapCameraBounds
    {
        public required float CameraLeft;
        public required float CameraTop;
        public required float CameraRight;
        public required float CameraBottom;
        public required float CameraMin;
        public required float CameraMax;
    }

    public float Size => _camera.Size;

    /// <summary>The zoom at which the game is usually played.</summary>
    public float DefaultSize { get; set; }

    /// <summary>Touches don't move the camera, and the game may show what lies beyond the island.</summary>
    public bool IsBlocked { get; private set; }

    /// <summary>The nearest and the widest view.</summary>
    public Vector2 SizeBounds
    {
        get => new(cameraMinSize, cameraMaxSize);
        set => (cameraMinSize, cameraMaxSize) = (value.X, value.Y);
    }

    /// <summary>What may be seen of the world.</summary>
    public Rect Bounds
    {
        get => Rect.FromCorners(new Vector2(cameraLeft, cameraBottom), new Vector2(cameraRight, cameraTop));
        set => (cameraLeft, cameraBottom, cameraRight, cameraTop) = (value.X, value.Y, value.Right, value.Top);
    }

    /// <summary>On a journey that the game has begun. Another one would take its place, and what it was to bring would never come.</summary>
    public bool IsTravelling => _move.IsRunning;

    Vector2 Place
    {
        get => Object.Position.XY();
        set => Object.Position = new Vector3(value, Object.Position.Z);
    }

    public override void OnInitialized()
    {
        _camera = Object.Get<Camera>() ?? throw new InvalidOperationException("The camera view needs a camera.");
        DefaultSize = _rememberedScale = _camera.Size;
        InitializePosition();
    }

    /// <summary>Goes where the player left this island; the first time to the middle of where one can walk.</summary>
    public void InitializePosition()
    {
        if (Game.CurrentWorld is not { } world)
            return;
        if (world.Singleton.Match(out CameraPosition stored))
        {
            Object.Position = stored.Position;
            return;
        }
        foreach (var (_, position, size) in world.Group<PassabilityRoot>().Enumerate<Position, Size>())
        {
            var middle = Game.FieldView!.MiddleOf(position.Value, size);
            MoveTo(new Vector3(middle, 0), 0, null);
            world.Singleton.Set(new CameraPosition(middle.X, middle.Y));
            return;
        }
    }

    /// <summary>Stores where the camera stands, so that the next visit begins here.</summary>
    public void SavePosition() => Game.CurrentWorld?.Singleton.Set(new CameraPosition(Object.Position));

    public void Block() => IsBlocked = true;

    public void Unblok() => IsBlocked = false;

    // ---- moves that the game makes

    /// <summary>Puts the point into the middle of the picture. Without a duration at once.</summary>
    public void MoveTo(Vector3 point, float duration, Action? action)
    {
        _speed = Vector2.Zero;
        _move.Start(new Vector3(Place, 0), new Vector3(point.XY(), 0), duration, action, place => Place = place.XY());
    }

    /// <summary>Moves to the middle of a field object. One that is nowhere on the field is ignored.</summary>
    public void MoveTo(Entity entity, float duration, Action? action)
    {
        if (entity.Match(out PrefabView view) && view.Exists() && view.Object.LocalPosition.LengthSquared() >= 1e-10f
            && view.Object.GetInChildren<Collider>() is { } shape)
            MoveTo(new Vector3(shape.Bounds.Center, 0), duration, action);
        else if (entity.Match(out Position position, out Size size))
            MoveTo(new Vector3(Game.FieldView!.MiddleOf(position.Value, size), 0), duration, action);
    }

    /// <summary>Zooms, also beyond what the player can reach.</summary>
    public void SizeTo(float size, float duration, Action? action) =>
        _zoom.Start(new Vector3(Size), new Vector3(size), duration, action, value => _camera.Size = value.X);

    /// <summary>Zooms in to the usual size; a camera that is nearer stays.</summary>
    public void SetDefaultSize()
    {
        if (Size >= DefaultSize)
            SizeTo(DefaultSize, Flow.Animation.DefaultDuration, null);
    }

    /// <summary>Zooms out to the usual size; a camera that sees more stays.</summary>
    public void SetDefaultSizeOut()
    {
        if (Size <= DefaultSize)
            SizeTo(DefaultSize, Flow.Animation.DefaultDuration, null);
    }

    public void FocusOn(Vector3 point)
    {
        MoveTo(point, Flow.Animation.DefaultDuration, null);
        SizeTo(DefaultSize, Flow.Animation.DefaultDuration, null);
    }

    /// <summary>Stands still at once. A move that was under way is forgotten with its action.</summary>
    public void Stop()
    {
        _isDragging = false;
        _speed = Vector2.Zero;
        _move.Stop();
    }

    public void RememberScale() => _rememberedScale = _zoom.IsRunning ? _zoom.Goal.X : Size;

    public void RevertToRememberScale(float duration, Action? action) => SizeTo(_rememberedScale, duration, action);

    // ---- points

    public Vector2 ScreenToWorldPoint(Vector2 point) => _camera.ScreenToWorld(point);

    public Vector2 WorldToScreenPoint(Vector2 point) => _camera.WorldToScreen(point);

    /// <param name="part">A share of the screen, from its lower left corner.</param>
    public bool Shows(Vector2 point, Rect part) => part.Contains(WorldToScreenPoint(point) / new Vector2(Screen.Width, Screen.Height));

    /// <summary>What lies in front at a screen point.</summary>
    public bool Raycast(Vector2 screenPoint, out Collider? hit) => (hit = Hits.Topmost(ScreenToWorldPoint(screenPoint))) != null;

    /// <summary>Fills the list with everything at a screen point.</summary>
    public void Raycast(Vector2 screenPoint, List<Collider> hits) => Hits.At(ScreenToWorldPoint(screenPoint), hits);

    // ---- each frame

    public void UpdatePosition()
    {
        var seconds = Time.Delta;
        _zoom.Step(seconds);
        if (_move.IsRunning)
            _move.Step(seconds);
        else if (seconds > 0)
            Glide(seconds);
        if (!IsBlocked)
            CorrectCamera();
    }

    /// <summary>Measures the speed of a drag, and lets the camera run on after it.</summary>
    void Glide(float seconds)
    {
        if (_isDragging)
        {
            var share = Math.Min(SpeedSmoothing * seconds, 1);
            _measuredSpeed = Vector2.Lerp(_measuredSpeed, (Place - _lastPosition) / seconds, share);
            _lastPosition = Place;
        }
        Place += _speed * seconds;
        _speed *= MathF.Pow(cameraDecelerationRate, seconds);
    }

    /// <summary>Pushes the picture back inside its limits. What is seen is measured without the camera's tilt.</summary>
    void CorrectCamera()
    {
        const float radians = MathF.PI / 180;
        var angles = Object.LocalAngles * -radians;
        var straighten = Matrix4x4.CreateRotationX(angles.X) * Matrix4x4.CreateRotationY(angles.Y);
        var lowerRight = Straighten(new Vector2(Screen.Width, 0));
        var upperLeft = Straighten(new Vector2(0, Screen.Height));

        var push = new Vector2(
            Push(cameraLeft - upperLeft.X, cameraRight - lowerRight.X),
            Push(cameraBottom - lowerRight.Y, cameraTop - upperLeft.Y));
        if (push == Vector2.Zero)
            return;
        Matrix4x4.Invert(straighten, out var tilt);
        Place += Vector3.Transform(new Vector3(push, 0), tilt).XY();
        // The correction must not count as speed of the drag, or it would throw the camera back across the island.
        _lastPosition = Place;

        // Where more is seen than there is, the middle stays in the middle.
        static float Push(float fromBelow, float fromAbove) =>
            fromBelow > fromAbove ? (fromBelow + fromAbove) / 2 : Math.Max(fromBelow, 0) + Math.Min(fromAbove, 0);

        Vector2 Straighten(Vector2 pixel) => Vector3.Transform(new Vector3(ScreenToWorldPoint(pixel), 0), straighten).XY();
    }

    // ---- touches

    public void OnPointerDown(PointerEvent pointer)
    {
        if (!IsBlocked)
            _speed = Vector2.Zero;
    }

    public void OnPointerBeginDrag(PointerEvent pointer)
    {
        if (IsBlocked)
            return;
        GameBehaviour.Capture(this);
        _measuredSpeed = Vector2.Zero;
        _lastPosition = Place;
        _isDragging = true;
    }

    public void OnPointerDrag(PointerEvent pointer)
    {
        if (!IsBlocked && _isDragging && !_move.IsRunning)
            Place += ScreenToWorldPoint(Vector2.Zero) - ScreenToWorldPoint(pointer.Delta);
    }

    public void OnPointerUp(PointerEvent pointer) { }

    public void OnPointerEndDrag(PointerEvent pointer)
    {
        if (IsBlocked || !_isDragging)
            return;
        if (!_move.IsRunning)
            _speed = _measuredSpeed;
        _isDragging = false;
    }

    public void OnPinch(float zoom, Vector2 beginPosition, Vector2 endPosition)
    {
        if (IsBlocked || Game.Gui is { } gui && gui.WindowManager.HasAnyWindow() && !ConfirmGui.IsMovingEntityWindow)
            return;
        var held = ScreenToWorldPoint(beginPosition);
        if (!_zoom.IsRunning)
            _camera.Size = Math.Clamp(Size * zoom, cameraMinSize, Math.Max(cameraMaxSize, cameraMinSize));
        if (_move.IsRunning)
            return;
        _speed = Vector2.Zero;
        Place += held - ScreenToWorldPoint(endPosition);
    }

    /// <summary>A move of the camera that begins and ends slowly.</summary>
    sealed class Travel
    {
        Vector3 _from;
        Vector3 _to;
        float _duration;
        float _progress = 1;
        Action? _arrived;
        Action<Vector3>? _apply;

        public bool IsRunning => _progress < 1;
        public Vector3 Goal => _to;

        public void Start(Vector3 from, Vector3 to, float duration, Action? arrived, Action<Vector3> apply)
        {
            (_from, _to, _duration, _progress, _arrived, _apply) = (from, to, duration, 0, arrived, apply);
            if (duration <= 0)
                Step(1);
        }

        public void Stop() => (_progress, _arrived) = (1, null);

        public void Step(float seconds)
        {
            if (!IsRunning)
                return;
            _progress = _duration > 0 ? Math.Min(_progress + seconds / _duration, 1) : 1;
            _apply!(_progress < 1 ? Vector3.Lerp(_from, _to, Flow.Ease.QuadraticInOut(_progress)) : _to);
            if (IsRunning || _arrived is not { } arrived)
                return;
            _arrived = null;
            arrived();
        }
    }
}
