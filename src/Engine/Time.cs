namespace Engine;

/// <summary>The stage's clock. It moves only between frames, and a test may move it as it likes.</summary>
public static class Time
{
    /// <summary>Seconds since the last frame, scaled: 0 while the game is frozen.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds since the last frame on the real clock.</summary>
    public static float UnscaledDelta { get; private set; }

    /// <summary>Scaled seconds since the start, the same throughout a frame.</summary>
    public static float Now { get; private set; }

    /// <summary>
    /// Up to when, by <see cref="Now"/>, the player can have seen what happened before he clicked. While a picture stands
    /// still he sees nothing new, however long it stands.
    /// </summary>
    public static float Seen { get; private set; }

    /// <summary>Real seconds since the start.</summary>
    public static double SinceStartup { get; private set; }

    public static float Scale { get; set; } = 1;

    /// <summary>The longest step that one frame may take: after a stall the game goes on, it doesn't leap.</summary>
    public const double LongestStep = 1 / 3.0;

    /// <summary>Seconds for which each picture may stand on a slow computer, whose player is used to it.</summary>
    const float UsualStand = 0.17f;

    /// <summary>Milliseconds since the machine started, sleep included, untouched by changes of the clock.</summary>
    public static long TickCount => (_tickCount?.Invoke() ?? Uptime.Milliseconds) - (long)_earlier.TotalMilliseconds;

    public static DateTime UtcNow => (_utcNow?.Invoke() ?? DateTime.UtcNow) - _earlier;

    public static DateTime LocalNow => UtcNow.ToLocalTime();

    static Func<long>? _tickCount;
    static Func<DateTime>? _utcNow;
    static TimeSpan _earlier;
    static double _now;

    /// <summary>Puts calendar and tick counter into the hands of a test.</summary>
    public static void UseClock(Func<DateTime> utcNow, Func<long> tickCount)
    {
        _utcNow = utcNow;
        _tickCount = tickCount;
    }

    /// <summary>Runs something with calendar and tick counter set back.</summary>
    internal static void RunEarlier(TimeSpan by, Action action)
    {
        _earlier = by;
        try
        {
            action();
        }
        finally
        {
            _earlier = default;
        }
    }

    internal static void Advance(double seconds)
    {
        var last = Now;
        SinceStartup += seconds;
        UnscaledDelta = (float)Math.Min(seconds, LongestStep);
        Delta = UnscaledDelta * Scale;
        _now += Delta;
        Now = (float)_now;

        // Frames that only bring more input are not shown.
        if (seconds > Window.InputFrameTime)
            Seen = Math.Min(Now, last + UsualStand);
    }

    internal static void Reset()
    {
        (Delta, UnscaledDelta, Now, Seen, SinceStartup, _now, Scale) = (0, 0, 0, 0, 0, 0, 1);
        _utcNow = null;
        _tickCount = null;
    }
}
