using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Keys, mouse and fingers as they are this frame, the same for everybody who asks during it.</summary>
public static class Input
{
    static readonly List<Touch> _touches = [];
    static readonly List<Touch> _lastTouches = [];
    static InputReport _now = new();
    static InputReport _before = new();

    /// <summary>Null as long as nobody can touch anything.</summary>
    public static IInputSource? Source { get; set; }

    public static string Clipboard
    {
        get => Source?.Clipboard ?? "";
        set
        {
            if (Source != null)
                Source.Clipboard = value;
        }
    }

    public static Vector2 MousePosition => _now.MousePosition;
    public static bool IsMouseInside => _now.IsMouseInside;
    public static Vector2 Wheel => _now.Wheel;

    /// <summary>The characters typed since the last frame.</summary>
    public static ReadOnlySpan<char> Typed => CollectionsMarshal.AsSpan(_now.Typed);

    public static ReadOnlySpan<Touch> Touches => CollectionsMarshal.AsSpan(_touches);

    /// <summary>Fingers that lie on the screen.</summary>
    public static int TouchCount => _now.Touches.Count;

    public static bool IsHeld(Key key) => _now.Held[(int)key];
    public static bool WentDown(Key key) => _now.Held[(int)key] && !_before.Held[(int)key];
    public static bool WentUp(Key key) => !_now.Held[(int)key] && _before.Held[(int)key];

    /// <summary>Any key or mouse button went down, or another finger came.</summary>
    public static bool AnyWentDown { get; private set; }

    /// <summary>Any key or mouse button is held, or a finger lies on the screen.</summary>
    public static bool AnyHeld { get; private set; }

    /// <summary>The left mouse button went down, or the first finger came.</summary>
    public static bool PressWentDown => WentDown(Key.MouseLeft) || (_now.Touches.Count > 0 && _before.Touches.Count == 0);

    /// <summary>The left mouse button went up, or the last finger left.</summary>
    public static bool PressWentUp => WentUp(Key.MouseLeft) || (_now.Touches.Count == 0 && _before.Touches.Count > 0);

    internal static void Step()
    {
        (_now, _before) = (_before, _now);
        _now.Clear();
        _now.MousePosition = _before.MousePosition;
        _now.IsMouseInside = _before.IsMouseInside;
        Source?.Read(_now);
        AnyWentDown = HasNew(_now.Held, _before.Held) || _now.Touches.Count > _before.Touches.Count;
        AnyHeld = _now.Touches.Count > 0 || _now.Held.AsSpan().Contains(true);
        FollowTouches();
    }

    internal static void Reset()
    {
        Source = null;
        _now = new InputReport();
        _before = new InputReport();
        _touches.Clear();
        (AnyWentDown, AnyHeld) = (false, false);
    }

    static bool HasNew(bool[] now, bool[] before)
    {
        for (var i = 0; i < now.Length; i++)
            if (now[i] && !before[i])
                return true;
        return false;
    }

    static void FollowTouches()
    {
        _lastTouches.Clear();
        _lastTouches.AddRange(_touches);
        _touches.Clear();
        foreach (var (id, position) in _now.Touches)
        {
            var touch = new Touch(id, position, Vector2.Zero, TouchPhase.Began);
            foreach (var last in _lastTouches)
                if (last.Id == id && last.Phase != TouchPhase.Ended)
                    touch = new Touch(id, position, position - last.Position, TouchPhase.Held);
            _touches.Add(touch);
        }
        foreach (var last in _lastTouches)
            if (last.Phase != TouchPhase.Ended && !IsOnScreen(last.Id))
                _touches.Add(last with { Delta = Vector2.Zero, Phase = TouchPhase.Ended });
    }

    static bool IsOnScreen(int id)
    {
        foreach (var touch in _now.Touches)
            if (touch.Id == id)
                return true;
        return false;
    }
}
