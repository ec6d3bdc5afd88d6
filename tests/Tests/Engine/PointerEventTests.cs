/*
 * Checks which element receives which pointer event, and in what order. Box puts an element on the
 * canvas, Note makes it record the listed event kinds, and Hand plays the mouse or fingers frame
 * by frame. TakeCalls returns what was recorded since it was last asked, so each assertion covers
 * only the gesture before it. Other tests ask Canvas.Raycast or EventSystem.HitAt directly, and
 * the last ones check how the canvas and its content follow the camera and window size.
 */
using System.Numerics;
using static Engine.PointerEventKind;

namespace Tests;

public class PointerEventTests : GuiTest
{
    /// <summary>
    /// Only the kinds passed to Note are recorded, so tests that use this list also prove that no
    /// other kind among them came.
    /// </summary>
    static readonly PointerEventKind[] _press = [Down, Up, Click, PotentialDrag, BeginDrag, Drag, EndDrag];
    static readonly Vector2 _middle = new(500, 500);

    /// <summary>
    /// PotentialDrag comes with every press on an element that handles it, even when no drag
    /// follows. The box reaches from 450 to 550, so a click at 600 misses it.
    /// </summary>
    [Fact]
    public void A_tap_is_down_up_and_click()
    {
        Note(Box("box", 500, 500, 100, 100), _press);
        Hand.Click(_middle);
        Assert.Equal("box Down, box PotentialDrag, box Up, box Click", TakeCalls());

        Hand.Tap(_middle);
        Assert.Equal("box Down, box PotentialDrag, box Up, box Click", TakeCalls());

        Hand.Click(new Vector2(600, 500));
        Assert.Equal("", TakeCalls());
    }

    /// <summary>
    /// Nine pixels are not yet a drag and twenty are. From then on Drag comes each frame even if
    /// the pointer rests. Up still sees IsDragging as true because EndDrag comes after it, and no
    /// Click follows although the release is over the box.
    /// </summary>
    [Fact]
    public void A_drag_begins_past_the_threshold_comes_every_frame_and_ends_after_the_release()
    {
        var box = Note(Box("box", 500, 500, 100, 100), _press);
        var wasDragging = false;
        box.Get<EventTrigger>()!.Add(Up, pointer => wasDragging = pointer.IsDragging);

        Hand.MoveTo(_middle);
        Hand.Press();
        Hand.MoveTo(_middle + new Vector2(9, 0));
        Assert.Equal("box Down, box PotentialDrag", TakeCalls());
        Hand.MoveTo(_middle + new Vector2(20, 0));
        Assert.Equal("box BeginDrag, box Drag", TakeCalls());
        Hand.Wait(2);
        Assert.Equal("box Drag, box Drag", TakeCalls());
        Hand.Release();
        Assert.Equal("box Up, box EndDrag", TakeCalls());
        Assert.True(wasDragging);
    }

    /// <summary>
    /// The button handles no drags, so the list above it takes this one. The button gets its Up at
    /// once, before the list's first Drag, and no Click, although the pointer at 540 is still
    /// inside it.
    /// </summary>
    [Fact]
    public void Who_takes_the_drag_frees_the_pressed_element_which_is_then_not_clicked()
    {
        var list = Note(Box("list", 500, 500, 400, 400), BeginDrag, Drag, EndDrag);
        Note(Box("button", 500, 500, 100, 100, list), Down, Up, Click);
        Hand.Drag(_middle, _middle + new Vector2(0, 40), frames: 1);
        Assert.Equal("button Down, list BeginDrag, button Up, list Drag, list EndDrag", TakeCalls());
    }

