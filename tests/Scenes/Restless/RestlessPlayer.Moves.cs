/*
 * Carries out the moves that ChooseMove draws, by driving the scripted hand, the window or the
 * game's clock. Touches on the GUI get their target from ChooseElement, those on the field from
 * ChooseThing and then Approach, which drags the map; both end in Tap or Carry. The draws come
 * from the one seeded _random, so an added, dropped or reordered draw changes the rest of a run
 * for the same seed. A note goes into the trail before the touch or wait it tells of, so it is
 * there when that throws.
 */
using System.Numerics;

namespace TestScenes;

// What he does. No move expects anything: when what he reached for is gone or covered, the touch lands on what is there.
public sealed partial class RestlessPlayer
{
    /// <summary>
    /// Empty, blank, negative, too great for an int, with markup and format braces, beyond ASCII,
    /// and 70 wide letters in a row.
    /// </summary>
    static readonly string[] _words = ["Marigold", "", " ", "-1", "99999999999", "<b>ß</b>{0}", "Ünïcödé 字", new('W', 70)];
    static readonly (int Width, int Height)[] _shapes = [(1920, 1080), (1440, 1080), (1280, 720), (2560, 1080)];

    void TouchElement()
    {
        // Null, when no element has a pixel at which a touch reaches it, fails the pattern too.
        if (ChooseElement() is not var (element, pixel))
        {
            TapAnywhere();
            return;
        }
        var name = NameOf(element);
        // AppealOf divides by (1 + touches)^0.7, so the first touch lowers the weight to about 62
        // %. Elements whose last four path parts agree share one count.
        _touches[name] = _touches.GetValueOrDefault(name) + 1;
        if (element.Get<IDragHandler>() != null && Chance(0.85))
        {
            Note($"drags {name}");
            Carry(pixel, WayFor(element, pixel));
        }
        else if (Chance(0.06))
        {
            Note($"holds {name}");
            Carry(pixel, [], rest: 1.5);
        }
        else
            Tap(pixel, name);
    }

    /// <summary>Onto a zone that takes things, else across the objects round the selected one, else anywhere.</summary>
    Vector2[] WayFor(SceneObject element, Vector2 from)
    {
        if (element.Get<DragGUI>() == null || !IsOnIsland || Chance(0.1))
            return [Vector2.Lerp(from, AnyPixel(), 0.6f)];
        // EventSystem finds the zone's pixel; which zone it is, chance decides.
        if (Stage.Root.GetAllInChildren<DropBehaviour>() is { Count: > 0 } zones)
            return [EventSystem.PlaceOf(Any(zones).Object)];
        var selected = Game.CurrentWorld.Group<Select>().Enumerate<ID>().Select(found => found.Component1.Value).FirstOrDefault();
        // One to five things are crossed. With none on screen a random pixel stands in, so the way
        // is never empty.
        return [.. GamePlayer.Things(selected ?? "").Select(PixelOf).Where(GamePlayer.IsOnScreen).Take(_random.Next(1, 6)).DefaultIfEmpty(AnyPixel())];
    }

    /// <summary>Often twice, or with a second finger on something else.</summary>
    void Tap(Vector2 pixel, string name)
    {
        // The second element may be the same as the first, and its touch is not counted in
        // _touches.
        if (Chance(0.08) && ChooseElement() is var (other, otherPixel))
        {
            Note($"taps {name} together with {NameOf(other)}");
            Hand.Touch(0, pixel);
            Hand.Touch(1, otherPixel);
            var first = _random.Next(2);
            Hand.Lift(first);
            Hand.Lift(1 - first);
            return;
        }
        var isTwice = Chance(0.2);
        Note($"taps {name}{(isTwice ? " twice" : "")}");
        Hand.Click(pixel);
        if (!isTwice)
            return;
        // This press names no pixel: it lands where the click has left the hand.
        Hand.Press();
        Hand.Release();
    }

    /// <summary>Now and then something comes between, while the hand is still down.</summary>
    void Carry(Vector2 from, Vector2[] way, double rest = 0.1)
    {
        // An empty way makes this a long press: the hand stays at the start for the rest, then
        // lets go.
        Hand.MoveTo(from);
        Hand.Press();
        foreach (var pixel in way)
            Hand.MoveTo(pixel, frames: 4);
        Idle(rest);
        if (Chance(0.05))
            Escape();
        else if (Chance(0.03))
        {
            Note("puts a finger down meanwhile");
            Hand.Tap(ChooseElement()?.Pixel ?? AnyPixel());
        }
        // Comes last on both branches, so that the next move begins with this finger up.
        Hand.Release();
    }

    void TapThing()
    {
        // ChooseThing gives a null entity when nothing fits. The name is taken before Approach
        // drags the map.
        if (ChooseThing(_ => true) is { IsNull: false } thing && Describe(thing) is var name)
            Tap(Approach(thing), name);
    }

    void LiftThing()
    {
        var isForStorage = Chance(0.5) && All<DecorBalance>().Exists(decor => decor.Has<Position>());
        // What cannot be moved still passes one time in ten. During a lesson ChooseThing may
        // return the lesson's own entity without asking this filter.
        if (ChooseThing(thing => thing.Has<Position>() && (isForStorage ? thing.Has<DecorBalance>() : !thing.Has<NotMovable>() || Chance(0.1))) is not { IsNull: false } thing)
            return;
        Note($"holds {Describe(thing)}");
        Carry(Approach(thing), Chance(0.2) ? [AnyPixel()] : [], rest: 1.3);
    }

