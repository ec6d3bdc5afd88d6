/*
 * Checks the edges of Grid and BitGrid: reads outside give the default and writes there are
 * dropped.
 */
namespace Tests;

public class GridTests
{
    [Fact]
    public void ReadsDefaultsAndIgnoresWritesOutside()
    {
        // The upper bounds are exclusive: -30 to 29 makes 59 columns, 28 is the last, and 29 and
        // -31 fall outside.
        var grid = new Grid<int>(-30, -30, 29, 29, 7) { [28, 28] = 1, [29, 0] = 2, [0, -31] = 3 };
        Assert.Equal((59, 59), (grid.Width, grid.Height));
        Assert.Equal((1, 7, 7, 7), (grid[28, 28], grid[29, 0], grid[0, -31], grid[-30, -30]));
        Assert.False(grid.TryGetValue(29, 0, out var outside));
        Assert.Equal(7, outside);

        // A copy shares its cells with the first grid.
        var copy = grid;
        grid[0, 0] = 4;
        Assert.Equal(4, copy[0, 0]);

        Grid<int> never = default;
        never[0, 0] = 1;
        Assert.True(never.IsEmpty);
        Assert.Equal(0, never[0, 0]);
    }

    [Fact]
    public void KeepsBitsApart()
    {
        // Loops one cell past each edge, so a write outside that spilled into a neighbouring bit
        // would show.
        var grid = new BitGrid(-5, -5, 15, 15, defaultValue: false);
        for (var x = -6; x < 16; x++)
            for (var y = -6; y < 16; y++)
                if ((x + y * 3) % 5 == 0)
                    grid[x, y] = true;
        for (var x = -6; x < 16; x++)
            for (var y = -6; y < 16; y++)
                Assert.Equal((x + y * 3) % 5 == 0 && x is >= -5 and < 15 && y is >= -5 and < 15, grid[x, y]);
        Assert.True(new BitGrid(0, 0, 2, 2, defaultValue: true)[9, 9]);
    }
}
