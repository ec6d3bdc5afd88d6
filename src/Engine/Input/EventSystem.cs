using System.Numerics;

namespace Engine;

/// <summary>Finds who is under a pointer and brings the events there.</summary>
public static class EventSystem
{
    static readonly List<GuiGraphic> _hits = [];

    /// <summary>Turns the input into events. Replace it to change how.</summary>
    public static PointerModule Module { get; set; } = new();

    /// <summary>Gets what no element was hit by; see <see cref="EventTrigger.TakesRest"/>.</summary>
    public static EventTrigger? Rest { get; internal set; }

    /// <summary>What the latest press hit; null when that was nothing. Those who close with a press elsewhere ask for it.</summary>
    public static SceneObject? LastPressed { get; internal set; }

    /// <summary>When the latest press was, by <see cref="Time.Now"/>: while the picture stands still, nobody sees what it did.</summary>
    public static double LastPressTime { get; internal set; } = double.NegativeInfinity;

    /// <summary>Where that was, also when another pointer or module has taken over since.</summary>
    internal static Vector2 LastPressPosition { get; set; }

    /// <summary>How many pixels a held pointer has to go before its press becomes a drag.</summary>
    public static float DragThreshold { get; set; } = 10;

    /// <summary>The front-most object under a window pixel, leaving out one that is being dragged there.</summary>
    public static SceneObject? HitAt(Vector2 pixel, SceneObject? except = null)
    {
        Canvas.Raycast(pixel, _hits);
        foreach (var hit in _hits)
            if (except == null || !hit.Object.IsBelow(except))
                return hit.Object;
        return Rest.Exists() && (Rest.Object.Scope.Group?.LetsRaycastsIn ?? true) ? Rest.Object : null;
    }

    /// <summary>The pixel where the middle of an element, or the place of a thing in the world, is seen.</summary>
    public static Vector2 PlaceOf(SceneObject target)
    {
        var point = target.Gui == null ? target.Position.XY() : target.Gui.WorldRect.Center;
        return target.Scope.Camera is { IsDestroyed: false } camera ? camera.WorldToScreen(point) : Vector2.Zero;
    }

    /// <summary>The nearest object at or above <paramref name="from"/> that handles such events.</summary>
    public static SceneObject? FindHandler(SceneObject? from, PointerEventKind kind)
    {
        for (var at = from; at != null; at = at.Parent)
            foreach (var behaviour in at.Behaviours)
                if (behaviour.IsRunning && Handles(behaviour, kind))
                    return at;
        return null;
    }

    /// <summary>Brings the event to every behaviour on the object that handles it. A missing object takes nothing.</summary>
    public static void Send(SceneObject? target, PointerEventKind kind, PointerEvent pointer) => Send(target, kind, pointer, long.MaxValue);

    /// <summary>The same, but only to those who have been running since before the given frame.</summary>
    internal static void Send(SceneObject? target, PointerEventKind kind, PointerEvent pointer, long frame)
    {
        // Handlers may end the object or add to it, so it is walked by index.
        for (var i = 0; target.Exists() && i < target.Behaviours.Length; i++)
        {
            var behaviour = target.Behaviours[i];
            if (!behaviour.IsRunning || behaviour.RunningSince >= frame || !Handles(behaviour, kind))
                continue;
            try
            {
                Call(behaviour, kind, pointer);
            }
            catch (Exception exception)
            {
                Log.Exception(exception);
            }
        }
    }

    internal static void Reset()
    {
        Module = new PointerModule();
        Rest = null;
        LastPressed = null;
        LastPressTime = double.NegativeInfinity;
        LastPressPosition = default;
        DragThreshold = 10;
    }

    static bool Handles(Behaviour behaviour, PointerEventKind kind) => behaviour is EventTrigger trigger
        ? trigger.Handles(kind)
        : kind switch
        {
            PointerEventKind.Enter => behaviour is IPointerEnterHandler,
            PointerEventKind.Exit => behaviour is IPointerExitHandler,
            PointerEventKind.Down => behaviour is IPointerDownHandler,
            PointerEventKind.Up => behaviour is IPointerUpHandler,
            PointerEventKind.Click => behaviour is IPointerClickHandler,
            PointerEventKind.PotentialDrag => behaviour is IPotentialDragHandler,
            PointerEventKind.BeginDrag => behaviour is IBeginDragHandler,
            PointerEventKind.Drag => behaviour is IDragHandler,
            PointerEventKind.EndDrag => behaviour is IEndDragHandler,
            PointerEventKind.Drop => behaviour is IDropHandler,
            _ => behaviour is IScrollHandler,
        };

    static void Call(Behaviour behaviour, PointerEventKind kind, PointerEvent pointer)
    {
        if (behaviour is EventTrigger trigger)
        {
            trigger.Call(kind, pointer);
            return;
        }
        switch (kind)
        {
            case PointerEventKind.Enter: ((IPointerEnterHandler)behaviour).OnPointerEnter(pointer); break;
            case PointerEventKind.Exit: ((IPointerExitHandler)behaviour).OnPointerExit(pointer); break;
            case PointerEventKind.Down: ((IPointerDownHandler)behaviour).OnPointerDown(pointer); break;
            case PointerEventKind.Up: ((IPointerUpHandler)behaviour).OnPointerUp(pointer); break;
            case PointerEventKind.Click: ((IPointerClickHandler)behaviour).OnPointerClick(pointer); break;
            case PointerEventKind.PotentialDrag: ((IPotentialDragHandler)behaviour).OnPotentialDrag(pointer); break;
            case PointerEventKind.BeginDrag: ((IBeginDragHandler)behaviour).OnBeginDrag(pointer); break;
            case PointerEventKind.Drag: ((IDragHandler)behaviour).OnDrag(pointer); break;
            case PointerEventKind.EndDrag: ((IEndDragHandler)behaviour).OnEndDrag(pointer); break;
            case PointerEventKind.Drop: ((IDropHandler)behaviour).OnDrop(pointer); break;
            case PointerEventKind.Scroll: ((IScrollHandler)behaviour).OnScroll(pointer); break;
        }
    }
}
