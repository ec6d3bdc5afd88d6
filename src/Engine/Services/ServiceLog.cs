using System.Globalization;
using System.Text;
using Newtonsoft.Json;

namespace Engine;

/// <summary>
/// Where the stand-ins for analytics, attribution and crash reports write: lines of JSON in one file of the data folder,
/// which the player may read, and nowhere else. Nothing is kept before the player has agreed, and no frame waits for the disk.
/// </summary>
public static class ServiceLog
{
    public const string FileName = "events.log";

    const long LongestFile = 1 << 20;

    static readonly TimeSpan FlushDelay = TimeSpan.FromSeconds(1);
    static readonly Timer _flusher = new(static _ => Flush());
    static readonly Lock _collecting = new(), _writing = new();
    static readonly StringBuilder _waiting = new();
    static string _path = "";

    /// <summary>Hears each line as it is noted.</summary>
    public static event Action<string>? Noted;

    public static bool IsStarted { get; private set; }

    public static void Start() => (_path, IsStarted) = (DataFolder.PathOf(FileName), true);

    public static void Stop()
    {
        IsStarted = false;
        Flush();
    }

    /// <param name="values">Texts, numbers, flags and maps of them, in the order in which they are to stand.</param>
    public static void Write(string service, string name, params IEnumerable<(string Key, object? Value)> values)
    {
        if (!IsStarted)
            return;
        var members = values.Select(value => $"{JsonConvert.ToString(value.Key)}:{(value.Value is null or IConvertible ? JsonConvert.ToString(value.Value) : JsonConvert.SerializeObject(value.Value))}");
        var time = Time.UtcNow.ToString("s", CultureInfo.InvariantCulture);
        var line = $"{{\"time\":\"{time}Z\",\"service\":\"{service}\",\"name\":{JsonConvert.ToString(name)},\"values\":{{{string.Join(',', members)}}}}}";
        lock (_collecting)
        {
            if (_waiting.Length == 0)
                _flusher.Change(FlushDelay, Timeout.InfiniteTimeSpan);
            _waiting.Append(line).Append('\n');
        }
        Noted?.Invoke(line);
    }

    /// <summary>Writes what waits. A file that has grown too long takes the place of the one before it.</summary>
    public static void Flush()
    {
        lock (_writing)
        {
            string text;
            lock (_collecting)
            {
                text = _waiting.ToString();
                _waiting.Clear();
            }
            if (text.Length == 0)
                return;
            try
            {
                if (new FileInfo(_path) is { Exists: true, Length: > LongestFile })
                    File.Move(_path, _path + ".old", overwrite: true);
                File.AppendAllText(_path, text);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // A full or closed disk is no reason to bother the player about a log.
            }
        }
    }
}
