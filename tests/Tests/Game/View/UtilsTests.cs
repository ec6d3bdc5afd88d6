/*
 * Checks the small helpers of Utils, and with them FloatValue and TimerHelper. Most cases are
 * plain inputs and results; the easing value depends on the time that Frames lets pass between the
 * steps.
 */
using System.Numerics;

namespace Tests;

public class UtilsTests : StageTest
{
    /// <summary>
    /// Case and leading zeros don't count, so "a01" equals "A1". The last pair is too large for 64
    /// bits, so digits can't simply be parsed into a long.
    /// </summary>
    [Theory]
    [InlineData("item2", "item10", -1)]
    [InlineData("a10", "a9", 1)]
    [InlineData("a01", "A1", 0)]
    [InlineData("ab", "abc", -1)]
    [InlineData("a1b", "a1a", 1)]
    [InlineData("99999999999999999998", "99999999999999999999", -1)]
    public void Numbers_in_names_count_by_their_value(string x, string y, int order)
    {
        Assert.Equal(order, Math.Sign(Utils.CompareWithNumbers(x, y)));
        Assert.Equal(-order, Math.Sign(Utils.CompareWithNumbers(y, x)));
    }

    /// <summary>
    /// Pairs that are absent become ff, as "00ff" gives 00, ff, ff, ff; a pair that can't be read
    /// becomes 00.
    /// </summary>
    [Theory]
    [InlineData("FF0000", "#ff0000ff")]
    [InlineData("d6180499", "#d6180499")]
    [InlineData("00ff", "#00ffffff")]
    [InlineData("f", "#ffffffff")]
    [InlineData("zz0000", "#000000ff")]
    public void Colours_are_read_as_far_as_they_go(string text, string color) => Assert.Equal(color, Utils.ParseColor(text).ToString());

    [Fact]
    public void Lines_cross_where_they_meet()
    {
        Assert.Equal(new Utils.CrossInfo(true, new Vector2(1, 0), 0.5f, 0.5f), Utils.Cross(new(0, 0), new(2, 0), new(1, -1), new(1, 1), 1e-6));
        Assert.False(Utils.Cross(new(0, 0), new(2, 0), new(0, 1), new(2, 1), 1e-6).IsCrossed);
    }

    [Fact]
    public void Weights_decide_what_is_drawn()
    {
        Assert.Equal(-1, Utils.GetRandomWeightedIndex([]));
        // An index of weight 0 isn't drawn beside a positive one, but when all weights are 0 each
        // index can come.
        Assert.Equal([1], Enumerable.Range(0, 100).Select(_ => Utils.GetRandomWeightedIndex([0, 5, 0])).Distinct());
        Assert.Equal([0, 1], Enumerable.Range(0, 100).Select(_ => Utils.GetRandomWeightedIndex([0, 0])).Distinct().Order());
    }

    [Fact]
    public void A_value_eases_on_from_where_it_stands()
    {
        var value = new FloatValue(0, 0.5f, static p => p);
        value.EndValue = 10;
        Assert.Equal(0, value.Value);
        Frames(1, 0.25);
        Assert.Equal(5, value.Value);
        // The new target starts a fresh half second from the 5 reached so far, so two steps of
        // 0.25 s arrive at 20.
        value.EndValue = 20;
        Assert.Equal(5, value.Value);
        Frames(2, 0.25);
        Assert.Equal(20, value.Value);
        value.BeginValue = 3;
        Assert.Equal(3, value.Value);
        // With a duration of zero the end value holds at once.
        Assert.Equal(7, new FloatValue(0, 0) { EndValue = 7 }.Value);
    }

    [Fact]
    public void A_countdown_is_written_once_a_second()
    {
        var label = new SceneObject("label").Add<Label>();
        var timer = new TimerHelper(label);
        // Update returns true when the whole second changes: 59.9 writes 59, 59.1 is still 59, and
        // 58.9 writes 58.
        Assert.Equal([true, false, true], new[] { 59.9, 59.1, 58.9 }.Select(seconds => timer.Update(TimeSpan.FromSeconds(seconds))));
        Assert.Equal(Strings.Time(TimeSpan.FromSeconds(58), shortMode: false), label.Text);
    }
}
