namespace VazuZududuv;

public sealed partial class Game
{
    // The game's time advances with the server's, and a save remembers how they belonged together.
    static DateTime serverSideTime;
    static DateTime serverSyncTime;

    /// <summary>The two clocks as a save keeps them.</summary>
    public static GameTime GameTime
    {
        get
        {
            var now = GetInGameTime();
            return new GameTime(GetServerTime(), now, now, Time.TickCount);
        }
        set
        {
            serverSyncTime = value.CurrentTime;
            if (value.ServerSideTime == DateTime.MinValue)
            {
                serverSideTime = GetServerTime();
                return;
            }
            Server.KeepTime(value.ServerSideTime);
            serverSideTime = value.ServerSideTime;
            serverSyncTime = value.ServerSyncTime;
        }
    }

    /// <summary>The time that timers run on. It goes on while the game is closed and never runs backwards.</summary>
    public static DateTime GetInGameTime() => serverSyncTime + (GetServerTime() - serverSideTime);

    public static DateTime GetServerTime()
    {
        Server.TryGetTime(out var time);
        return time;
    }

    /// <summary>Whole seconds since 1970.</summary>
    public static long GetServerTimeStamp() => TimeUtils.ConvertToTimestamp(GetServerTime());

    static void StartClocks() => Now = serverSideTime = serverSyncTime = GetServerTime();
}
