using Engine;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>Asks for a save in the next frame.</summary>
    public static bool SaveOnNextFrame { get; set; }

    /// <summary>Lets unused assets go at the end of the frame.</summary>
    public static void CollectGarbage() { }

    /// <summary>Runs the action once. A reload drops it.</summary>
    public static void CallAfterSeconds(float seconds, Action? action)
    {
        if (action != null)
            Delay.After(seconds, action);
    }

    public static void CallNextFrame(Action? action) => CallAfterSeconds(0, action);

    /// <summary>Runs the action once unless the subscription ends before. A reload doesn't drop it.</summary>
    public static IDisposable CallAfterSecondsOld(float seconds, Action action) => Delay.After(seconds, action);

    public static IDisposable CallNextFrameOld(Action action) => Delay.NextFrame(action);

    public static DateTime GetInGameTime() => Time.UtcNow;

    public static DateTime GetServerTime() => Time.UtcNow;

    /// <summary>Whole seconds since 1970.</summary>
    public static long GetServerTimeStamp() => Valdrix.ServerBase.DateTimeToLong(GetServerTime());
}
