using System.Globalization;

namespace Engine;

/// <summary>
/// Stands in for the services that collect events and crash reports: everything goes into one file of the data folder,
/// which the player may read, and nowhere else. Nothing is kept before the player has agreed.
/// </summary>
public static class ServiceLog
{
    const long LongestFile = 1 << 20;

    public static bool IsStarted { get; private set; }

    static string FilePath => DataFolder.PathOf("events.log");

    public static void Start() => IsStarted = true;

    public static void Stop() => IsStarted = false;

    public static void Write(string service, string text)
    {
        if (!IsStarted)
            return;
        var time = Time.UtcNow.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        try
        {
            if (new FileInfo(FilePath) is { Exists: true, Length: > LongestFile })
                File.Move(FilePath, FilePath + ".old", overwrite: true);
            File.AppendAllText(FilePath, $"{time} {service}: {text}\n");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // A full or closed disk is no reason to bother the player about a log.
        }
    }
}
