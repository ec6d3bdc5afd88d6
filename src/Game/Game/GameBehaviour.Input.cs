/*
 * Turns pointer events, pinches and the mouse wheel into calls on the registered receivers.
 * ListenToPointers hooks the handlers to the stage's event trigger, and each handler passes its
 * event through Offer, which calls the receiver that holds the gesture or else asks the list in
 * order until one captures it. A receiver takes hold by calling Capture from within its own
 * callback. Captures outlive the pointer's release and are dropped at the next first-pointer press
 * or accepted wheel turn, unless Uncapture comes sooner.
 */
using System.Numerics;

namespace VazuZududuv;

public partial class GameBehaviour
{
    const float ZoomPerWheelStep = 0.1f;

    /// <summary>In the order in which they are asked: the field before the camera.</summary>
    readonly List<IInputBehaviour> _inputs = [];

    /// <summary>Who took the gesture; the last one has it.</summary>
    readonly List<IInputBehaviour> _captured = [];

    EventTrigger? eventTrigger;
    CanvasGroup? eventCanvas;
    /// <summary>
    /// Set by the first pinch and cleared by the next OnFrame, so that drag events from several
    /// fingers don't apply the same movement twice.
    /// </summary>
    bool _isPinchUsed;

    /// <summary>Lets touches reach the field although the interface around it is closed to them. The tutorial needs that.</summary>
    public static bool IsOverrideInputRaycast
    {
        get => instance?.eventCanvas is { IgnoreParentGroups: true };
        set
        {
            if (instance?.eventTrigger is not { } trigger)
                return;
            // The canvas group is added only when the override is first switched on; switching it
            // off before that changes nothing.
            if (value)
                instance.eventCanvas ??= trigger.Object.Add<CanvasGroup>();
            if (instance.eventCanvas != null)
                instance.eventCanvas.IgnoreParentGroups = value;
        }
    }

    public void AddInputObject(IInputBehaviour? input)
    {
        if (input != null)
            _inputs.Add(input);
    }

    public void RemoveInputObject(IInputBehaviour input) => _inputs.Remove(input);

    public void ClearInputObjects() => _inputs.Clear();

    /// <summary>Gives the rest of the gesture to this receiver alone.</summary>
    public static void Capture(IInputBehaviour input)
    {
        // Only the top entry is compared, so a receiver further down can be put on top again.
        // Uncapture then hands the gesture back to whoever is next on the list.
        if (instance != null && instance.GetCaptured() != input)
            instance._captured.Add(input);
    }

    public static void Uncapture(IInputBehaviour input) => instance?._captured.Remove(input);

    public IInputBehaviour? GetCaptured() => _captured.Count > 0 ? _captured[^1] : null;

    void ListenToPointers()
    {
        eventTrigger = Engine.Stage.Find<EventTrigger>();
        // Without a trigger no pointer event arrives, and TurnWheel ignores the wheel too.
        if (eventTrigger == null)
            return;
        eventTrigger.Add(PointerEventKind.Down, OnPointerDown);
        eventTrigger.Add(PointerEventKind.Up, OnPointerUp);
        eventTrigger.Add(PointerEventKind.BeginDrag, OnPointerBeginDrag);
        eventTrigger.Add(PointerEventKind.Drag, OnPointerDrag);
        eventTrigger.Add(PointerEventKind.EndDrag, OnPointerEndDrag);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        // A second finger must not get past this check, or it would take the gesture from the
        // receiver that holds it.
        if (!IsFirst(pointer))
            return;
        _captured.Clear();
        Offer(static (input, pointer) => input.OnPointerDown(pointer), pointer);
    }

    public void OnPointerBeginDrag(PointerEvent pointer)
    {
        if (IsFirst(pointer))
            Offer(static (input, pointer) => input.OnPointerBeginDrag(pointer), pointer);
    }

    public void OnPointerDrag(PointerEvent pointer)
    {
        if (Input.TouchCount >= 2)
            Pinch();
        else if (IsFirst(pointer))
            Offer(static (input, pointer) => input.OnPointerDrag(pointer), pointer);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (IsFirst(pointer))
            Offer(static (input, pointer) => input.OnPointerUp(pointer), pointer);
    }

    public void OnPointerEndDrag(PointerEvent pointer)
    {
        if (IsFirst(pointer))
            Offer(static (input, pointer) => input.OnPointerEndDrag(pointer), pointer);
    }

    /// <summary>The mouse or the first finger. Further fingers only pinch.</summary>
    static bool IsFirst(PointerEvent pointer) => pointer.PointerId < 1;

    /// <summary>Calls whoever has the gesture, else everybody in turn until somebody takes it.</summary>
    void Offer<T>(Action<IInputBehaviour, T> call, T value)
    {
        if (GetCaptured() is { } captured)
        {
            call(captured, value);
            return;
        }
        // The capture count is checked again before each call, because a receiver may capture
        // inside it; those after it then hear nothing of this event.
        for (var i = 0; i < _inputs.Count && _captured.Count == 0; i++)
            call(_inputs[i], value);
    }

    void Pinch()
    {
        if (_isPinchUsed)
            return;
        _isPinchUsed = true;

        Vector2 center = default, lastCenter = default;
        var count = 0;
        foreach (var touch in Input.Touches)
            if (touch.Phase != TouchPhase.Ended)
            {
                center += touch.Position;
                // Position minus delta is where the finger was before this move, which gives the
                // earlier centre without storing touches between events.
                lastCenter += touch.Position - touch.Delta;
                count++;
            }
        (center, lastCenter) = (center / count, lastCenter / count);

        var (spread, lastSpread) = (0f, 0f);
        foreach (var touch in Input.Touches)
            if (touch.Phase != TouchPhase.Ended)
            {
                spread += Vector2.Distance(touch.Position, center);
                lastSpread += Vector2.Distance(touch.Position - touch.Delta, lastCenter);
            }

        // Fingers on one spot say nothing about the zoom.
        var zoom = spread > 0 && lastSpread > 0 ? lastSpread / spread : 1;
        // The zoom is the old spread over the new one: two fingers that go from x = 50 and 150 to
        // 0 and 200 give 100 / 200 = 0.5, so spreading them yields less than 1.
        Offer(static (input, pinch) => input.OnPinch(pinch.zoom, pinch.lastCenter, pinch.center), (zoom, lastCenter, center));
    }

    protected override void OnFrame()
    {
        // After a pinch the wheel is skipped for this frame.
        if (_isPinchUsed)
            _isPinchUsed = false;
        else if (Input.Wheel.Y != 0 && Input.IsMouseInside)
            TurnWheel(Input.Wheel.Y, Input.MousePosition);
        OnUpdate();
    }

    void TurnWheel(float steps, Vector2 position)
    {
        // Over a window the wheel scrolls that one. What hangs over the field goes with it.
        var hit = EventSystem.HitAt(position);
        // A hit on nothing, or on an object that is neither the trigger nor below a CanvasTarget,
        // ends here.
        if (eventTrigger == null || hit != eventTrigger.Object && hit?.GetInParents<CanvasTarget>() == null)
            return;
        // A capture left from the last gesture would otherwise get the wheel alone.
        _captured.Clear();
        // One step up gives 0.9 and one down 1.1; from nine steps up it stays at 0.1, so the
        // factor never reaches zero or turns negative.
        var zoom = Math.Max(1 - ZoomPerWheelStep * steps, ZoomPerWheelStep);
        Offer(static (input, pinch) => input.OnPinch(pinch.zoom, pinch.position, pinch.position), (zoom, position));
    }
}
