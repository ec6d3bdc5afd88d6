/*
 * Checks how TimeUtils writes seconds as text and converts between dates and Unix time stamps.
 */
namespace Tests;

public sealed class TimeUtilsTests
{
    [Theory]
    [InlineData(90061, "1d 1h 1m 1s", "25:01:01")]
    [InlineData(3605, "1h 5s", "1:0:05")]
    [InlineData(65, "1m 5s", "01:05")]
    [InlineData(5, "5s", "0:05")]
    [InlineData(0, "", "0:00")]
    public void Seconds_as_a_short_text(long seconds, string letters, string digits)
    {
        // Letters leave out units of zero, so 3605 is "1h 5s" and 0 is empty. Digits have no days:
        // 90061 seconds start with 25 hours.
        Assert.Equal(letters, TimeUtils.SecondsToTimeString(seconds, useLetters: true));
        Assert.Equal(digits, TimeUtils.SecondsToTimeString(seconds, useLetters: false));
    }

    [Fact]
    public void Time_stamps_count_from_1970()
    {
        Assert.Equal(new DateTime(1970, 1, 2, 0, 0, 0, DateTimeKind.Utc), TimeUtils.UnixTimeStampToDateTime(86400));
        // Fractions are cut towards zero, so -1.5 gives -1.
        Assert.Equal(-1, TimeUtils.ConvertToTimestamp(TimeUtils.Epoch.AddSeconds(-1.5)));
    }
}
