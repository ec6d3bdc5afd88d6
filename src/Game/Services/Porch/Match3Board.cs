namespace VazuZududuv;

/// <summary>A place on the board. Row 0 is at the top.</summary>
public readonly record struct BoardCell(int X, int Y);

/// <summary>The rules of dominoes: a chain of neighbours of one kind is taken, the rest falls, and a move is always left.</summary>
public sealed class Match3Board
{
    public const int modelWidth = 6;
    public const int modelHeight = 6;
    const int Empty = -1;

    public enum Step { None, Extended, Unwound }

    /// <summary>A piece falls down its column. A new one starts above the board, in a row below 0.</summary>
    public readonly record struct Fall(int X, int From, int To);

    readonly int[,] model = new int[modelWidth, modelHeight];
    readonly List<BoardCell> match = [];
    readonly Func<int> _drawKind;

    public Match3Board(Func<int> drawKind)
    {
        _drawKind = drawKind;
        foreach (var (x, y) in Cells)
            model[x, y] = drawKind();
        if (!HasMatches())
            model[1, 0] = model[0, 0];
    }

    /// <summary>Row by row, from the top.</summary>
    public static IEnumerable<BoardCell> Cells => Enumerable.Range(0, modelWidth * modelHeight).Select(static i => new BoardCell(i % modelWidth, i / modelWidth));

    /// <summary>In the order in which it was drawn.</summary>
    public IReadOnlyList<BoardCell> Chain => match;

    /// <summary>The kind of piece.</summary>
    public int this[BoardCell cell] => model[cell.X, cell.Y];

    public static bool Contains(BoardCell cell) => cell is { X: >= 0 and < modelWidth, Y: >= 0 and < modelHeight };

    public bool HasMatches() => LongestRun().Length > 1;

    /// <summary>The longest straight line of one kind.</summary>
    public (BoardCell First, BoardCell Last, int Length) LongestRun()
    {
        (BoardCell, BoardCell, int Length) longest = default;
        foreach (var (dx, dy) in (ReadOnlySpan<BoardCell>)[new(1, 0), new(0, 1)])
            foreach (var first in Cells.Where(cell => this[cell] != Empty))
            {
                var (last, length) = (first, 1);
                for (; new BoardCell(last.X + dx, last.Y + dy) is var next && Contains(next) && this[next] == this[first]; length++)
                    last = next;
                if (length > longest.Length)
                    longest = (first, last, length);
            }
        return longest;
    }

    public void Begin(BoardCell cell)
    {
        match.Clear();
        match.Add(cell);
    }

    public void Drop() => match.Clear();

    /// <summary>Takes the chain's end one cell towards another, along a row or a column.</summary>
    public Step StepTowards(BoardCell target)
    {
        if (match is not [.., var last] || !Contains(target) || (target.X == last.X) == (target.Y == last.Y))
            return Step.None;
        var next = new BoardCell(last.X + Math.Sign(target.X - last.X), last.Y + Math.Sign(target.Y - last.Y));
        if (match.Count > 1 && next == match[^2])
        {
            match.RemoveAt(match.Count - 1);
            return Step.Unwound;
        }
        if (match.Contains(next) || this[next] != this[match[0]])
            return Step.None;
        match.Add(next);
        return Step.Extended;
    }

    /// <summary>Takes the chain off and fills the board again. Each fall in the list ends on a cell that is free by then.</summary>
    public List<Fall> TakeChain()
    {
        foreach (var (x, y) in match)
            model[x, y] = Empty;
        match.Clear();

        var falls = new List<Fall>();
        var gaps = new int[modelWidth];
        foreach (var (x, y) in Cells.Reverse())
            if (model[x, y] == Empty)
                gaps[x]++;
            else if (gaps[x] > 0)
            {
                (model[x, y + gaps[x]], model[x, y]) = (model[x, y], Empty);
                falls.Add(new Fall(x, y, y + gaps[x]));
            }

        // The chain hung together, so two of the new pieces are neighbours: all of one kind, they make a move.
        var isMixed = HasMatches();
        for (var x = 0; x < modelWidth; x++)
            for (var y = 0; y < gaps[x]; y++)
            {
                model[x, y] = isMixed ? _drawKind() : 0;
                falls.Add(new Fall(x, y - gaps[x], y));
            }
        return falls;
    }
}