    void CarryLifted()
    {
        if (ChooseThing(thing => thing.Has<Move>()) is not { IsNull: false } thing)
            return;
        Note($"carries {Describe(thing)}");
        var from = Approach(thing);
        Carry(from, [Vector2.Lerp(from, AnyPixel(), 0.3f)]);
    }

    /// <summary>Drags the map towards an object for as long as that helps, and gives the best pixel to touch it at.</summary>
    Vector2 Approach(Entity thing)
    {
        var size = GamePlayer.ScreenSize;
        for (var pulls = 0; pulls < 6 && IsOnIsland && FindOpenField() is { } grip; pulls++)
        {
            // With 1920 x 1080 and a thing at 2500,540 the way is -1540,0, beyond the 640 allowed.
            // A grip at 960,540 can only go to 1,540; if the map follows the finger, the thing is
            // then at 1541, and 581 ends the loop.
            var way = size / 2 - PixelOf(thing);
            if (Math.Abs(way.X) < size.X / 3 && Math.Abs(way.Y) < size.Y / 3)
                break;
            Hand.MoveTo(grip);
            Hand.Press();
            Hand.MoveTo(Vector2.Clamp(grip + way, Vector2.One, size - Vector2.One), frames: 3);
            Idle(0.25);
            Hand.Release();
        }
        // A pull may have led off the island, where the centre must do. Without a position or a
        // free spot the thing's own pixel is taken, clamped into the window.
        return !IsOnIsland ? size / 2 : (thing.Has<Position>() ? GamePlayer.FindSpot(thing) : null) ?? Vector2.Clamp(PixelOf(thing), Vector2.One, size - Vector2.One);
    }

    static string Describe(Entity thing) => thing.Match(out Position place) ? $"{thing.GetId()} at {place.x},{place.y}" : thing.GetId() ?? "";

    /// <summary>Without it he would be let go by every lesson before its second step.</summary>
    void FollowLesson()
    {
        // ChooseMove gives this move weight only on the island and during a lesson, on which Gui
        // and LessonStep rely here.
        var overlay = Game.Gui!.TutorialDialog;
        if (overlay.Sweep is var (from, to))
        {
            Note("follows the lesson's hand");
            Carry(EventSystem.PlaceOf(from), [EventSystem.PlaceOf(to)]);
        }
        else
            Tap(overlay.IsOpen ? EventSystem.PlaceOf(overlay.Hole) : AnyPixel(), $"what {GamePlayer.LessonStep!.Id} shows");
    }

    void TapAnywhere()
    {
        var pixel = AnyPixel();
        Tap(pixel, $"the pixel {pixel.X:0},{pixel.Y:0}");
    }

    void DragAnywhere()
    {
        Note("drags anywhere");
        Carry(AnyPixel(), [AnyPixel()], rest: 0);
    }

    void Zoom()
    {
        Note("zooms");
        Hand.MoveTo(AnyPixel());
        // The scroll runs from -4 to 4, with 0 among them; both pinch distances lie between 0 and
        // 399.
        if (Chance(0.5))
            Hand.Scroll(_random.Next(-4, 5));
        else
            Hand.Pinch(Hand.Position, _random.Next(400), _random.Next(400), frames: 4);
    }

    void Type()
    {
        var word = Any(_words);
        Note($"types \"{word}\"");
        Hand.Type(word);
        Hand.Strike(Any([Key.Enter, Key.Backspace, Key.Tab]));
    }

    void Escape()
    {
        Note("presses Escape");
        _player.Escape();
    }

    void Dawdle()
    {
        var seconds = _random.Next(1, 6);
        Note($"waits {seconds} s");
        Idle(seconds);
    }

    void Resize()
    {
        // The new size stays for the moves that follow, until another Resize or Dispose.
        var (width, height) = Any(_shapes);
        Note($"makes the window {width} x {height}");
        Screen.SetSize(width, height);
    }

    /// <summary>
    /// From no time at all to 6000 minutes, a little over four days; 1500 is an hour more than a
    /// day.
    /// </summary>
    TimeSpan AnyWhile() => TimeSpan.FromMinutes(Any([0, 1, 5, 20, 60, 180, 600, 1500, 6000]));

    /// <summary>With the game open: behind another window, or put aside.</summary>
    void LetHoursPass()
    {
        var (time, isAside) = (AnyWhile(), Chance(0.5));
        Note($"lets {time} pass{(isAside ? " with the game put aside" : "")}");
        // Focus goes before the pause and comes back after it, so the time passes inside both.
        Stage.Focus(false);
        if (isAside)
            Stage.Pause(true);
        _player.Away(time);
        if (isAside)
            Stage.Pause(false);
        Stage.Focus(true);
    }

    void Restart()
    {
        var (time, isKilled) = (AnyWhile(), Chance(0.6));
        Note($"{(isKilled ? "kills" : "closes")} the game for {time}");
        ComeBack(time, isKilled);
        CheckFreshStart();
    }

    void ComeBack(TimeSpan time, bool killed)
    {
        _player.ComeBackAfter(time, killed);
        // Also set by the plain start in Play. Until then ChooseMove gives the kill comparisons no
        // weight.
        _hasRestarted = true;
    }
}
