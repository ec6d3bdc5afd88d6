using Engine;

namespace Valdrix;

// The server's time: the last that a reply brought, and what the device's counter has gained since.
public abstract partial class ServerBase
{
    /// <summary>Milliseconds within which a reply has to come to tell the time. A slower one was stamped who knows when.</summary>
    const int QuickReply = 2500;

    /// <summary>
    /// Seconds by which the server's time may differ from the device's. The game's timers keep what they have gained, so a
    /// server must not be able to send them centuries ahead; and a device that far off accepts no certificate.
    /// </summary>
    public const long LargestDifference = 400 * TimeSpan.SecondsPerDay;

    static readonly DateTime UnixEpoch = DateTime.UnixEpoch;

    DateTime serverTime = DateTime.MinValue;
    long serverUpdateTicks;

    public static DateTime LongToDateTime(long seconds) => UnixEpoch.AddSeconds(seconds);

    public static long DateTimeToLong(DateTime time) => (time - UnixEpoch).Ticks / TimeSpan.TicksPerSecond;

    /// <summary>False until the server has told its time.</summary>
    public virtual bool TryGetTime(out DateTime time)
    {
        var known = serverTime != DateTime.MinValue;
        time = known ? serverTime.AddMilliseconds(Time.TickCount - serverUpdateTicks) : DateTime.MinValue;
        return known;
    }

    public bool TryGetTimeStamp(out long seconds)
    {
        var known = TryGetTime(out var time);
        seconds = known ? DateTimeToLong(time) : 0;
        return known;
    }

    /// <summary>Keeps the time fresh when there is nothing else to send.</summary>
    public void PingServer()
    {
        if (_isSynced && !IsNeedSync)
            AddRequest(new ServerRequest(new Action("ping")));
    }

    /// <param name="isNeeded">The time that the client has is known to be wrong.</param>
    void UpdateTime(long startTicks, long time, bool isNeeded = false)
    {
        if (time <= 0 || Math.Abs((double)time - DateTimeToLong(Time.UtcNow)) > LargestDifference)
            return;
        var (now, stamp) = (Time.TickCount, LongToDateTime(time));
        var (taken, isKnown) = (now - startTicks, TryGetTime(out var own));
        if (taken > QuickReply && isKnown && !isNeeded)
            return;

        // Replies tell whole seconds. A clock that agrees with one stays, or it would jump to and fro.
        var agrees = isKnown && !isNeeded && own >= stamp && own <= stamp.AddMilliseconds(1000 + taken);
        (serverTime, serverUpdateTicks) = (agrees ? own : stamp.AddMilliseconds(taken > QuickReply ? 0 : taken), now);
        Guard(OnTimeUpdated);
    }
}
