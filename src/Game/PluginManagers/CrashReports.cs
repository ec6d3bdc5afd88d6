namespace VazuZududuv;

/// <summary>Notes what went wrong for the makers, in a log file of the player's own. Each report carries the user and the keys that were set before.</summary>
public class CrashReports : Behaviour
{
    static readonly Dictionary<string, string> _keys = [];
    static string _userId = "";

    /// <summary>The first scene waits for it, so that a fault while loading is reported, too.</summary>
    public static bool IsInitialized { get; private set; }

    protected override void OnCreated()
    {
        Initialize();
        Object.KeepAcrossScenes = true;
    }

    /// <summary>A file needs no start-up.</summary>
    static void Initialize() => IsInitialized = true;

    public static void LogException(Exception exception)
    {
        Log.Error(exception.Message);
        Record(exception.ToString());
    }

    public static void LogException(string text)
    {
        Log.Error(text);
        Record(text);
    }

    /// <summary>Reports a fault without logging it, for one that stands in the log already.</summary>
    public static void Record(string text) => ServiceLog.Write("crash", "exception", ("text", text), ("user", _userId), ("keys", _keys));

    public static void SetCustomKey(string key, string value) => _keys[key] = value;

    public static void SetUserId(string userId) => _userId = userId;

    public static void Forget()
    {
        (IsInitialized, _userId) = (false, "");
        _keys.Clear();
    }
}
