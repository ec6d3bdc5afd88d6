namespace VazuZududuv;

public sealed partial class Game
{
    static SteadyClock _clock = new();

    // The game's time advances with the server's, and a save remembers how they belonged together.
    static DateTime serverSideTime;
    static DateTime serverSyncTime;

    /// <summary>The two clocks as a save keeps them.</summary>
    public static GameTime GameTime
    {
        get
        {
            var server = GetServerTime();
            var now = ToInGameTime(server);
            return new GameTime(server, now, now, Time.TickCount) { ClockLead = (long)_clock.Lead.TotalMilliseconds };
        }
        set
        {
            if (value.ServerSideTime == DateTime.MinValue)
            {
                (serverSideTime, serverSyncTime) = (GetServerTime(), value.CurrentTime);
                return;
            }
            _clock.Resume(value.ServerSideTime, TimeSpan.FromMilliseconds(value.ClockLead), value.CurrentTicks);
            (serverSideTime, serverSyncTime) = (value.ServerSideTime, value.ServerSyncTime);
        }
    }

    /// <summary>The time that timers run on. It goes on while the game is closed.</summary>
    public static DateTime GetInGameTime() => ToInGameTime(GetServerTime());

    /// <summary>Without a word from the server, the device's clock stands in for it.</summary>
    public static DateTime GetServerTime() => _clock.Now;

    /// <summary>Whole seconds since 1970.</summary>
    public static long GetServerTimeStamp() => TimeUtils.ConvertToTimestamp(GetServerTime());

    /// <summary>The game's time gains exactly what the server's has gained since the two were last compared.</summary>
    public static void OnServerTimeUpdated()
    {
        _lastActiveTime = GetServerTimeStamp();
        if (!_isInitialized || !Server.TryGetTime(out var time))
            return;

        // A save that was written under a wrong clock lies in the server's future. Its timers must not wait for that day. And
        // since they keep what they have gained, a server whose time jumps to and fro could drive them on without end.
        var isLikely = time >= serverSideTime && ToInGameTime(time) <= Time.UtcNow.AddSeconds(Valdrix.ServerBase.LargestDifference);
        serverSyncTime = isLikely ? ToInGameTime(time) : GetInGameTime();
        serverSideTime = time;
        _clock.Set(time);
    }

    static DateTime ToInGameTime(DateTime serverTime) => serverSyncTime + (serverTime - serverSideTime);

    static void StartClocks()
    {
        _clock = new SteadyClock();
        Now = serverSideTime = serverSyncTime = GetServerTime();
    }
}
