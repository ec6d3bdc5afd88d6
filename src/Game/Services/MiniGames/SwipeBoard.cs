namespace VazuZududuv;

/// <summary>The rules of the swipe puzzle: the head slides until the next tile is no floor, and collects every item that it passes.</summary>
public class SwipeBoard
{
    public enum TileKind { Cell, Item, Start, Wall }

    /// <summary>In the order in which the hint tries them.</summary>
    [Lasting] public static readonly Cell[] Directions = [new(0, 1), new(0, -1), new(1, 0), new(-1, 0)];

    readonly Dictionary<Cell, TileKind> _tiles = [];
    readonly HashSet<Cell> _visited = [];
    readonly HashSet<Cell> _items = [];

    /// <param name="rows">Top row first, parted by "/". S is the start, o an item, . floor and # a wall; all else lies outside.</param>
    public SwipeBoard(string rows)
    {
        foreach (var (y, row) in rows.Split('/').AsEnumerable().Reverse().Index())
            foreach (var (x, sign) in row.Index())
                if (KindOf(sign) is { } kind)
                    _tiles[new Cell(x, y)] = kind;
        _items.UnionWith(_tiles.Keys.Where(tile => _tiles[tile] == TileKind.Item));
        Head = Start = _tiles.Keys.Single(tile => _tiles[tile] == TileKind.Start);
        _visited.Add(Start);
    }

    /// <summary>Floor and walls; y grows upwards.</summary>
    public IReadOnlyDictionary<Cell, TileKind> Tiles => _tiles;

    /// <summary>The cells whose items are not collected yet.</summary>
    public IReadOnlySet<Cell> Items => _items;

    public Cell Start { get; }
    public Cell Head { get; private set; }

    /// <summary>Where a first move could lead: a fresh neighbour if there is one. Null when the head is walled in.</summary>
    public Cell? Hint => Directions.Select(way => Next(Head, way)).Where(IsFloor).OrderBy(_visited.Contains).Cast<Cell?>().FirstOrDefault();

    public static Cell Next(Cell tile, Cell direction) => new(tile.X + direction.X, tile.Y + direction.Y);

    public bool IsFloor(Cell tile) => _tiles.TryGetValue(tile, out var kind) && kind != TileKind.Wall;

    /// <summary>Gives the tiles that the head enters, and whether each was fresh. None when it is blocked at once.</summary>
    public List<(Cell Tile, bool IsFresh)> Slide(Cell direction)
    {
        var way = new List<(Cell, bool)>();
        while (IsFloor(Next(Head, direction)))
        {
            Head = Next(Head, direction);
            way.Add((Head, _visited.Add(Head)));
            _items.Remove(Head);
        }
        return way;
    }

    static TileKind? KindOf(char sign) => sign switch { '.' => TileKind.Cell, 'o' => TileKind.Item, 'S' => TileKind.Start, '#' => TileKind.Wall, _ => null };
}
