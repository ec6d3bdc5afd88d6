/*
 * Logs a client in on a server whose clock or replies are off, and measures by Lead how far the
 * client's idea of the time stands from the test's clock.
 */
using Valdrix;

namespace Tests;

/// <summary>Which replies set the client's clock, and to what.</summary>
public sealed class ServerTimeTests : ClientTest
{
    /// <summary>
    /// In seconds. Without a known time it is NaN, which lies in no range, so the range checks
    /// fail.
    /// </summary>
    double Lead => _ada.TryGetTime(out var time) ? (time - _now).TotalSeconds : double.NaN;

    /// <summary>
    /// An hour ahead is believed after 0.25 but not after 40. A time a hundred years off is refused
    /// even when quick, and the lead stays at 0.
    /// </summary>
    [Theory]
    [InlineData(3600, 0.25, 3600)]
    [InlineData(-3600, 0.25, -3600)]
    [InlineData(3600, 40, 0)]
    [InlineData(0, 40, 0)]
    [InlineData(100 * 365 * 86400L, 0.25, 0)]
    [InlineData(-50 * 365 * 86400L, 0.25, 0)]
    [InlineData(-1_900_000_000, 0.25, 0)]
    [InlineData(long.MaxValue - 1_900_000_000, 0.25, 0)]
    public void Only_a_quick_reply_with_a_likely_time_sets_the_clock(long ahead, double taken, double lead)
    {
        _ada.LogIn();
        _line.Spoil("ping", BadLine.Saying($$"""{"code":200,"time":{{ServerBase.DateTimeToLong(_now) + ahead}}}"""));
        _ada.PingServer();
        _server.WaitForTransfers();
        Pass(taken);
        Frame();
        Assert.True(_ada.IsIdle);
        Assert.InRange(Lead, lead - 1, lead + 1);
    }

    [Fact]
    public void A_device_whose_clock_is_off_learns_the_time_and_keeps_it_whatever_its_clock_does()
    {
        Assert.False(_ada.TryGetTimeStamp(out _));
        _server.Clock = () => _now.AddDays(3);
        _ada.LogIn();
        Assert.Equal(2, _line.Count("sign-up"));
        Assert.InRange(Lead - 3 * 86400, -1, 1);

        // Replies tell whole seconds, which must not make it jump to and fro.
        var lead = Lead;
        for (var i = 0; i < 30; i++)
        {
            _ada.Ask("tally", "read");
            Assert.InRange(Lead, lead - 0.001, 3 * 86400 + 1);
            lead = Lead;
        }
        _ada.TryGetTime(out var before);
        // Setting the device back nine days must not show: the told time moves by exactly the 10
        // that pass.
        _now = _now.AddDays(-9);
        Pass(10);
        Assert.Equal((true, before.AddSeconds(10)), (_ada.TryGetTime(out var after), after));
    }
}
