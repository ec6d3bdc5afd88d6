/*
 * Checks which receivers get a touch, a pinch or a wheel turn on the field, and in what order. The
 * constructor builds a scene whose root passes input to two receivers that log into one shared
 * list, then a scripted hand plays gestures. A receiver whose flag is set captures the gesture
 * from inside its own callback, so the tests steer the routing by flags alone.
 */
using System.Numerics;

namespace Tests;

/// <summary>Who gets the touches that reach the field.</summary>
public sealed class InputRoutingTests : StageTest
{
    sealed class Root : GameBehaviour
    {
        protected override void OnEnabled() => Initialize();
    }

    sealed class Receiver(string name, List<string> calls) : IInputBehaviour
    {
        public bool Captures;
        public (float Zoom, Vector2 From, Vector2 To) LastPinch;

        public void OnPointerDown(PointerEvent pointer) => Note("down");
        public void OnPointerBeginDrag(PointerEvent pointer) => Note("begin");
        public void OnPointerDrag(PointerEvent pointer) => Note("drag");
        public void OnPointerUp(PointerEvent pointer) => Note("up");
        public void OnPointerEndDrag(PointerEvent pointer) => Note("end");

        public void OnPinch(float zoom, Vector2 beginPosition, Vector2 endPosition)
        {
            LastPinch = (zoom, beginPosition, endPosition);
            Note("pinch");
        }

        void Note(string call)
        {
            // Only neighbouring repeats are folded, so a drag of many frames by one receiver is
            // one entry, while two receivers taking turns fill the list.
            if (calls.Count == 0 || calls[^1] != $"{name} {call}")
                calls.Add($"{name} {call}");
            if (Captures)
                GameBehaviour.Capture(this);
        }
    }

    readonly List<string> _calls = [];
    readonly Receiver _field;
    readonly Receiver _camera;
    readonly ScriptedInput _hand;

    public InputRoutingTests()
    {
        new SceneObject("Camera").Add<Camera>();
        // Created inactive, so that TakesRest is already set when the trigger becomes active.
        var events = new SceneObject("Events") { Active = false }.Add<EventTrigger>();
        events.TakesRest = true;
        events.Object.Active = true;
        var root = new SceneObject("Root").Add<Root>();
        // The tests rely on this order of registration: the field is asked before the camera.
        root.AddInputObject(_field = new Receiver("field", _calls));
        root.AddInputObject(_camera = new Receiver("camera", _calls));
        _hand = new ScriptedInput();
        _hand.Wait(2);
    }

    [Fact]
    public void Everybody_is_asked_until_somebody_takes_the_gesture()
    {
        _hand.Drag(new(500, 500), new(700, 500));
        // Nobody captures here, so the entries after these depend on the number of frames and are
        // left out.
        Assert.Equal(["field down", "camera down", "field begin", "camera begin"], _calls[..4]);

        _calls.Clear();
        _camera.Captures = true;
        _hand.Drag(new(500, 500), new(700, 500));
        Assert.Equal(["field down", "camera down", "camera begin", "camera drag", "camera up", "camera end"], _calls);

        _calls.Clear();
        // The camera's flag is still set, but the field captures at "down", before the camera is
        // asked.
        _field.Captures = true;
        _hand.Click(new Vector2(500, 500));
        Assert.Equal(["field down", "field up"], _calls);
    }

    [Fact]
    public void Two_fingers_pinch()
    {
        _field.Captures = true;
        _hand.Pinch(new(900, 500), 100, 200, frames: 2);

        Assert.DoesNotContain(_calls, call => call.StartsWith("camera"));
        Assert.Single(_calls, call => call == "field down");
        // Zoom is the old distance over the new one: two frames from 100 to 200 pass 150, so the
        // last step gives 0.75.
        Assert.Equal(150 / 200f, _field.LastPinch.Zoom, 0.001f);
        Assert.Equal((new Vector2(900, 500), new Vector2(900, 500)), (_field.LastPinch.From, _field.LastPinch.To));
    }

    [Theory]
    [InlineData(1, 0.9f)]
    [InlineData(-1, 1.1f)]
    [InlineData(50, 0.1f)]
    public void The_wheel_zooms_where_the_mouse_is(float steps, float zoom)
    {
        _hand.MoveTo(new(300, 200));
        _hand.Scroll(steps);
        // The expected zooms fit 1 - 0.1 * steps with a floor of 0.1, since 50 steps would give
        // -4.
        Assert.Equal((zoom, new Vector2(300, 200)), (MathF.Round(_field.LastPinch.Zoom, 4), _field.LastPinch.From));

        _calls.Clear();
        _hand.MoveTo(new(-5, 200));
        _hand.Scroll(1);
        Assert.Empty(_calls);
    }
}
