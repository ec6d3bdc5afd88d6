namespace Flow;

/// <summary>
/// One set of types. Every set exists once, whatever the world, so that sets are compared by reference and one leads
/// to the next without a search.
/// </summary>
sealed class Archetype
{
    readonly Family family;
    readonly int[] types;

    /// <summary>By type number, events first: 0 when the set lacks it, -1 for an event, else its column + 1.</summary>
    readonly short[] places;
    readonly Dictionary<int, Archetype> neighbours = [];

    Archetype(Family family, int[] types)
    {
        this.family = family;
        this.types = types;
        Id = family.Sets.Count;
        family.Sets.Add(types, this);
        places = new short[family.Events + family.Components];
        short columns = 0;
        foreach (var type in types)
            places[family.Events + type] = type < 0 ? (short)-1 : ++columns;
        ColumnCount = columns;
    }

    /// <summary>The set from which all others of a table's types are reached.</summary>
    public static Archetype CreateEmpty(ComponentTable table) =>
        new(new Family(table.EventCount, table.Components.Count), []);

    /// <summary>Counts the sets in the order in which they came up.</summary>
    public int Id { get; }

    /// <summary>Ascending, so events come first.</summary>
    public ReadOnlySpan<int> Types => types;
    public int ColumnCount { get; }

    public bool Has(int type) => places[family.Events + type] != 0;

    /// <summary>The component's position among the components of the set; negative for anything else.</summary>
    public int ColumnOf(int type) => places[family.Events + type] - 1;

    public Archetype With(int type) => Has(type) ? this : Toggle(type);
    public Archetype Without(int type) => Has(type) ? Toggle(type) : this;

    Archetype Toggle(int type) => neighbours.TryGetValue(type, out var neighbour) ? neighbour : FindNeighbour(type);

    Archetype FindNeighbour(int type)
    {
        int[] toggled = Has(type) ? [.. types.Where(t => t != type)] : [.. types.Append(type).Order()];
        if (!family.Sets.TryGetValue(toggled, out var neighbour))
            neighbour = new Archetype(family, toggled);
        neighbours.Add(type, neighbour);
        return neighbour;
    }

    sealed class Family(int events, int components)
    {
        public readonly int Events = events;
        public readonly int Components = components;
        public readonly Dictionary<int[], Archetype> Sets = new(new SameTypes());
    }

    sealed class SameTypes : IEqualityComparer<int[]>
    {
        public bool Equals(int[]? a, int[]? b) => a.AsSpan().SequenceEqual(b);

        public int GetHashCode(int[] types)
        {
            var hash = new HashCode();
            foreach (var type in types)
                hash.Add(type);
            return hash.ToHashCode();
        }
    }
}
