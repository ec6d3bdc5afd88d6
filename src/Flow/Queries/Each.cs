namespace Flow;

/// <summary>What a walk does with the entities of one chunk.</summary>
interface IEach
{
    /// <param name="chunk">Stays as it is meanwhile.</param>
    /// <param name="row">The entity at hand, should it fail.</param>
    void Over(Chunk chunk, ref int row);
}

readonly struct Each(Action<Entity> action) : IEach
{
    public void Over(Chunk chunk, ref int row)
    {
        var entities = chunk.Entities;
        for (; row < chunk.Count; row++)
            action(entities[row]);
    }
}

/// <summary>One of the two actions is given.</summary>
readonly struct Each<T1>(Action<Entity, T1>? withEntity, Action<T1>? action) : IEach where T1 : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        var (entities, values) = (chunk.Entities, chunk.Values<T1>());
        if (withEntity != null)
            for (; row < chunk.Count; row++)
                withEntity(entities[row], values[row]);
        else
            for (; row < chunk.Count; row++)
                action!(values[row]);
    }
}

readonly struct Each<T1, T2>(Action<Entity, T1, T2>? withEntity, Action<T1, T2>? action) : IEach
    where T1 : IComponent where T2 : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        var (entities, values1, values2) = (chunk.Entities, chunk.Values<T1>(), chunk.Values<T2>());
        if (withEntity != null)
            for (; row < chunk.Count; row++)
                withEntity(entities[row], values1[row], values2[row]);
        else
            for (; row < chunk.Count; row++)
                action!(values1[row], values2[row]);
    }
}

readonly struct Each<T1, T2, T3>(Action<Entity, T1, T2, T3>? withEntity, Action<T1, T2, T3>? action) : IEach
    where T1 : IComponent where T2 : IComponent where T3 : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        var (entities, values1, values2, values3) = (chunk.Entities, chunk.Values<T1>(), chunk.Values<T2>(), chunk.Values<T3>());
        if (withEntity != null)
            for (; row < chunk.Count; row++)
                withEntity(entities[row], values1[row], values2[row], values3[row]);
        else
            for (; row < chunk.Count; row++)
                action!(values1[row], values2[row], values3[row]);
    }
}

readonly struct Each<T1, T2, T3, T4>(Action<Entity, T1, T2, T3, T4> action) : IEach
    where T1 : IComponent where T2 : IComponent where T3 : IComponent where T4 : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        var (values1, values2, values3, values4) = (chunk.Values<T1>(), chunk.Values<T2>(), chunk.Values<T3>(), chunk.Values<T4>());
        for (; row < chunk.Count; row++)
            action(chunk.Entities[row], values1[row], values2[row], values3[row], values4[row]);
    }
}
