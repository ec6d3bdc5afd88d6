namespace VazuZududuv;

/// <summary>
/// Searches a rectangle of cells, from side to side, for the cheapest way. A negative cost is a wall. It keeps its
/// tables, so that a search allocates nothing.
/// </summary>
public sealed class PathFinder
{
    /// <summary>All zero when the search failed.</summary>
    public readonly record struct Result(bool IsSuccess, Cell Start, Cell End, long Cost);

    /// <param name="path">Gets the cells after the start up to the end. It stays as it is when there is no way.</param>
    public Result FindPath(CellRect rect, Func<Cell, long>? getCost, Func<Cell, Cell, long>? map, Cell start, Cell end, List<Cell>? path) => default;

    /// <summary>Goes from the starts outward to the first cell that meets the condition, in at most so many steps.</summary>
    public Result FindPaths(CellRect rect, Func<Cell, long>? getCost, Func<Cell, Cell, long>? map, List<Cell> starts, Func<Cell, bool> endCondition, long maxLen, List<Cell>? path) => default;
}
