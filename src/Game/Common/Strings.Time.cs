using System.Globalization;

namespace VazuZududuv;

public static partial class Strings
{
    static readonly string[] _units = ["common/timerdays", "common/timerhours", "common/timerminutes", "common/timerseconds"];

    /// <summary>"2d 05h": the largest unit and the one below it.</summary>
    /// <param name="shortMode">Leaves the second one out when it is zero.</param>
    public static string Time(TimeSpan span, bool shortMode)
    {
        span = NotNegative(span);
        ReadOnlySpan<int> values = [span.Days, span.Hours, span.Minutes, span.Seconds];
        var first = 0;
        while (first < values.Length - 1 && values[first] == 0)
            first++;
        var text = Write(values[first], first);
        var second = first + 1;
        return second == values.Length || shortMode && values[second] == 0
            ? text
            : string.Create(CultureInfo.InvariantCulture, $"{text} {values[second]:00}{Get(_units[second])}");
    }

    /// <summary>"26h": one unit, from hours down.</summary>
    public static string VeryShortTime(TimeSpan span)
    {
        span = NotNegative(span);
        return span.TotalHours >= 1 ? Write((int)span.TotalHours, 1)
            : span.TotalMinutes >= 1 ? Write(span.Minutes, 2)
            : Write(span.Seconds, 3);
    }

    /// <summary>A countdown that is over stands at zero until somebody takes it away.</summary>
    static TimeSpan NotNegative(TimeSpan span) => span < TimeSpan.Zero ? TimeSpan.Zero : span;

    static string Write(int value, int unit) => string.Create(CultureInfo.InvariantCulture, $"{value}{Get(_units[unit])}");
}
