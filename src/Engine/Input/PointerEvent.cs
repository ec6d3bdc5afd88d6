using System.Numerics;

namespace Engine;

/// <summary>What a pointer, a mouse or a finger, does at one moment. Positions are window pixels, (0, 0) at the lower left.</summary>
public sealed class PointerEvent
{
    /// <summary>Below 1 for the mouse and the first finger, 1 and up for further fingers.</summary>
    public int PointerId { get; init; }

    public Vector2 Position { get; set; }
    public Vector2 PressPosition { get; set; }

    /// <summary>The movement since the last event.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 ScrollDelta { get; set; }
    public bool IsDragging { get; set; }

    /// <summary>The front-most element under the pointer, whoever handles the event.</summary>
    public SceneObject? Hit { get; set; }

    /// <summary>Who took the press; gets the release as well.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>Who gets the drag.</summary>
    public SceneObject? Dragged { get; set; }
}

// The events of one press come in this order: down, potential drag, begin drag, drag ..., up, click, drop, end drag.
// A press that became a drag gives no click. Each goes to the nearest behaviour at or above the element that was hit.

public interface IPointerEnterHandler { void OnPointerEnter(PointerEvent pointer); }
public interface IPointerExitHandler { void OnPointerExit(PointerEvent pointer); }
public interface IPointerDownHandler { void OnPointerDown(PointerEvent pointer); }
public interface IPointerUpHandler { void OnPointerUp(PointerEvent pointer); }
public interface IPointerClickHandler { void OnPointerClick(PointerEvent pointer); }
public interface IPotentialDragHandler { void OnPotentialDrag(PointerEvent pointer); }
public interface IBeginDragHandler { void OnBeginDrag(PointerEvent pointer); }
public interface IDragHandler { void OnDrag(PointerEvent pointer); }
public interface IEndDragHandler { void OnEndDrag(PointerEvent pointer); }
public interface IDropHandler { void OnDrop(PointerEvent pointer); }
public interface IScrollHandler { void OnScroll(PointerEvent pointer); }