    /// <summary>The bubble of a hen that walked was missed by a click at its edge.</summary>
    [Theory]
    [InlineData(60, "bubble Down, bubble Click")]
    [InlineData(0, "bubble Down")]
    public void A_click_reaches_what_goes_on_under_it_but_not_what_it_leaves_itself(float way, string expected)
    {
        var bubble = Note(Box("bubble", 500, 500, 100, 100), Down, Click);
        Hand.MoveTo(_middle - new Vector2(45, 0));
        Hand.Press();
        // The press is at 455. With way 60 the box moves to 510 and leaves the resting pointer,
        // and the click still counts. With way 0 the pointer itself moves to 446, just past the
        // edge at 450, and the click is lost. Those 9 pixels are too few to begin a drag.
        bubble.Gui!.AnchoredPosition += new Vector2(way, 0);
        Hand.MoveTo(_middle - new Vector2(way == 0 ? 54 : 45, 0));
        Hand.Release();
        Assert.Equal(expected, TakeCalls());
    }

    /// <summary>
    /// The boxes touch at 550. Up goes to the element that was pressed, not to the one under the
    /// release.
    /// </summary>
    [Fact]
    public void A_click_needs_press_and_release_on_the_same_element()
    {
        Note(Box("left", 500, 500, 100, 100), Down, Up, Click);
        Note(Box("right", 600, 500, 100, 100), Down, Up, Click);
        Hand.Drag(_middle, new Vector2(600, 500));
        Assert.Equal("left Down, left Up", TakeCalls());
    }

    /// <summary>
    /// Each kind looks for its own handler: Down passes over the button, which handles only Click,
    /// and reaches the dialog. Hit stays the frontmost element, even though the caption handles
    /// nothing.
    /// </summary>
    [Fact]
    public void Events_rise_from_the_front_element_to_the_nearest_that_handles_them()
    {
        var dialog = Note(Box("dialog", 500, 500, 400, 400), Down, Click);
        var button = Note(Box("button", 500, 500, 200, 200, dialog), Click);
        var caption = Box("caption", 500, 500, 50, 50, button);
        SceneObject? hit = null;
        dialog.Get<EventTrigger>()!.Add(Down, pointer => hit = pointer.Hit);

        Hand.Click(_middle);
        Assert.Equal("dialog Down, button Click", TakeCalls());
        Assert.Same(caption, hit);
    }

    [Fact]
    public void What_is_drawn_in_front_is_hit_first()
    {
        // Later siblings are drawn in front, so front covers back until MoveToFront. The lifted
        // canvas has no graphic of its own and is not in the hits.
        var back = Box("back", 500, 500, 100, 100);
        var front = Box("front", 500, 500, 100, 100);
        var lifted = new SceneObject("lifted", back);
        var canvas = lifted.Add<Canvas>();
        canvas.OverrideSorting = true;
        canvas.SortingLayerId = SortingLayer.ToId("UI1");
        var above = Box("above", 500, 500, 100, 100, lifted);

        var hits = new List<GuiGraphic>();
        Hand.Wait();
        Canvas.Raycast(_middle, hits);
        Assert.Equal([above, front, back], hits.Select(hit => hit.Object));

        canvas.OverrideSorting = false;
        back.MoveToFront();
        // The same list is passed again and ends with three entries, so Raycast replaces its
        // contents instead of adding to them.
        Canvas.Raycast(_middle, hits);
        Assert.Equal([above, back, front], hits.Select(hit => hit.Object));
    }

