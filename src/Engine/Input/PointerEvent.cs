using System.Numerics;

namespace Engine;

/// <summary>What a pointer, a mouse or a finger, does at one moment. Positions are window pixels, (0, 0) at the lower left.</summary>
public sealed class PointerEvent
{
    public const int MouseId = -1;

    /// <summary>Below 1 for the mouse and the first finger, 1 and up for further fingers.</summary>
    public int PointerId { get; init; }

    public Vector2 Position { get; set; }
    public Vector2 PressPosition { get; set; }

    /// <summary>When the press before this one was, whatever that hit.</summary>
    public double LastPressTime { get; set; } = double.NegativeInfinity;

    /// <summary>Seconds from then to what he could see when he pressed again, <see cref="Time.Seen"/>.</summary>
    public double PressGap { get; set; } = double.PositiveInfinity;

    /// <summary>How many pixels away that was, or this pointer's own last press if that was nearer: two fingers may tap in turn.</summary>
    public float PressShift { get; set; }

    /// <summary>The movement since the last frame.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 ScrollDelta { get; set; }

    /// <summary>True from the begin of a drag to its end, the release included.</summary>
    public bool IsDragging { get; set; }

    /// <summary>The front-most element under the pointer, whoever handles the event.</summary>
    public SceneObject? Hit { get; set; }

    /// <summary>Who took the press; gets the release as well.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>Who gets the drag.</summary>
    public SceneObject? Dragged { get; set; }

    /// <summary>Who gets the click if the release is on it, too.</summary>
    internal SceneObject? Clicked { get; set; }

    internal bool IsHeld { get; set; }
    internal long PressFrame { get; set; }

    /// <summary>The front-most element where the press was, and the pixel of its middle at that time.</summary>
    internal SceneObject? PressHit { get; set; }
    internal Vector2 PressHitPlace { get; set; }

    /// <summary>The object last hovered and everything above it, from the inside out.</summary>
    internal List<SceneObject> Hovered { get; } = [];
}
