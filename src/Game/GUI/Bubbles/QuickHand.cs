using System.Numerics;

namespace VazuZududuv;

/// <summary>A quick hand clicks where a bubble was a moment ago, or just beside it.</summary>
public static class QuickHand
{
    /// <summary>Seconds from a press until bubbles may move together.</summary>
    const double RestTime = 0.8;

    /// <summary>Whoever clicks on at his own pace in one place can read a price in crystals that has come to light there before he pays it.</summary>
    public const double ReadingTime = 1;

    /// <summary>Of the screen's height.</summary>
    const float HairsBreadth = 0.02f;

    [Lasting] static readonly Vector2[] _around = [new(-1, -1), new(-1, 0), new(-1, 1), new(0, 1), new(1, 1), new(1, 0), new(1, -1), new(0, -1)];

    /// <summary>The next click may come at any moment, so the bubbles of a row or a crowd keep their places.</summary>
    public static bool IsAtWork => Time.SinceStartup - EventSystem.LastPressTime < RestTime;

    /// <summary>What the last tap that all but touched a bubble was refused on. Who taps there again means it.</summary>
    static Entity _refused;

    public static void Forget() => _refused = default;

    /// <summary>The hand hasn't moved since its last click, which may have handed goods over, or closed a window that lay over this.</summary>
    public static bool IsBlind(PointerEvent click) => click.PressGap < ReadingTime && click.PressShift < EventSystem.DragThreshold;

    /// <summary>
    /// The tap follows right after another one, or has all but touched a bubble. On a thing out of reach, such as a tree
    /// under a cloud, it would lead the player away to whatever is in the way there.
    /// </summary>
    public static bool HasSlipped(PointerEvent tap, Entity thing)
    {
        // A bomb takes its price in crystals with the first tap.
        if (SelectSystem.IsBomb(thing))
            return IsBlind(tap);
        if (!thing.Has<Position>() || Game.FieldView!.IsReachable(thing))
            return false;
        if (tap.PressGap < GUI.DoubleClickTime)
            return true;
        var isRefused = thing != _refused && Array.Exists(_around, way => IsInterface(tap.PressPosition + HairsBreadth * Screen.Height * way));
        _refused = isRefused ? thing : default;
        return isRefused;
    }

    static bool IsInterface(Vector2 pixel) => EventSystem.HitAt(pixel) != EventSystem.Rest?.Object;
}
