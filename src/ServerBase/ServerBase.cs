using Engine;
using Newtonsoft.Json.Linq;

namespace Valdrix;

// Not built yet.
/// <summary>
/// The client of a game server. No server is set, so the device counts as offline towards it: requests fail, nothing is
/// synced, and the time is the device's own.
/// </summary>
public partial class ServerBase
{
    static readonly DateTime UnixEpoch = DateTime.UnixEpoch;

    DateTime _time = Time.UtcNow;
    long _ticks = Time.TickCount;

    /// <summary>Base64 texts of the key and the initialisation vector of everything that is stored enciphered.</summary>
    public static string EncryptKey { get; set; } = "";
    public static string EncryptIv { get; set; } = "";

    /// <summary>The saved player to log in as when the server offers several.</summary>
    public static string? SelectUser { get; set; }

    /// <summary>Opens the window that says there is no connection.</summary>
    public static Action? NoInternet { get; set; }

    public string SupportID { get; private set; } = "";
    public long UserId { get; private set; }
    public bool IsStarted { get; private set; }
    public bool IsNeedSync { get; private set; }
    public bool IsNeedUpdate { get; private set; }
    public int RequiredVersion { get; private set; }

    /// <summary>Seconds between two uploads of the save.</summary>
    public int UploadPeriod { get; private set; } = 30;

    public static bool IsNetworkAvailable() => false;

    public void CheckInternet(Action<bool> callback) => callback(IsNetworkAvailable());

    /// <summary>Tells the player and ends the caller's work.</summary>
    public static void CallNoInternetException()
    {
        NoInternet?.Invoke();
        throw new InvalidOperationException("No Internet");
    }

    /// <summary>Never runs backwards, whatever is done to the device's clock.</summary>
    public bool TryGetTime(out DateTime time)
    {
        var ticks = Time.TickCount;
        _time = _time.AddMilliseconds(Math.Max(ticks - _ticks, 0));
        _ticks = ticks;

        // Some counters stand still while the device sleeps.
        KeepTime(Time.UtcNow);
        time = _time;
        return true;
    }

    /// <summary>It is at least as late as this.</summary>
    public void KeepTime(DateTime time)
    {
        if (time > _time)
            _time = time;
    }

    public bool TryGetTimeStamp(out long seconds)
    {
        var known = TryGetTime(out var time);
        seconds = DateTimeToLong(time);
        return known;
    }

    public static DateTime LongToDateTime(long seconds) => UnixEpoch.AddSeconds(seconds);

    public static long DateTimeToLong(DateTime time) => (time - UnixEpoch).Ticks / TimeSpan.TicksPerSecond;

    public bool TryGetPackage(string name, out JObject? package)
    {
        package = null;
        return false;
    }

    public void SetPackage(string name, JObject package) { }

    public void Request(string collection, string action, Action<JObject>? onSuccess, Action<Error>? onFailed) =>
        onFailed?.Invoke(Error.NoInternet);

    public void ConfirmSupportResource(int id) { }

    public void UpdateUserInfo(string avatarKey, string name) { }

    public void SetNeedUpdate()
    {
        if (IsNeedUpdate)
            return;
        IsNeedUpdate = true;
        OnNeedUpdate();
    }

    public bool GetIsAlive() => false;

    public void PingServer() { }

    public void OnGameReset() { }

    public void Close() { }

    /// <summary>A newer client is required.</summary>
    protected virtual void OnNeedUpdate() { }

    /// <summary>A failure as the server names it, by number and text.</summary>
    public readonly record struct Error(long Code, string Message)
    {
        public static readonly Error None = new(0, "");
        public static readonly Error Unknown = new(-1, "Unknown");
        public static readonly Error NoInternet = new(-2, "NoInternet");
    }
}
