namespace VazuZududuv;

public static class TimeUtils
{
    public static readonly DateTime Epoch = DateTime.UnixEpoch;

    public static DateTime UnixTimeStampToDateTime(long unixTimeStamp) => Epoch.AddSeconds(unixTimeStamp);

    /// <summary>Whole seconds since 1970. The time counts as UTC, whatever it says about itself.</summary>
    public static long ConvertToTimestamp(DateTime value) => (value - Epoch).Ticks / TimeSpan.TicksPerSecond;

    /// <summary>"1d 2h 3m 4s" with letters, "26:03:04" without.</summary>
    public static string SecondsToTimeString(long seconds, bool useLetters)
    {
        var span = TimeSpan.FromSeconds(seconds);
        if (useLetters)
            return Part(span.Days, "d ") + Part(span.Hours, "h ") + Part(span.Minutes, "m ") + Part(span.Seconds, "s");
        var hours = (int)span.TotalHours;
        return Part(hours, ":") + (span.Minutes >= 1 ? $"{span.Minutes:00}:" : "0:") + $"{span.Seconds:00}";

        static string Part(int value, string unit) => value >= 1 ? value + unit : "";
    }

    /// <summary>The moment was noted under a clock that was badly wrong. Whatever waited for it to pass would be stuck.</summary>
    public static bool IsFarAhead(DateTime noted, DateTime now) => noted - now > TimeSpan.FromDays(2);
}
