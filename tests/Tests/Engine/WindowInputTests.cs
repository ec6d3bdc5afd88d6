/*
 * Checks that clicks, keys, text, wheel and touches from the system reach the game complete and in
 * order, even when they pile up between two frames. WithRealInput opens the window, makes its
 * input the source and sets up an object whose trigger and Watcher write what arrives into _seen,
 * _wheel and _typed. Play sends commands to the virtual screen and runs frames until a closing F12
 * is through. The touch and layout tests push SDL events themselves instead. Hand and
 * AskForPicture imitate a system that holds the thread and wants pictures meanwhile.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;

namespace Tests;

/// <summary>Input as the system brings it. All of it happens between two frames, as it does on a slow machine.</summary>
public class WindowInputTests : WindowTest
{
    /// <summary>
    /// Pointer entries and distances contain a space and key names don't, which is how one test
    /// tells them apart.
    /// </summary>
    readonly List<string> _seen = [];
    float _wheel;
    string _typed = "";

    [RealInputFact]
    public void ClicksWithoutAHoldAllArriveInOrderAndAtTheirPlaces() => WithRealInput(() =>
    {
        // The integer division gives each place twice, 100, 100, 130, 130 and so on, so there are
        // also two clicks in a row at one spot.
        var places = Enumerable.Range(0, 50).Select(i => 100 + i / 2 * 30).ToArray();
        Play(string.Concat(places.Select(x => $"mousemove {x} 80 click --delay 0 1 ")) + "mousemove 300 280 mousedown 1 mousemove 500 480 mouseup 1 mousemove 9 9");
        // The system counts y from the top and the game from the bottom of 1080, so 80 becomes
        // 1000. The drag ends at its release, not at the later move to 9 9. The entry skipped at
        // the end is the F12 of Play.
        Assert.Equal(
            [.. places.SelectMany(x => (string[])[$"Down {x} 1000", $"Click {x} 1000"]), "Down 300 800", "EndDrag 500 600"],
            _seen.SkipLast(1));
    });

    [RealInputFact]
    public void FastNotchesKeysAndTextAllArrive() => WithRealInput(() =>
    {
        Play("mousemove 400 400 click --repeat 10 --delay 1 5 key --repeat 100 --delay 6 Left");
        Assert.Equal(-10, _wheel);
        // Watch adds a key at most once per frame, so a hundred entries show that the presses were
        // spread over as many frames rather than merged.
        Assert.Equal([.. Enumerable.Repeat("Left", 100), "F12"], _seen);

        // Play stops as soon as _seen holds "F12", so the entry of the last call has to go before
        // the next one.
        _seen.Clear();
        Play("key H e l l o exclam ctrl+v Escape");
        Assert.Equal("Hello!", _typed);
        // Capitals and the exclamation mark bring a press of Shift along, and Ctrl+V is seen as
        // keys but adds nothing to the typed text.
        Assert.Equal("LeftShift H E L L O LeftShift D1 LeftControl V Escape F12", string.Join(' ', _seen));

        Input.Clipboard = "Grüße 👍";
        Assert.Equal("Grüße 👍", Input.Clipboard);
    });

    [WindowFact]
    public void AQuickPinchAndAQuickTapArrive() => WithRealInput(() =>
    {
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 71, 0.25f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 72, 0.5f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, 71, 0.125f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_MOTION, 72, 0.75f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 71, 0.125f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 72, 0.75f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 73, 0.5f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 73, 0.5f);
        Engine.Window.RunFrame();
        // A finger at x 0.25 and y 0.25 is at 480 and 810 of 1920 by 1080, with y turned over. The
        // distance grows from 960 - 480 = 480 to 1440 - 240 = 1200. Watch adds one distance per
        // frame, so RunFrame has to spread the events over several frames. The cancelled finger
        // ends its drag like a lifted one.
        Assert.Equal(
            ["Down 480 810", "Down 960 810", "Apart 480", "Apart 1200", "EndDrag 240 810", "EndDrag 1440 810", "Down 960 810", "Click 960 810"],
            _seen);

        static unsafe void Finger(SDL_EventType type, ulong id, float x)
        {
            var e = new SDL_Event { tfinger = new() { type = type, fingerID = (SDL_FingerID)id, x = x, y = 0.25f } };
            SDL3.SDL_PushEvent(&e);
        }
    });

    [WindowFact]
    public void AKeyIsReleasedAlsoInAnotherLanguage() => WithRealInput(() =>
    {
        Press(SDL_EventType.SDL_EVENT_KEY_DOWN, SDL_Keycode.SDLK_Q);
        Assert.True(Input.IsHeld(Key.Q));
        // The key stays the same by its scancode but now means another letter, as after a change
        // of layout. Matching the release by letter would leave Q held.
        Press(SDL_EventType.SDL_EVENT_KEY_UP, SDL_Keycode.SDLK_A);
        Assert.False(Input.AnyHeld);

        static unsafe void Press(SDL_EventType type, SDL_Keycode key)
        {
            var e = new SDL_Event { key = new() { type = type, scancode = SDL_Scancode.SDL_SCANCODE_Q, key = key, down = type == SDL_EventType.SDL_EVENT_KEY_DOWN } };
            SDL3.SDL_PushEvent(&e);
            Engine.Window.RunFrame();
        }
    });

    [RealInputFact]
    public void AWindowThatThePlayerHoldsLivesOnAndLosesNoInput() => WithRealInput(() =>
    {
        var within = 0L;
        // Asks for a picture in the middle of a frame. The sum must stay 0, as a frame may not
        // start inside another.
        new SceneObject("Impatient").Add<Watcher>().Frame = () => within += AskForPicture(isHeld: true);
        using var hand = new Hand();
        Play("mousemove 100 80 click --delay 0 1 mousemove 300 280 mousedown 1 mousemove 500 480 mouseup 1 click --repeat 3 --delay 1 5 key H i");
        Assert.Equal(["Down 100 1000", "Click 100 1000", "Down 300 800", "EndDrag 500 600"], _seen.Where(text => text.Contains(' ')));
        Assert.Equal((-3, "Hi"), (_wheel, _typed));
        // Some frames must have come from the requests of Hand, or the test would prove nothing
        // about a held window.
        Assert.InRange(Hand.Frames, 5, Stage.Frame);
        Assert.Equal((0, 0), (within, Hand.OrdinaryFrames));

        // What fails there can't be thrown through the system's code. The next frame throws it to the game.
        Input.Source = new BrokenSource();
        VirtualScreen.Server!.Operate("mousemove 200 200 mousemove 300 300");
        // Hand is still listening, so the source fails in a frame that runs inside the system's
        // call. Each RunFrame here must throw, until an error is noted or 30 seconds have passed.
        for (var time = Stopwatch.StartNew(); Errors.Count == 0 && time.Elapsed.TotalSeconds < 30;)
            Assert.Throws<NotSupportedException>(Engine.Window.RunFrame);
        Assert.Single(Errors);
    });

    /// <summary>Gives the number of frames that this has brought about.</summary>
    /// <param name="isHeld">As Windows asks while the player moves or resizes the window.</param>
    static unsafe long AskForPicture(bool isHeld)
    {
        var frame = Stage.Frame;
        var e = new SDL_Event { window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, data1 = isHeld ? 1 : 0 } };
        // SDL calls the event watches before the push returns, so a frame they run already shows
        // in the difference.
        SDL3.SDL_PushEvent(&e);
        return Stage.Frame - frame;
    }

    /// <summary>Holds the window: at every event the system keeps the thread and asks for a picture.</summary>
    sealed unsafe class Hand : IDisposable
    {
        /// <summary>
        /// The counts are static because the watch is a static function without an object, so each
        /// new Hand sets them back.
        /// </summary>
        public Hand()
        {
            (Frames, OrdinaryFrames) = (0, 0);
            SDL3.SDL_AddEventWatch(&Watch, 0);
        }

        public static long Frames { get; private set; }

        public static long OrdinaryFrames { get; private set; }

        public void Dispose() => SDL3.SDL_RemoveEventWatch(&Watch, 0);

        [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
        static SDLBool Watch(nint data, SDL_Event* e)
        {
            // AskForPicture pushes an event of this type, which leads back into this method.
            // Without the early return it would call itself without end.
            if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED)
                return true;
            OrdinaryFrames += AskForPicture(isHeld: false);
            Frames += AskForPicture(isHeld: true);
            return true;
        }
    }

    sealed class BrokenSource : IInputSource
    {
        public string Clipboard { get; set; } = "";

        public void Read(InputReport report) => throw new NotSupportedException();
    }

    void WithRealInput(Action test) => InWindow(() =>
    {
        Input.Source = Engine.Window.InputSource;
        var screen = new SceneObject("Screen");
        screen.Add<Watcher>().Frame = Watch;
        var trigger = screen.Add<EventTrigger>();
        trigger.TakesRest = true;
        trigger.Add(PointerEventKind.Drag, _ => { });
        // These kinds are written down with their place. The Drag handler above does nothing, so
        // only the end of a drag shows.
        foreach (var kind in (PointerEventKind[])[PointerEventKind.Down, PointerEventKind.Click, PointerEventKind.EndDrag])
            trigger.Add(kind, pointer => _seen.Add($"{kind} {pointer.Position.X} {pointer.Position.Y}"));
        Engine.Window.RunFrame();
        test();
    });

    /// <summary>
    /// Runs once per frame through the Watcher and sums up what that frame brought. Mouse buttons
    /// are left out of the keys, since the trigger reports them. Keys that go down in the same
    /// frame are added in the order of the enum, not of their presses.
    /// </summary>
    void Watch()
    {
        _wheel += Input.Wheel.Y;
        _typed += Input.Typed.ToString();
        _seen.AddRange(Enum.GetValues<Key>().Where(key => key < Key.MouseLeft && Input.WentDown(key)).Select(key => key.ToString()));
        if (Input.TouchCount == 2)
            _seen.Add($"Apart {Vector2.Distance(Input.Touches[0].Position, Input.Touches[1].Position)}");
    }

    /// <summary>Runs frames only when everything has happened, and until a last key shows that all of it is through.</summary>
    void Play(string commands)
    {
        VirtualScreen.Server!.Operate(commands);
        VirtualScreen.Server.Operate("key F12");
        var time = Stopwatch.StartNew();
        // Waiting for the release as well keeps F12 from being held into the next step. After 30
        // seconds the loop gives up silently and leaves the failure to the checks of the test.
        while ((!_seen.Contains("F12") || Input.AnyHeld) && time.Elapsed.TotalSeconds < 30)
            Engine.Window.RunFrame();
    }

    sealed class Watcher : Behaviour
    {
        public Action? Frame;

        protected override void OnFrame() => Frame?.Invoke();
    }
}
