/*
 * Checks a track with steps at 100, 200 and 300: 150 points read 50 of 100, while 350 still read
 * 100 of 100 though the fill grows on.
 */
namespace Tests;

public sealed class PassTrackTests
{
    [Theory]
    [InlineData(0, 0, 100, 0)]
    [InlineData(99, 99, 100, 0)]
    [InlineData(150, 50, 100, 355.5f)]
    [InlineData(300, 100, 100, 768)]
    [InlineData(350, 100, 100, 908)]
    public void Bar_and_fill_follow_the_points_from_none_to_beyond_the_last_step(int points, int value, int span, float fill) =>
        Assert.Equal(((value, span), fill), (PassTrack.GetSpan([100, 200, 300], points), new PassTrack().GetFillWidth([100, 200, 300], points)));
}
