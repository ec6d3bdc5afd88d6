using System.Numerics;

namespace VazuZududuv;

/// <summary>A quick hand clicks where a bubble was a moment ago, or just beside it.</summary>
public static class QuickHand
{
    /// <summary>Seconds from a press until bubbles may move together.</summary>
    const double RestTime = 0.8;

    /// <summary>Whoever clicks on at his own pace in one place can read a price in crystals that has come to light there before he pays it.</summary>
    public const double ReadingTime = 1;

    /// <summary>Whoever still clicks there so many seconds after he clicked on something else has seen his clicks refused, and means the price.</summary>
    const double Patience = 2.5;

    [Lasting] static readonly Vector2[] _around = [new(-1, -1), new(-1, 0), new(-1, 1), new(0, 1), new(1, 1), new(1, 0), new(1, -1), new(0, -1)];

    /// <summary>The next click may come at any moment, so the bubbles of a row or a crowd keep their places.</summary>
    public static bool IsAtWork => Time.Now - EventSystem.LastPressTime < RestTime;

    /// <summary>What the last tap that all but touched a bubble was refused on. Who taps there again means it.</summary>
    static Entity _refused;

    /// <summary>When a price in crystals was last clicked on.</summary>
    static double _priceAt;

    /// <summary>When something else was, before that. Null once a price was paid: who has paid one knows the next.</summary>
    static double? _elseAt;

    /// <summary>When a click on a price last bought nothing, as it came too soon or led to a question. Infinite once one was paid.</summary>
    static double _tooSoonAt = double.PositiveInfinity;

    /// <summary>In pixels. A finger that taps twice in one place doesn't hit it any better.</summary>
    public static float HairsBreadth => 0.02f * Screen.Height;

    public static void Forget() => (_refused, _priceAt, _elseAt, _tooSoonAt) = (default, 0, null, double.PositiveInfinity);

    /// <summary>
    /// Asked at each click on a price in crystals: the hand hasn't moved since it clicked on something else, which may have
    /// handed goods over, or closed a window that lay over this. Or it double-clicks.
    /// </summary>
    /// <param name="isTooSoon">The price has only just come up. Whoever still clicks there after its reading time means it.</param>
    public static bool IsBlind(PointerEvent click, bool isTooSoon = false)
    {
        if (_priceAt < click.LastPressTime)
            _elseAt = click.LastPressTime;
        _priceAt = Time.Now;
        var isBlind = click.PressShift < HairsBreadth
            && (_elseAt is { } since
                ? click.PressGap < ReadingTime && _priceAt - since < Patience
                : click.PressGap < GUI.DoubleClickTime && _priceAt - _tooSoonAt < ReadingTime);
        if (!isBlind)
            (_elseAt, _tooSoonAt) = (null, isTooSoon ? _priceAt : double.PositiveInfinity);
        return isBlind || isTooSoon;
    }

    /// <summary>
    /// The click on a price has bought nothing, but led to a question, or came too soon for a merchant's new wish. Whoever
    /// still clicks there after the reading time means it.
    /// </summary>
    public static void HasBoughtNothing() => _tooSoonAt = Time.Now;

    /// <summary>
    /// The tap follows right after another one, or has all but touched a bubble. On a thing out of reach, such as a tree
    /// under a cloud, it would lead the player away to whatever is in the way there.
    /// </summary>
    public static bool HasSlipped(PointerEvent tap, Entity thing)
    {
        // A bomb takes its price in crystals with the first tap.
        if (SelectSystem.IsBomb(thing))
            return IsBlind(tap, thing.Match(out ObstacleBubble price) && price.IsTooNew);
        if (!thing.Has<Position>() || Game.FieldView!.IsReachable(thing))
            return false;
        if (tap.PressGap < GUI.DoubleClickTime)
            return true;
        var isRefused = thing != _refused && Array.Exists(_around, way => IsInterface(tap.PressPosition + HairsBreadth * way));
        _refused = isRefused ? thing : default;
        return isRefused;
    }

    static bool IsInterface(Vector2 pixel) => EventSystem.HitAt(pixel) != EventSystem.Rest?.Object;
}
