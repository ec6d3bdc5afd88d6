namespace VazuZududuv;

/// <summary>
/// An island as its text file draws it: two signs for each cell, the zone and what lies there. Lines such as
/// "sand = #f6f3ea" give it a look of its own; content/islands/README.md has them all.
/// </summary>
public sealed class IslandMap
{
    readonly string[] _rows;
    readonly Dictionary<string, string> _looks = [];

    public IslandMap(string path)
    {
        var rows = new List<string>();
        foreach (var line in File.ReadLines(path).Where(line => line.Length > 0 && line[0] != '#'))
            if (line.Split(" = ") is [var name, var look])
                _looks[name] = look;
            else
                rows.Insert(0, line);
        _rows = [.. rows];
        HasDrawnTurf = rows.Exists(row => row.Contains('"'));
        Height = _rows.Length;
        Width = _rows.Length == 0 ? 0 : _rows[0].Length / 2;
        for (var y = 0; y < Height; y++)
            if (_rows[y].Length != Width * 2)
                throw new FormatException($"The row y = {y} has {_rows[y].Length} signs, not {Width * 2}.");
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Grass grows only where the map says so, not everywhere behind the beach.</summary>
    public bool HasDrawnTurf { get; }

    /// <summary>What the island has in place of a picture of the ground, or what a letter stands for; null for the usual.</summary>
    public string? Look(string name) => _looks.GetValueOrDefault(name);

    /// <summary>The name under which to ask for a cell's look: "grass 3" where a line says so for that zone, else "grass".</summary>
    public string InZoneOf(int x, int y, string name) => $"{name} {Zone(x, y)}" is var inZone && _looks.ContainsKey(inZone) ? inZone : name;

    /// <summary>The picture of the ground that a letter in a cell stands for.</summary>
    public string PictureOf(char letter) => Look(letter.ToString()) ?? throw new FormatException($"No line says what \"{letter}\" stands for.");

    /// <summary>Nobody passes a hedge, a cliff or what a capital letter stands for.</summary>
    public bool IsPassable(int x, int y) => IsLand(x, y) && Feature(x, y) is not ('#' or '^' or >= 'A' and <= 'Z');

    /// <summary>The zone's number; 0 is the sea.</summary>
    public int Zone(int x, int y) => x < 0 || y < 0 || x >= Width || y >= Height || _rows[y][x * 2] == '.' ? 0 : _rows[y][x * 2] - '0';

    public bool IsLand(int x, int y) => Zone(x, y) > 0;

    /// <summary>"+" path, "#" hedge, "^" cliff, "=" shallows, "~" narrows, a quotation mark turf, a letter, "." nothing.</summary>
    public char Feature(int x, int y) => IsLand(x, y) ? _rows[y][x * 2 + 1] : '.';

    /// <summary>Land that looks it. Shallows only count as land so that a quay can stand in the water.</summary>
    public bool IsDry(int x, int y) => IsLand(x, y) && Feature(x, y) is not ('=' or '~');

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
