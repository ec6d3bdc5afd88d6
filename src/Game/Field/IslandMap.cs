namespace VazuZududuv;

/// <summary>An island as its text file draws it: two signs for each cell, the zone and what lies there.</summary>
public sealed class IslandMap
{
    readonly string[] _rows;

    public IslandMap(string path)
    {
        _rows = [.. File.ReadLines(path).Where(line => line.Length > 0 && line[0] != '#').Reverse()];
        Height = _rows.Length;
        Width = _rows.Length == 0 ? 0 : _rows[0].Length / 2;
        for (var y = 0; y < Height; y++)
            if (_rows[y].Length != Width * 2)
                throw new FormatException($"The row y = {y} has {_rows[y].Length} signs, not {Width * 2}.");
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The zone's number; 0 is the sea.</summary>
    public int Zone(int x, int y) => x < 0 || y < 0 || x >= Width || y >= Height || _rows[y][x * 2] == '.' ? 0 : _rows[y][x * 2] - '0';

    public bool IsLand(int x, int y) => Zone(x, y) > 0;

    /// <summary>"+" path, "#" hedge, "^" cliff, "=" shallows, "." nothing.</summary>
    public char Feature(int x, int y) => IsLand(x, y) ? _rows[y][x * 2 + 1] : '.';

    /// <summary>Land that looks it. Shallows only count as land so that a quay can stand in the water.</summary>
    public bool IsDry(int x, int y) => IsLand(x, y) && Feature(x, y) != '=';

    /// <summary>How many cells it is to the sea, at most <paramref name="most"/>.</summary>
    public float DistanceToSea(int x, int y, int most)
    {
        var best = (float)most;
        for (var dx = -most; dx <= most; dx++)
            for (var dy = -most; dy <= most; dy++)
                if (!IsDry(x + dx, y + dy))
                    best = Math.Min(best, MathF.Sqrt(dx * dx + dy * dy));
        return best;
    }

    public IEnumerable<(int X, int Y)> LandFromBack()
    {
        for (var depth = Width + Height - 2; depth >= 0; depth--)
            for (var x = Math.Max(depth - Height + 1, 0); x < Width && x <= depth; x++)
                if (IsDry(x, depth - x))
                    yield return (x, depth - x);
    }
}
