using System.Numerics;

namespace VazuZududuv;

/// <summary>Tells how long the player has kept his hand still. What he didn't ask for may move the view only then, or his next click would miss.</summary>
public static class PlayerRest
{
    /// <summary>A mouse that merely lies on a desk trembles. A share of the window's height.</summary>
    const float Tremble = 0.01f;

    /// <summary>A hand that moved so many seconds ago may still be on its way. Choosing a thing and then its price takes a person a while.</summary>
    public const float UsualSeconds = 1.5f;

    /// <summary>Between two moves of a busy hand.</summary>
    const float PauseSeconds = 0.4f;

    /// <summary>A hand that hasn't paused for so many seconds isn't waited for.</summary>
    const double LongestBustle = 4;

    /// <summary>So long after his click has closed a window the hand is on its way to nothing yet.</summary>
    const double ClosingSeconds = 1;

    /// <summary>Whoever has just come to an island looks round first, so any place counts as a move.</summary>
    static Vector2 _pointer = new(float.PositiveInfinity);

    /// <summary>In real seconds since the start.</summary>
    static double _pressedAt, _movedAt, _pausedAt, _windowSeenAt;

    public static void Forget() => (_pointer, _pressedAt, _movedAt, _pausedAt, _windowSeenAt) = (new Vector2(float.PositiveInfinity), 0, 0, 0, double.NegativeInfinity);

    /// <summary>For so many seconds he has neither pressed nor turned nor moved anything.</summary>
    public static bool Lasts(float seconds = UsualSeconds) => HasPressedNothingFor(seconds) && Time.SinceStartup - _movedAt >= seconds;

    /// <summary>A hand may tremble all the time, and yet be on its way to nothing.</summary>
    public static bool HasPressedNothingFor(float seconds) => Time.SinceStartup - _pressedAt >= seconds;

    /// <summary>
    /// For what takes the screen and can't wait until he rests, because the story would stand still. What follows on a
    /// dialogue or another window comes at once, or the next impatient click would open something in between.
    /// </summary>
    public static bool HasPause() =>
        !Input.AnyHeld && (Lasts(PauseSeconds) || Time.SinceStartup - _windowSeenAt < ClosingSeconds || Time.SinceStartup - _pausedAt >= LongestBustle);

    public static void Update()
    {
        var now = Time.SinceStartup;
        if (Input.AnyHeld || Input.Wheel != Vector2.Zero || Game.Gui?.LoadingAlpha > 0)
            _pressedAt = now;
        if (Vector2.Distance(Input.MousePosition, _pointer) > Screen.Height * Tremble)
            (_pointer, _movedAt) = (Input.MousePosition, now);
        if (Lasts(PauseSeconds))
            _pausedAt = now;
        if (Game.Gui?.WindowManager.HasAnyWindow() == true)
            _windowSeenAt = now;
    }
}
