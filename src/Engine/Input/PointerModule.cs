/*
 * Once a frame Step takes the mouse and then each touch through Follow, which finds what lies
 * under the pointer, tells the hover changes and then presses, drags or releases by comparing the
 * new held state with the one kept from the frame before. That memory is the PointerEvent: Press
 * stores who is to get the up, the click and the drag, and ProcessDrag and Release send to those,
 * wherever the pointer is by then. The last press is kept in EventSystem and so is shared by all
 * pointers.
 */
using System.Numerics;

namespace Engine;

/// <summary>Follows the mouse and every finger and turns what they do into events. Derive from it to change a step.</summary>
public class PointerModule
{
    readonly PointerEvent _mouse = new() { PointerId = PointerEvent.MouseId };
    /// <summary>
    /// Entries stay when a finger lifts, so a later finger with the same id gets the same object
    /// and its old PressPosition, which Press measures against.
    /// </summary>
    readonly List<PointerEvent> _fingers = [];

    /// <summary>Runs once a frame, before the frame callbacks.</summary>
    public virtual void Step()
    {
        Follow(_mouse, Input.MousePosition, Input.IsHeld(Key.MouseLeft), Input.IsMouseInside);
        // Needs Follow first, which has just set the Hit that the wheel goes to.
        if (Input.Wheel != Vector2.Zero && Input.IsMouseInside)
        {
            _mouse.ScrollDelta = Input.Wheel;
            EventSystem.Send(EventSystem.FindHandler(_mouse.Hit, PointerEventKind.Scroll), PointerEventKind.Scroll, _mouse);
            _mouse.ScrollDelta = Vector2.Zero;
        }

        foreach (var touch in Input.Touches)
        {
            var finger = FingerOf(touch.Id);
            // The object still holds the place where an earlier finger left; without this the
            // first Delta would be a jump from there.
            if (touch.Phase == TouchPhase.Began)
                finger.Position = touch.Position;
            Follow(finger, touch.Position, touch.Phase != TouchPhase.Ended, touch.Phase != TouchPhase.Ended);
        }
    }

    /// <summary>Runs every frame while the pointer is held: decides when a drag begins, and whose it is.</summary>
    protected virtual void ProcessDrag(PointerEvent pointer)
    {
        if (!pointer.Dragged.Exists())
            return;
        if (!pointer.IsDragging)
        {
            // Measured from the press, not from the last frame, so slow movement adds up: with a
            // threshold of 10, steps of 1 pixel in one direction begin the drag at the tenth.
            if (Vector2.Distance(pointer.Position, pointer.PressPosition) < EventSystem.DragThreshold)
                return;
            pointer.IsDragging = true;
            EventSystem.Send(pointer.Dragged, PointerEventKind.BeginDrag, pointer, pointer.PressFrame);
            // LetGo empties Pressed, so Release has nobody left to send a second up to.
            if (pointer.Pressed != pointer.Dragged)
                LetGo(pointer);
        }
        EventSystem.Send(pointer.Dragged, PointerEventKind.Drag, pointer, pointer.PressFrame);
    }

    void Follow(PointerEvent pointer, Vector2 position, bool isHeld, bool isPresent)
    {
        pointer.Delta = position - pointer.Position;
        pointer.Position = position;
        // A held pointer is looked up even when absent, because Release still needs the element
        // under a finger in its last frame.
        pointer.Hit = isPresent || pointer.IsHeld ? EventSystem.HitAt(position) : null;
        Hover(pointer);

        // IsHeld is still that of the frame before. If the pointer moved in the very frame of its
        // release, ProcessDrag runs once more, so a fast swipe can begin its drag there and then
        // gives no click.
        if (isHeld && !pointer.IsHeld)
            Press(pointer);
        else if (pointer.IsHeld && (isHeld || pointer.Delta != Vector2.Zero))
            ProcessDrag(pointer);
        if (!isHeld && pointer.IsHeld)
            Release(pointer);

        // A finger that left has no place any more, but it leaves the element only after the release.
        if (!isPresent && pointer.Hit != null)
        {
            pointer.Hit = null;
            Hover(pointer);
        }
    }