    [Fact]
    public void What_is_hidden_masked_or_let_through_is_not_hit()
    {
        var group = Box("group", 500, 500, 400, 400);
        var box = Box("box", 500, 500, 300, 300, group);
        SceneObject? Hit(float x = 500) => EventSystem.HitAt(new Vector2(x, 500));

        Hand.Wait();
        Assert.Same(box, Hit());
        // The group's own patch is let through as well, so nothing is hit until the box steps out
        // of its parent's rule.
        group.Add<CanvasGroup>().BlocksRaycasts = false;
        Assert.Null(Hit());
        box.Add<CanvasGroup>().IgnoreParentGroups = true;
        Assert.Same(box, Hit());
        box.Get<Patch>()!.IsRaycastTarget = false;
        Assert.Null(Hit());
        box.Get<Patch>()!.IsRaycastTarget = true;
        box.Active = false;
        Assert.Null(Hit());
        box.Active = true;

        Assert.Same(box, Hit(640));
        group.Add<RectMask>();
        // The group shrinks to 400 × 0.5 = 200, so its mask reaches from 400 to 600. The box is
        // 300 × 3 × 0.5 = 450 wide and covers both probes, so only the mask can rule out 610. The
        // zero in Z must not stop the hit at 590.
        group.LocalScale = new Vector3(0.5f, 0.5f, 0);
        box.LocalScale = new Vector3(3);
        Assert.Same(box, Hit(590));
        Assert.Null(Hit(610));

        // Turned by 90 degrees about Y, the box stands edge on and offers no area to hit.
        box.LocalAngles = new Vector3(0, 90, 2);
        Assert.Null(Hit(510));
    }

    /// <summary>
    /// TakesRest receives only what hit no element at all. The plain box has no handler but still
    /// swallows the click. A CanvasGroup that lets pointers through silences such a field too,
    /// unless the field ignores its parents' groups.
    /// </summary>
    [Fact]
    public void What_nobody_was_hit_by_goes_to_the_rest()
    {
        var field = new SceneObject("field", Root);
        field.Add<EventTrigger>().TakesRest = true;
        Note(field, Down, Click);
        Box("box", 500, 500, 100, 100);

        Hand.Click(_middle);
        Assert.Equal("", TakeCalls());
        Hand.Click(new Vector2(900, 500));
        Assert.Equal("field Down, field Click", TakeCalls());

        Root.Add<CanvasGroup>().BlocksRaycasts = false;
        Hand.Click(new Vector2(900, 500));
        Assert.Equal("", TakeCalls());
        field.Add<CanvasGroup>().IgnoreParentGroups = true;
        Hand.Click(new Vector2(900, 500));
        Assert.Equal("field Down, field Click", TakeCalls());
    }

    /// <summary>
    /// Enter runs from the outer element inwards and Exit from the inner one outwards. Going from
    /// inner to outer gives no second Enter, since the pointer never left outer. A finger has no
    /// place after its release, so its exits follow Up.
    /// </summary>
    [Fact]
    public void The_mouse_comes_and_goes_and_a_finger_leaves_after_its_release()
    {
        var outer = Note(Box("outer", 500, 500, 200, 200), Enter, Exit);
        Note(Box("inner", 500, 500, 100, 100, outer), Enter, Exit, Up);
        Hand.MoveTo(_middle);
        Assert.Equal("outer Enter, inner Enter", TakeCalls());
        Hand.MoveTo(new Vector2(580, 500));
        Assert.Equal("inner Exit", TakeCalls());
        Hand.MoveTo(new Vector2(800, 500));
        Assert.Equal("outer Exit", TakeCalls());

        Hand.Tap(_middle);
        Assert.Equal("outer Enter, inner Enter, inner Up, inner Exit, outer Exit", TakeCalls());
    }

    /// <summary>
    /// Each finger keeps its own pressed element, so lifting one does not disturb the other's
    /// click.
    /// </summary>
    [Fact]
    public void Two_fingers_press_two_buttons()
    {
        Note(Box("left", 500, 500, 100, 100), Down, Click);
        Note(Box("right", 700, 500, 100, 100), Down, Click);
        Hand.Touch(0, _middle);
        Hand.Touch(1, new Vector2(700, 500));
        Hand.Lift(0);
        Hand.Lift(1);
        Assert.Equal("left Down, right Down, left Click, right Click", TakeCalls());
    }

