namespace Flow;

/// <summary>The entities of one world that carry the same set of types, a row for each and no gaps.</summary>
public sealed class Chunk
{
    readonly Column[] columns;
    Entity[] entities = [];

    internal Chunk(Archetype archetype, int age, Column[] columns, KeyIndex[] indexes)
    {
        Archetype = archetype;
        Age = age;
        Indexes = indexes;
        this.columns = columns;
    }

    internal Archetype Archetype { get; }

    /// <summary>How many sets came up in the world before this one. Walks go from the oldest to the youngest.</summary>
    internal int Age { get; }

    internal int Count { get; private set; }

    /// <summary>By row. There may be more places than entities.</summary>
    internal Entity[] Entities => entities;

    /// <summary>The components' values, by ascending number.</summary>
    internal ReadOnlySpan<Column> Columns => columns;

    /// <summary>The key indexes that cover the chunk's entities.</summary>
    internal KeyIndex[] Indexes { get; set; }

    internal bool Has(int type) => Archetype.Has(type);

    internal Column this[int type] => columns[Archetype.ColumnOf(type)];

    internal T[] Values<T>() where T : IComponent => ((Column<T>)columns[Archetype.ColumnOf(World.ComponentType<T>.Index)]).Values;

    internal bool TryGetValues<T>(out T[] values) where T : IComponent
    {
        var isThere = Has(World.ComponentType<T>.Index);
        values = isThere ? Values<T>() : [];
        return isThere;
    }

    /// <summary>Takes the entity into a new row, whose values are up to the caller.</summary>
    internal int Append(Entity entity)
    {
        if (Count == entities.Length)
            Grow();
        entities[Count] = entity;
        return Count++;
    }

    /// <summary>Takes a row out, moving what the target also has over there and the last row into the gap.</summary>
    internal void Remove(int row, Chunk? target = null, int targetRow = 0)
    {
        var last = --Count;
        entities[row] = entities[last];
        if (target == null)
        {
            foreach (var column in columns)
                column.Leave(row, last, null, 0);
            return;
        }
        var others = target.Columns;
        var next = 0;
        foreach (var column in columns)
        {
            while (next < others.Length && others[next].Info.Index < column.Info.Index)
                next++;
            var other = next < others.Length && others[next].Info == column.Info ? others[next] : null;
            column.Leave(row, last, other, targetRow);
        }
    }

    internal void Clear()
    {
        while (Count > 0)
            Remove(Count - 1);
    }

    void Grow()
    {
        Array.Resize(ref entities, Math.Max(4, entities.Length * 2));
        foreach (var column in columns)
            column.Resize(entities.Length);
    }
}