    static void Press(PointerEvent pointer)
    {
        pointer.IsHeld = true;
        // Must come before both old places are overwritten. Two fingers tapping in turn at x = 100
        // and x = 300: a third press at 102 is 198 from the last press but 2 from its own, so the
        // shift is 2.
        pointer.PressShift = MathF.Min(Vector2.Distance(EventSystem.LastPressPosition, pointer.Position), Vector2.Distance(pointer.PressPosition, pointer.Position));
        pointer.PressPosition = pointer.Position;
        pointer.PressFrame = Stage.Frame;
        (pointer.LastPressTime, pointer.PressGap) = (EventSystem.LastPressTime, Time.Seen - EventSystem.LastPressTime);
        (EventSystem.LastPressTime, EventSystem.LastPressPosition) = (Time.Now, pointer.Position);
        EventSystem.LastPressed = pointer.PressHit = pointer.Hit;
        // Lets the release follow a moving element: pressed at x = 100 with the middle at 90, and
        // the middle now at 130, HitAtPressedSpot looks at 140.
        pointer.PressHitPlace = pointer.Hit == null ? Vector2.Zero : EventSystem.PlaceOf(pointer.Hit);
        pointer.Clicked = EventSystem.FindHandler(pointer.Hit, PointerEventKind.Click);
        pointer.Dragged = EventSystem.FindHandler(pointer.Hit, PointerEventKind.Drag);
        pointer.Pressed = EventSystem.FindHandler(pointer.Hit, PointerEventKind.Down)
            ?? EventSystem.FindHandler(pointer.Hit, PointerEventKind.Up);
        EventSystem.Send(pointer.Pressed, PointerEventKind.Down, pointer);
        EventSystem.Send(pointer.Dragged, PointerEventKind.PotentialDrag, pointer, pointer.PressFrame);
    }

    static void Release(PointerEvent pointer)
    {
        LetGo(pointer);
        if (pointer.IsDragging)
        {
            // What is dragged usually follows the pointer and would hide what it is dropped on.
            var under = EventSystem.HitAt(pointer.Position, except: pointer.Dragged);
            EventSystem.Send(EventSystem.FindHandler(under, PointerEventKind.Drop), PointerEventKind.Drop, pointer);
            EventSystem.Send(pointer.Dragged, PointerEventKind.EndDrag, pointer, pointer.PressFrame);
        }
        else if (pointer.Clicked != null && (IsClicked(pointer.Hit) || IsClicked(HitAtPressedSpot(pointer))))
        {
            EventSystem.Send(pointer.Clicked, PointerEventKind.Click, pointer, pointer.PressFrame);
        }
        // Cleared only after the events, whose handlers can still read IsDragging and Dragged.
        pointer.IsHeld = false;
        pointer.IsDragging = false;
        pointer.Clicked = null;
        pointer.Dragged = null;

        // Compares handlers, not elements, so press and release may hit different children of one
        // button.
        bool IsClicked(SceneObject? hit) => EventSystem.FindHandler(hit, PointerEventKind.Click) == pointer.Clicked;
    }

    /// <summary>What lies where the pressed spot has gone since. A bubble over a walking animal doesn't wait for the release.</summary>
    static SceneObject? HitAtPressedSpot(PointerEvent pointer) => pointer.PressHit is { IsDestroyed: false, Gui: not null } element
        ? EventSystem.HitAt(pointer.Position + EventSystem.PlaceOf(element) - pointer.PressHitPlace)
        : null;

    static void LetGo(PointerEvent pointer)
    {
        var pressed = pointer.Pressed;
        pointer.Pressed = null;
        EventSystem.Send(pressed, PointerEventKind.Up, pointer, pointer.PressFrame);
    }

    /// <summary>Who the pointer came to, or left, is told, and so is everybody above.</summary>
    static void Hover(PointerEvent pointer)
    {
        var hit = pointer.Hit;
        var hovered = pointer.Hovered;
        if (hovered.Count > 0 ? hovered[0] == hit : hit == null)
            return;

        // Leaves from the inside out up to the first object that also contains the new hit. From
        // an icon to a label in the same button only the icon exits.
        while (hovered.Count > 0 && !(hit != null && hit.IsBelow(hovered[0])))
        {
            var left = hovered[0];
            hovered.RemoveAt(0);
            EventSystem.Send(left, PointerEventKind.Exit, pointer);
        }
        var known = hovered.Count > 0 ? hovered[0] : null;
        var added = 0;
        for (var at = hit; at != null && at != known; at = at.Parent)
            hovered.Insert(added++, at);
        // Runs backwards through the new entries, so the outermost is entered first.
        while (added-- > 0)
            EventSystem.Send(hovered[added], PointerEventKind.Enter, pointer);
    }

    PointerEvent FingerOf(int id)
    {
        foreach (var finger in _fingers)
            if (finger.PointerId == id)
                return finger;
        var added = new PointerEvent { PointerId = id };
        _fingers.Add(added);
        return added;
    }
}