    [Fact]
    public void A_pinch_on_the_field_comes_as_the_drags_of_two_fingers()
    {
        var field = new SceneObject("field", Root).Add<EventTrigger>();
        field.TakesRest = true;
        var (zoom, lastFrame) = (1f, 0L);
        field.Add(Drag, _ =>
        {
            // Drag comes once per finger, so without the frame check each step of the pinch would
            // be counted twice.
            if (Input.TouchCount < 2 || lastFrame == Stage.Frame)
                return;
            lastFrame = Stage.Frame;
            var (a, b) = (Input.Touches[0], Input.Touches[1]);
            // Each step multiplies by the old distance over the new one, and the product shrinks
            // to first over last: 200 / 400 = 0.5. The loose comparison leaves room for the part
            // of the spread made before the first Drag.
            zoom *= Vector2.Distance(a.Position - a.Delta, b.Position - b.Delta) / Vector2.Distance(a.Position, b.Position);
        });
        Hand.Pinch(_middle, 200, 400, frames: 20);
        Assert.Equal(0.5f, zoom, 1);
    }

    [Fact]
    public void The_wheel_turns_what_lies_under_the_mouse()
    {
        var box = Box("box", 500, 500, 100, 100);
        var turned = 0f;
        box.Add<EventTrigger>().Add(Scroll, pointer => turned += pointer.ScrollDelta.Y);
        Hand.MoveTo(_middle);
        Hand.Scroll(2);
        Hand.MoveTo(new Vector2(800, 500));
        Hand.Scroll(2);
        Assert.Equal(2, turned);
    }

    /// <summary>
    /// After the deed, nothing more of the same gesture may reach the element, not even when it was
    /// switched off and on again within the handler.
    /// </summary>
    [Theory]
    [InlineData(Down)]
    [InlineData(Up)]
    [InlineData(Click)]
    public void Handlers_may_end_hide_or_reuse_their_element(PointerEventKind when)
    {
        Action<SceneObject>[] deeds = [box => box.Destroy(), box => box.Active = false, box => { box.Active = false; box.Active = true; }];
        foreach (var deed in deeds)
        {
            var box = Box("box", 500, 500, 100, 100);
            box.Add<EventTrigger>().Add(when, _ =>
            {
                deed(box);
                // Listeners are added in the middle of the event to catch any late call. For a
                // destroyed box they go on Root, where events rising from it would arrive.
                Note(box.IsDestroyed ? Root : box, Down, Up, Click, BeginDrag);
            });
            Hand.Drag(_middle, _middle + new Vector2(3, 0));
            Assert.Equal("", TakeCalls());
            Root.DestroyChildren();
            // Root may carry the listeners added by the handler, which would record the next
            // deed's gesture.
            Root.Get<EventTrigger>()?.Destroy();
        }
    }

    [Fact]
    public void A_thing_is_dropped_on_what_lies_below_it()
    {
        var slot = Note(Box("slot", 800, 500, 100, 100), Drop);
        SceneObject? dropped = null;
        slot.Get<EventTrigger>()!.Add(Drop, pointer => dropped = pointer.Dragged);
        var item = Note(Box("item", 500, 500, 50, 50), Up, EndDrag);
        // The item follows the pointer and so lies under it at the release. Drop must therefore
        // look past the dragged element to find the slot.
        item.Get<EventTrigger>()!.Add(Drag, pointer => item.Position = new Vector3(Camera.Main!.ScreenToWorld(pointer.Position), 0));

        Hand.Drag(_middle, new Vector2(810, 490));
        Assert.Equal("item Up, slot Drop, item EndDrag", TakeCalls());
        Assert.Same(item, dropped);
    }

