using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Flow;

/// <summary>
/// What a walk does with the entities of one chunk. The implementations name the filter, too: so each system has a loop
/// of its own, into which the runtime can take its action.
/// </summary>
interface IEach
{
    /// <param name="chunk">Stays as it is meanwhile.</param>
    /// <param name="row">The entity at hand, should it fail.</param>
    void Over(Chunk chunk, ref int row);
}

/// <summary>An array of a chunk, read without a look at its length for each row.</summary>
readonly ref struct Unchecked<T>(T[] values)
{
    readonly ref T first = ref MemoryMarshal.GetArrayDataReference(values);

    public T this[int row] => Unsafe.Add(ref first, row);
}

readonly struct Each<TFilter>(Action<Entity> action) : IEach
{
    public void Over(Chunk chunk, ref int row)
    {
        var count = chunk.Count;
        var entities = new Unchecked<Entity>(chunk.Entities);
        for (var i = 0; i < count; i++)
            action(entities[row = i]);
    }
}

/// <summary>One of the two actions is given.</summary>
readonly struct Each<TFilter, T1>(Action<Entity, T1>? withEntity, Action<T1>? action) : IEach where T1 : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        var count = chunk.Count;
        var entities = new Unchecked<Entity>(chunk.Entities);
        var values1 = new Unchecked<T1>(chunk.Values<T1>());
        if (withEntity is { } call)
            for (var i = 0; i < count; i++)
                call(entities[row = i], values1[i]);
        else
            for (var i = 0; i < count; i++)
                action!(values1[row = i]);
    }
}

/// <summary>One of the two actions is given.</summary>
readonly struct Each<TFilter, T1, T2>(Action<Entity, T1, T2>? withEntity, Action<T1, T2>? action) : IEach
    where T1 : IComponent where T2 : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        var count = chunk.Count;
        var entities = new Unchecked<Entity>(chunk.Entities);
        var values1 = new Unchecked<T1>(chunk.Values<T1>());
        var values2 = new Unchecked<T2>(chunk.Values<T2>());
        if (withEntity is { } call)
            for (var i = 0; i < count; i++)
                call(entities[row = i], values1[i], values2[i]);
        else
            for (var i = 0; i < count; i++)
                action!(values1[row = i], values2[i]);
    }
}

/// <summary>One of the two actions is given.</summary>
readonly struct Each<TFilter, T1, T2, T3>(Action<Entity, T1, T2, T3>? withEntity, Action<T1, T2, T3>? action) : IEach
    where T1 : IComponent where T2 : IComponent where T3 : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        var count = chunk.Count;
        var entities = new Unchecked<Entity>(chunk.Entities);
        var values1 = new Unchecked<T1>(chunk.Values<T1>());
        var values2 = new Unchecked<T2>(chunk.Values<T2>());
        var values3 = new Unchecked<T3>(chunk.Values<T3>());
        if (withEntity is { } call)
            for (var i = 0; i < count; i++)
                call(entities[row = i], values1[i], values2[i], values3[i]);
        else
            for (var i = 0; i < count; i++)
                action!(values1[row = i], values2[i], values3[i]);
    }
}

readonly struct Each<TFilter, T1, T2, T3, T4>(Action<Entity, T1, T2, T3, T4> action) : IEach
    where T1 : IComponent where T2 : IComponent where T3 : IComponent where T4 : IComponent
{
    public void Over(Chunk chunk, ref int row)
    {
        var count = chunk.Count;
        var entities = new Unchecked<Entity>(chunk.Entities);
        var values1 = new Unchecked<T1>(chunk.Values<T1>());
        var values2 = new Unchecked<T2>(chunk.Values<T2>());
        var values3 = new Unchecked<T3>(chunk.Values<T3>());
        var values4 = new Unchecked<T4>(chunk.Values<T4>());
        for (var i = 0; i < count; i++)
            action(entities[row = i], values1[i], values2[i], values3[i], values4[i]);
    }
}
