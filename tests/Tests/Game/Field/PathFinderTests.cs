/*
 * Pins down the PathFinder: which of several equal ways it takes, what it costs, when it fails and
 * that repeated searches allocate nothing. The tests share one finder and one path list, which
 * starts with a marker cell to show whether a search has written to it.
 */
namespace Tests;

public class PathFinderTests
{
    static readonly CellRect Rect = new(0, 0, 3, 3);

    readonly PathFinder _finder = new();
    readonly List<Cell> _path = [new(9, 9)];

    [Fact]
    public void TakesTheSameWayEveryTime()
    {
        var result = _finder.FindPath(Rect, _ => 1, null, new(0, 0), new(2, 2), _path);
        Assert.Equal(new PathFinder.Result(true, new(0, 0), new(2, 2), 4), result);
        // The path leaves out the start and includes the goal, so its four cells match the cost of
        // 4. From a cell to itself it is empty and costs 0.
        Assert.Equal([new(1, 0), new(1, 1), new(1, 2), new(2, 2)], _path);

        result = _finder.FindPath(Rect, _ => 1, null, new(1, 1), new(1, 1), _path);
        Assert.Equal((true, 0), (result.IsSuccess, result.Cost));
        Assert.Empty(_path);
    }

    [Fact]
    public void LeavesThePathAloneWithoutAWay()
    {
        Cell corner = new(2, 2);
        // Four ways to fail: a wall at (1, 2) and (2, 1) cuts off the corner, the goal is outside,
        // the start is outside, and a limit of 3 is too short for a way of 4. Each gives the
        // default result.
        foreach (var result in new[]
        {
            _finder.FindPath(Rect, cell => cell.X + cell.Y == 3 ? -1 : 1, null, new(0, 0), corner, _path),
            _finder.FindPath(Rect, _ => 1, null, new(0, 0), new(3, 0), _path),
            _finder.FindPath(Rect, _ => 1, null, new(-1, 0), corner, _path),
            _finder.FindPaths(Rect, _ => 1, null, [new(0, 0)], cell => cell == corner, maxLen: 3, _path),
        })
            Assert.Equal(default, result);
        Assert.Equal([new(9, 9)], _path);
    }

    [Fact]
    public void PaysForStepsAndGoesRoundWhatIsDear()
    {
        // The middle column may only be entered from below.
        var result = _finder.FindPath(Rect, null, (from, to) => to.X != 1 || from.X == 1 || to.Y == 0 ? 1 : 50, new(0, 2), new(2, 2), _path);
        Assert.Equal(6, result.Cost);
        Assert.Contains(new(1, 0), _path);
    }

    [Fact]
    public void NamesTheStartThatWasNearest()
    {
        // From 9 the column at 5 is 4 steps away, from -9 it is 14, so the result names the second
        // start.
        var result = _finder.FindPaths(new(-10, -10, 30, 30), _ => 1, null, [new(-9, 0), new(9, 0)], cell => cell.X == 5, long.MaxValue, _path);
        Assert.Equal(new PathFinder.Result(true, new(9, 0), new(5, 0), 4), result);
        Assert.Equal([new(8, 0), new(7, 0), new(6, 0), new(5, 0)], _path);
    }

    [Fact]
    public void GivesEqualsInTheOrderOfTheHeap()
    {
        var queue = new PathFinder.PriorityQueue();
        for (var i = 0; i < 3; i++)
            queue.Enqueue(new(i, 0), 5);
        queue.Enqueue(new(3, 0), 1);
        // Equal priorities don't leave in order of arrival. Cell 3 leads with priority 1, then
        // come 1, 2, 0, as in a binary heap that moves its last entry to the root.
        Assert.Equal([3, 1, 2, 0], Enumerable.Range(0, 4).Select(_ => queue.Dequeue().X));
    }

    [Fact]
    public void AllocatesNothingOnceItIsWarm()
    {
        CellRect field = new(0, 0, 48, 48);
        // Every fourth column is a wall with a gap at rows 5, 17, 29 and 41, which forces a long
        // search.
        Func<Cell, long> cost = cell => cell.X % 4 == 3 && cell.Y % 12 != 5 ? -1 : 1;
        // Lets the finder and the path list grow to their working size before the measuring
        // starts.
        Search();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Search();
        // Whole division forgives a stray allocation of under 100 bytes in total, but not one in
        // each search.
        Assert.Equal(0, (GC.GetAllocatedBytesForCurrentThread() - before) / 100);

        void Search() => Assert.True(_finder.FindPath(field, cost, null, new(0, 0), new(46, 47), _path).IsSuccess);
    }
}
