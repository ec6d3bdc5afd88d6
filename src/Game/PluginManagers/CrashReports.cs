namespace VazuZududuv;

// Not built yet.
/// <summary>Notes what went wrong for the makers, in a log file of the player's own.</summary>
public static class CrashReports
{
    public static bool IsInitialized => true;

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
    public static void Record(string text) => ServiceLog.Write("crash", text);

    public static void SetCustomKey(string key, string value) => ServiceLog.Write("crash", $"{key} = {value}");

    public static void SetUserId(string userId) => ServiceLog.Write("crash", $"user {userId}");
}
