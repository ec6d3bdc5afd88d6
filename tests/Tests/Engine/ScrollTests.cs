/*
 * Drives a scroll view with a simulated hand and checks how far its content has moved. The
 * constructor builds the list, lays out ten rows and waits, so a test starts at the top with
 * finished sizes. The rows are 1000 high in a window of 300, which makes 0 to 700 the range of
 * Offset that most numbers here come from. The window spans y from 390 to 690 on the screen.
 */
using System.Numerics;

namespace Tests;

public class ScrollTests : GuiTest
{
    readonly ScrollView _list;
    readonly SceneObject _content;
    readonly SceneObject[] _rows = new SceneObject[10];

    /// <summary>Ten rows of 100 behind a window of 200 x 300 in the middle of the screen.</summary>
    public ScrollTests()
    {
        var box = Box("list", 960, 540, 200, 300);
        box.Add<RectMask>();
        _list = box.Add<ScrollView>();
        _content = new SceneObject("content", box);
        // Tied to the window's upper edge and as wide as it, with the pivot at the top, so
        // AnchoredPosition.Y is 0 at the top and grows as the content moves up.
        var gui = _content.Gui!;
        (gui.AnchorMin, gui.AnchorMax, gui.Pivot, gui.SizeDelta) = (new Vector2(0, 1), Vector2.One, new Vector2(0, 1), Vector2.Zero);
        _content.Add<VerticalLayout>().ExpandWidth = true;
        _content.Add<ContentSizeFitter>().Width = false;
        _list.Content = _content;
        for (var i = 0; i < _rows.Length; i++)
        {
            _rows[i] = new SceneObject($"row{i}", _content);
            _rows[i].Add<Patch>();
        }
        Hand.Wait();
    }

    float Offset => _content.Gui!.AnchoredPosition.Y;

    static Vector2 At(float y) => new(960, y);

    [Fact]
    public void The_content_follows_the_hand_runs_on_and_can_be_caught()
    {
        Hand.MoveTo(At(450));
        Hand.Press();
        // These 15 units start the drag but do not move the content; the 100 expected below are
        // counted from 465.
        Hand.MoveTo(At(465));
        Hand.MoveTo(At(565), 20);
        Assert.Equal(100, Offset, 1);
        Hand.Release();
        Hand.Wait(10);
        var running = Offset;
        Assert.True(running > 110);

        Hand.Press();
        var caught = Offset;
        Hand.Wait(5);
        // Pressing must stop the run at once, and letting go without a move must not start it
        // again.
        Assert.Equal(caught, Offset);
        Hand.Release();
        Hand.Wait(60);
        Assert.Equal(caught, Offset);
    }

    [Fact]
    public void Beyond_its_end_the_content_gives_way_and_springs_back()
    {
        Hand.MoveTo(At(640));
        Hand.Press();
        Hand.MoveTo(At(420), 10);
        // The hand goes down by 220, but past the end the content follows just part of the way.
        Assert.InRange(Offset, -150, -40);
        Hand.Release();
        Hand.Wait(60);
        Assert.Equal(0, Offset, 2);

        _list.Elasticity = 0;
        Hand.Drag(At(640), At(420));
        Assert.Equal(0, Offset, 2);
        // Six drags of 220 make 1320, far beyond the end, and must stop at 700.
        for (var i = 0; i < 6; i++)
            Hand.Drag(At(420), At(640), frames: 3);
        Hand.Wait(60);
        Assert.Equal(700, Offset, 2);
    }

    [Fact]
    public void Fractions_and_items_can_be_gone_to()
    {
        Assert.Equal(1, _list.VerticalFraction);
        _list.VerticalFraction = 0;
        Assert.Equal(700, Offset, 2);
        _list.VerticalFraction = 0.5f;
        // The fraction counts from the end, 1 being the top: (1 - 0.5) * 700 = 350.
        Assert.Equal(350, Offset, 2);

        _list.ScrollToY(_rows[2], fast: true);
        Assert.Equal(200, Offset, 2);
        _list.ScrollToY(_rows[2], center: true, fast: true);
        // The row's middle lies at 250 and half the window is 150, so 100 centres it.
        Assert.Equal(100, Offset, 2);
        _list.ScrollToY(_rows[9], fast: true);
        Assert.Equal(700, Offset, 2);
        _list.ScrollToY(_rows[0], center: true);
        // Without fast nothing moves yet. Centring row 0 asks for 50 - 150 = -100, which is held
        // to 0.
        Assert.Equal(700, Offset, 2);
        Hand.Wait(30);
        Assert.Equal(0, Offset, 2);
    }

    [Fact]
    public void The_wheel_turns_the_list_up_to_its_end()
    {
        Hand.MoveTo(At(540));
        Hand.Scroll(-1);
        Hand.Wait(60);
        Assert.Equal(_list.WheelStep, Offset, 1);
        for (var i = 0; i < 10; i++)
            Hand.Scroll(-1);
        Hand.Wait(60);
        Assert.Equal(700, Offset, 1);
    }

    [Fact]
    public void A_button_in_the_list_is_clicked_by_a_tap_and_not_by_a_drag()
    {
        _rows[1].Add<Button>().Clicked += () => Calls.Add("click");
        Hand.Tap(At(540));
        Assert.Equal("click", TakeCalls());
        Hand.Drag(At(540), At(560), frames: 3);
        Assert.Equal("", TakeCalls());
    }

    [Fact]
    public void Rows_are_only_hit_within_the_view()
    {
        Assert.Same(_rows[2], EventSystem.HitAt(At(395)));
        // Row 3 lies here but below the window's edge at 390, so the mask keeps it from being hit.
        Assert.Null(EventSystem.HitAt(At(385)));
    }

    [Fact]
    public void A_scrollbar_shows_and_moves_the_view()
    {
        var bar = Box("bar", 1050, 540, 20, 300, _list.Object);
        var handle = new SceneObject("_handle", bar);
        handle.Gui!.Stretch();
        Fill(bar.Add<Scrollbar>(), "_handle", handle);
        Fill(_list, "_verticalBar", bar.Get<Scrollbar>()!);
        Hand.Wait(2);
        // The handle takes 300 / 1000 of the bar, which is 90. The second number is the height of
        // its lower edge above the bar's: 300 - 90 = 210 at the top.
        Assert.Equal((90f, 210f), (handle.Gui.Size.Y, handle.LocalPosition.Y + 150 - 45));

        Hand.Drag(new Vector2(1050, 650), new Vector2(1050, 545));
        // 105 down is half of the handle's way of 210, hence half of 700.
        Assert.Equal(350, Offset, 1);
        Hand.Click(new Vector2(1050, 395));
        Assert.Equal(700, Offset, 1);

        for (var i = 3; i < 10; i++)
            _rows[i].Destroy();
        Hand.Wait(60);
        // Three rows fill the window exactly, so nothing is left to scroll and the bar hides.
        Assert.Equal(0, Offset, 2);
        Assert.False(bar.Active);
    }
}
