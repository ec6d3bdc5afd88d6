using System.Numerics;

namespace VazuZududuv;

/// <summary>Tells how long the player has kept his hand still. What he didn't ask for may move the view only then, or his next click would miss.</summary>
public static class PlayerRest
{
    /// <summary>A mouse that merely lies on a desk trembles. A share of the window's height.</summary>
    const float Tremble = 0.01f;

    /// <summary>A hand that moved so many seconds ago may still be on its way. Choosing a thing and then its price takes a person a while.</summary>
    const float UsualSeconds = 1.5f;

    /// <summary>Between two moves of a busy hand.</summary>
    const float PauseSeconds = 0.4f;

    const double LongestWaitForPause = 2;

    /// <summary>So long after his click has closed a window the hand is on its way to nothing yet.</summary>
    const double ClosingSeconds = 1;

    /// <summary>Whoever has just come to the island looks round first, so any place counts as a move.</summary>
    static Vector2 _pointer = new(float.PositiveInfinity);

    static DateTime _movedAt;

    static double _pauseWantedAt, _windowSeenAt;
    static long _pauseWantedFrame;

    public static void Forget() => (_pointer, _movedAt, _pauseWantedAt, _pauseWantedFrame, _windowSeenAt) = (new Vector2(float.PositiveInfinity), default, 0, 0, double.NegativeInfinity);

    /// <summary>For so many seconds he has neither pressed nor turned nor moved anything.</summary>
    public static bool Lasts(float seconds = UsualSeconds) =>
        (Time.LocalNow - Game.LastInputTime).TotalSeconds >= seconds && (Time.LocalNow - _movedAt).TotalSeconds >= seconds;

    /// <summary>
    /// For what takes the screen and can't wait until he rests, because the story would stand still. It asks in every frame
    /// in which it could begin. A hand that never pauses puts it off for a moment only. What follows on a dialogue or another
    /// window comes at once, or the next impatient click would open something in between.
    /// </summary>
    public static bool HasPause()
    {
        if (Engine.Stage.Frame > _pauseWantedFrame + 1)
            _pauseWantedAt = Time.SinceStartup;
        _pauseWantedFrame = Engine.Stage.Frame;
        return !Input.AnyHeld
            && (Lasts(PauseSeconds) || Time.SinceStartup - _windowSeenAt < ClosingSeconds || Time.SinceStartup - _pauseWantedAt >= LongestWaitForPause);
    }

    public static void Update()
    {
        if (Input.Wheel != Vector2.Zero || Vector2.Distance(Input.MousePosition, _pointer) > Screen.Height * Tremble || Time.LocalNow < _movedAt)
            (_pointer, _movedAt) = (Input.MousePosition, Time.LocalNow);
        if (Game.Gui?.WindowManager.HasAnyWindow() == true)
            _windowSeenAt = Time.SinceStartup;
    }
}
