/*
 * Reads the items of a loop straight from a chunk's arrays. The enumerator calls Enter for each
 * chunk it comes to, which keeps the arrays, and then the indexer, which puts together what stands
 * at one row. Before the first successful Enter there is nothing to read.
 */
namespace Flow;

/// <summary>What a loop reads of each entity of a chunk.</summary>
public interface IRows<TItem>
{
    /// <summary>
    /// The row counts within the chunk entered last and has to be below its Count, as the arrays
    /// may be longer than that.
    /// </summary>
    TItem this[int row] { get; }

    /// <summary>False when the chunk lacks a component.</summary>
    bool Enter(Chunk chunk);
}

public struct Rows : IRows<Entity>
{
    Entity[] entities;

    public readonly Entity this[int row] => entities[row];

    /// <summary>
    /// True for any chunk, since no component is asked for.
    /// </summary>
    public bool Enter(Chunk chunk)
    {
        entities = chunk.Entities;
        return true;
    }
}

public struct Rows<T1> : IRows<(Entity Entity, T1 Component1)> where T1 : IComponent
{
    Entity[] entities;
    T1[] values1;

    public readonly (Entity Entity, T1 Component1) this[int row] => (entities[row], values1[row]);

    public bool Enter(Chunk chunk)
    {
        entities = chunk.Entities;
        // False happens in a frozen loop, when the entity has moved to a chunk without T1.
        return chunk.TryGetValues(out values1);
    }
}

public struct Rows<T1, T2> : IRows<(Entity Entity, T1 Component1, T2 Component2)> where T1 : IComponent where T2 : IComponent
{
    Entity[] entities;
    T1[] values1;
    T2[] values2;

    public readonly (Entity Entity, T1 Component1, T2 Component2) this[int row] => (entities[row], values1[row], values2[row]);

    public bool Enter(Chunk chunk)
    {
        entities = chunk.Entities;
        // With & rather than && both arrays are set on every call, so none is left over from an
        // earlier chunk.
        return chunk.TryGetValues(out values1) & chunk.TryGetValues(out values2);
    }
}

public struct Rows<T1, T2, T3> : IRows<(Entity Entity, T1 Component1, T2 Component2, T3 Component3)>
    where T1 : IComponent where T2 : IComponent where T3 : IComponent
{
    Entity[] entities;
    T1[] values1;
    T2[] values2;
    T3[] values3;

    public readonly (Entity Entity, T1 Component1, T2 Component2, T3 Component3) this[int row] =>
        (entities[row], values1[row], values2[row], values3[row]);

    public bool Enter(Chunk chunk)
    {
        entities = chunk.Entities;
        return chunk.TryGetValues(out values1) & chunk.TryGetValues(out values2) & chunk.TryGetValues(out values3);
    }
}
