using Newtonsoft.Json.Linq;

namespace Valdrix;

// Not built yet.
/// <summary>
/// The client of a game server. No server is set, so the device counts as offline towards it: requests fail, nothing is
/// synced, and its time is unknown.
/// </summary>
public partial class ServerBase
{
    static readonly DateTime UnixEpoch = DateTime.UnixEpoch;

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

    /// <summary>False until the server has told its time.</summary>
    public virtual bool TryGetTime(out DateTime time)
    {
        time = DateTime.MinValue;
        return false;
    }

    public bool TryGetTimeStamp(out long seconds)
    {
        var known = TryGetTime(out var time);
        seconds = known ? DateTimeToLong(time) : 0;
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

    // ---- what the game is told

    protected virtual void OnAuthChanged(string serverId, string serverToken, string supportId, long userId) { }

    /// <summary>The server doesn't accept the stored account.</summary>
    protected virtual void OnAuthCorrupted() { }

    /// <summary>A stored package can't be read.</summary>
    protected virtual void OnFilesCorrupted() { }

    protected virtual void OnTimeUpdated() { }

    protected virtual void OnSaveSynced(string buildVersion, string? saveHash, JToken? save, string packageName) { }

    protected virtual void OnSynced() { }

    /// <summary>A newer client is required.</summary>
    protected virtual void OnNeedUpdate() { }

    protected virtual void OnNeedMaintenance() { }

    /// <summary>Another device has taken over the player's account.</summary>
    protected virtual void OnNeedSync() { }

    /// <summary>A failure as the server names it, by number and text.</summary>
    public readonly record struct Error(long Code, string Message)
    {
        public static readonly Error None = new(0, "");
        public static readonly Error Unknown = new(-1, "Unknown");
        public static readonly Error NoInternet = new(-2, "NoInternet");
    }
}