    /// <summary>Gives a sideways drag on a list to the one above it.</summary>
    sealed class SidewaysModule : PointerModule
    {
        protected override void ProcessDrag(PointerEvent pointer)
        {
            var way = pointer.Position - pointer.PressPosition;
            // Acts only before the drag has begun and when the way is more than twice as wide as
            // high: 30 against 5 qualifies, 5 against 30 does not. The search starts at the
            // parent, so the current holder is not found again.
            if (!pointer.IsDragging && Math.Abs(way.X) > 2 * Math.Abs(way.Y)
                && EventSystem.FindHandler(pointer.Dragged?.Parent, Drag) is { } above)
            {
                pointer.Dragged = above;
                // The new holder was not chosen at the press, so it is sent the PotentialDrag it
                // missed. The base step then begins the drag with it, which is why the change must
                // come before that call.
                EventSystem.Send(above, PotentialDrag, pointer);
            }
            base.ProcessDrag(pointer);
        }
    }

    [Theory]
    [InlineData(30, 5, "shelf PotentialDrag, shelf BeginDrag")]
    [InlineData(5, 30, "list BeginDrag")]
    public void The_drag_step_can_be_replaced(float x, float y, string expected)
    {
        EventSystem.Module = new SidewaysModule();
        var shelf = Note(Box("shelf", 500, 500, 400, 400), PotentialDrag, BeginDrag, Drag);
        var list = Note(Box("list", 500, 500, 300, 300, shelf), BeginDrag, Drag);
        Hand.Drag(_middle, _middle + new Vector2(x, y), frames: 1);
        // The first word of the expected text names the receiver, who must also get the Drag.
        Assert.Equal($"{expected}, {expected.Split(' ')[0]} Drag", TakeCalls());
    }

    /// <summary>
    /// Moves the camera early in the frame and takes its world position at the end. It stays at
    /// that point only if the canvas has followed the camera before OnFrameEnd; otherwise it would
    /// be carried along.
    /// </summary>
    sealed class Bubble : Behaviour
    {
        protected override void OnFrame() => Camera.Main!.Object.Position += Vector3.UnitX;
        protected override void OnFrameEnd() => Object.Position = Vector3.UnitY;
    }

    [Fact]
    public void What_stands_over_a_thing_of_the_world_stays_there_while_the_camera_moves()
    {
        var bubble = Box("bubble", 100, 100, 50, 50).Add<Bubble>();
        Hand.Wait(3);
        Assert.Equal(0, Vector3.Distance(Vector3.UnitY, bubble.Object.Position), 4);
    }

    /// <summary>
    /// The factors fit the smaller of width / 1920 and height / 1080, held to at most 1.3: 1280 /
    /// 1920 = 2/3, while 2560 / 1920 = 1.33 is cut. The camera is moved and resized first, so the
    /// canvas must match its view and not a fixed place.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 2 / 3f)]
    [InlineData(2560, 1440, 1.3f)]
    [InlineData(1920, 1200, 1)]
    [InlineData(2400, 1080, 1)]
    public void The_canvas_fills_the_window_wherever_the_camera_goes(int width, int height, float factor)
    {
        Screen.SetSize(width, height);
        Camera.Main!.Object.Position = new Vector3(30, -20, -10);
        Camera.Main.Size = 7;
        Hand.Wait();
        Assert.Equal(factor, CanvasScaler.ScaleFactor, 4);
        var (view, canvas) = (Camera.Main.View, Root.Gui!.WorldRect);
        Assert.True(Vector2.Distance(view.Min, canvas.Min) < 0.001f && Vector2.Distance(view.Max, canvas.Max) < 0.001f, $"{view} {canvas}");
    }

    [Fact]
    public void Content_makes_up_for_a_narrow_window()
    {
        var scale = Box("box", 0, 0, 1, 1).Add<AspectScale>();
        scale.Wide = 1.05f;
        Hand.Wait();
        // The height stays at 1000, so only the proportions change. The widest window gives the
        // Wide value, 1.6 gives 1, and 0.92 gives no more than 1.32 does.
        foreach (var (width, expected) in ((int, float)[])[(1920, 1.05f), (1600, 1), (1320, 1.1f), (920, 1.1f)])
        {
            Screen.SetSize(width, 1000);
            Hand.Wait(2);
            Assert.Equal(expected, scale.Object.LocalScale.X, 3);
        }
    }
}
