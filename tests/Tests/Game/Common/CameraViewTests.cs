/*
 * Drives a CameraView by hand, with no real pointer: the tests call its pointer methods, let time
 * pass through Step and read the place or size that results. The constructor gives it a camera of
 * size 5 and bounds wide enough not to matter, which tests of the limits replace with narrow ones.
 * Step must follow a change of place or bounds before the limits are checked, because
 * UpdatePosition is called there.
 */
using System.Numerics;

namespace Tests;

public sealed class CameraViewTests : StageTest
{
    readonly CameraView _view;

    public CameraViewTests()
    {
        // The camera would look for its place in a world that an earlier test left behind.
        Game.CurrentWorld = null!;
        var camera = new SceneObject("Camera");
        camera.Add<Camera>().Size = 5;
        _view = camera.Add<CameraView>();
        _view.OnInitialized();
        _view.Bounds = Rect.FromCorners(new Vector2(-100, -100), new Vector2(100, 100));
    }

    void Step(int frames, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < frames; i++)
        {
            Frames(1, seconds);
            _view.UpdatePosition();
        }
    }

    Vector2 Place => _view.Object.Position.XY();

    /// <summary>
    /// Leaves the view thrown, not stopped: the pointer is let go right after the last moved frame.
    /// A negative X delta carries the camera to the right.
    /// </summary>
    void Drag(Vector2 perFrame, int frames)
    {
        _view.OnPointerDown(new PointerEvent());
        _view.OnPointerBeginDrag(new PointerEvent());
        for (var i = 0; i < frames; i++)
        {
            _view.OnPointerDrag(new PointerEvent { Delta = perFrame });
            Step(1);
        }
        _view.OnPointerEndDrag(new PointerEvent());
    }

    [Theory]
    [InlineData(60)]
    [InlineData(20)]
    public void A_throw_runs_on_and_dies_away_whatever_the_frame_rate(int framesPerSecond)
    {
        Drag(new Vector2(-18, 0), 60);
        var start = Place.X;
        Step(framesPerSecond, 1.0 / framesPerSecond);
        var first = Place.X - start;
        Step(framesPerSecond, 1.0 / framesPerSecond);
        var second = Place.X - start - first;
        Assert.True(first > 3, $"It went only {first} units.");
        // 0.135 is e to the power -2: speed that fades as e^(-2t) covers in the second second that
        // share of the first second's way. Both rows run one second at a time, at 60 and at 20
        // frames, and must agree.
        Assert.Equal(0.135f, second / first, 0.001f);

        _view.OnPointerDown(new PointerEvent());
        var stopped = Place;
        Step(10);
        Assert.Equal(stopped, Place);
    }

    [Fact]
    public void A_frame_without_time_throws_the_camera_nowhere()
    {
        _view.MoveTo(Vector3.Zero, 0, null);
        _view.OnPointerBeginDrag(new PointerEvent());
        _view.OnPointerDrag(new PointerEvent { Delta = new Vector2(-18, 0) });
        // With no time passed, a speed taken as distance over time would have no finite value. The
        // range allows the drag's own movement but no flight after it.
        Step(1, seconds: 0);
        _view.OnPointerEndDrag(new PointerEvent());
        Step(10);
        Assert.InRange(Place.X, 0.01f, 5);
    }

    [Fact]
    public void A_pinch_keeps_the_point_between_the_fingers_and_stops_at_its_limits()
    {
        var pixel = new Vector2(300, 200);
        var point = _view.ScreenToWorldPoint(pixel);
        // 5 × 1.5 = 7.5 is within the limits; the next pinch asks for 750 and is held at 10. The
        // point under the fingers must stay there, within a thousandth of a unit.
        _view.OnPinch(1.5f, pixel, pixel);
        Assert.Equal(7.5f, _view.Size);
        Assert.True(Vector2.Distance(point, _view.ScreenToWorldPoint(pixel)) < 1e-3f);
        _view.OnPinch(100, pixel, pixel);
        Assert.Equal(10, _view.Size);
        _view.SizeTo(3, 0, null);
        Assert.Equal(3, _view.Size);
    }

    [Fact]
    public void What_lies_beyond_the_limits_is_never_seen()
    {
        _view.Bounds = Rect.FromCorners(new Vector2(-12, -8), new Vector2(12, 8));
        _view.MoveTo(new Vector3(50, 50, 0), 0, null);
        Step(1);
        // The aim was (50, 50), yet the window's upper right corner stops exactly on the corner of
        // the bounds.
        Assert.Equal(12, _view.ScreenToWorldPoint(new Vector2(Screen.Width, Screen.Height)).X, 3);
        Assert.Equal(8, _view.ScreenToWorldPoint(new Vector2(Screen.Width, Screen.Height)).Y, 3);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    public void An_island_smaller_than_the_window_stands_still_in_its_middle(float from)
    {
        _view.Bounds = Rect.FromCorners(new Vector2(2, -8), new Vector2(6, 8));
        _view.MoveTo(new Vector3(from, 0, 0), 0, null);
        Step(1);
        // The middle of 2 and 6 is 4, whichever side the camera comes from. The second step shows
        // that it doesn't jump between the two limits.
        Assert.Equal(4, Place.X, 0.001f);
        Step(1);
        Assert.Equal(4, Place.X, 0.001f);
    }

    [Fact]
    public void A_throw_against_the_limits_ends_there()
    {
        _view.Bounds = Rect.FromCorners(new Vector2(-20, -8), new Vector2(20, 8));
        _view.MoveTo(new Vector3(9, 0, 0), 0, null);
        Step(1);
        Drag(new Vector2(-200, 0), 5);
        // Measured once the first drag has reached the limit. A second push and a second of free
        // running must add nothing to it.
        var edge = Place.X;
        _view.OnPointerBeginDrag(new PointerEvent());
        _view.OnPointerDrag(new PointerEvent { Delta = new Vector2(-500, 0) });
        Step(2, seconds: 0.1);
        _view.OnPointerEndDrag(new PointerEvent());
        Step(60);
        Assert.Equal(edge, Place.X, 0.01f);
    }

    [Fact]
    public void A_new_move_replaces_the_one_before_with_its_action()
    {
        var told = new List<string>();
        _view.MoveTo(new Vector3(5, 0, 0), 1, () => told.Add("first"));
        Step(10);
        _view.MoveTo(new Vector3(0, 5, 0), 0.5f, () => told.Add("second"));
        // Forty frames are 0.67 seconds, enough for the second move of 0.5. The first was cut off
        // after 10 of its 60 frames, and its action must never run.
        Step(40);
        Assert.Equal(["second"], told);
        Assert.Equal(new Vector2(0, 5), Place);
        // A move of zero length calls its action before MoveTo returns, so no step is needed here.
        _view.MoveTo(new Vector3(1, 1, 0), 0, () => told.Add("at once"));
        Assert.Equal(["second", "at once"], told);
    }
}
