/*
 * Measures the entity world at three kinds of work: walking over many entities, asking for
 * entities that do not exist, and creating and destroying them. The base class sets up a fresh
 * world and calls Fill, in which each derived class prepares its own data. Each derived class has
 * one baseline made of plain arrays or a list, and limits in floors are multiples of its median.
 */
using BenchmarkDotNet.Attributes;
using Flow;
using VazuZududuv;
using World = Flow.World;

namespace Bench;

/// <summary>
/// A derived class must have exactly one baseline, because Benchmarks.Judge fetches it with Single
/// and throws otherwise.
/// </summary>
[MemoryDiagnoser]
public abstract class FlowBench
{
    protected World World { get; private set; } = null!;

    [GlobalSetup]
    public void Setup()
    {
        // Worlds are held statically and all benchmarks run in one process, so those of the class
        // before have to go first.
        World.DisposeAllWorlds();
        World.Register(ComponentRegistry.Table);
        World = new World();
        Fill();
    }

    /// <summary>
    /// Called once, outside the measured time, when World is already new and the component types
    /// are registered.
    /// </summary>
    protected abstract void Fill();
}

/// <summary>A walk over 100,000 entities with two components, beside a loop over two arrays.</summary>
public class FlowWalking : FlowBench
{
    const int Count = 100_000;
    readonly Position[] _positions = new Position[Count];
    readonly Size[] _sizes = new Size[Count];
    /// <summary>
    /// Made once and kept, because a lambda that captures this would be allocated anew at each call
    /// of Callback.
    /// </summary>
    readonly Action<Entity, Position, Size> _action;
    long _sum;

    public FlowWalking() => _action = (_, position, size) => _sum += position.x * size.x + position.y;

    protected override void Fill()
    {
        for (var i = 0; i < Count; i++)
        {
            // Lays the entities out in rows of 48: i = 100 stands at (4, 2). The arrays get the
            // same values, so both sides add up the same sum.
            _positions[i] = new Position(i % 48, i / 48);
            _sizes[i] = new Size(2, 2);
            var entity = World.CreateEntity();
            entity.Add(_positions[i]);
            entity.Add(_sizes[i]);
        }
        // Closes the step in which the entities were made, so that its work does not fall into the
        // first measurement.
        World.Update();
        World.PostUpdate();
    }

    [Benchmark(Baseline = true, OperationsPerInvoke = Count)]
    public long Arrays()
    {
        // Locals let the loop run over arrays that cannot change under it, and its condition on
        // Length lets the runtime drop bounds checks for positions.
        var (positions, sizes) = (_positions, _sizes);
        var sum = 0L;
        for (var i = 0; i < positions.Length; i++)
            sum += positions[i].x * sizes[i].x + positions[i].y;
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count), AtMost(3, "floors")]
    public long Enumerate()
    {
        var sum = 0L;
        foreach (var (_, position, size) in World.Group<Position>().Enumerate<Position, Size>())
            sum += position.x * size.x + position.y;
        return sum;
    }

    [Benchmark(OperationsPerInvoke = Count), AtMost(3, "floors")]
    public void Callback() => World.Group<Position>().ForeachDeprecated(_action);
}

/// <summary>What a system pays that finds nothing to do, beside a look at an empty list.</summary>
public class FlowAsking : FlowBench
{
    readonly List<int> _list = [];
    /// <summary>
    /// Throws if it is ever called, so a benchmark that finds an entity fails instead of reporting
    /// a wrong time.
    /// </summary>
    readonly Action<Entity, Position, Size> _action = (_, _, _) => throw new InvalidOperationException();

    protected override void Fill()
    {
        // Sets of types that were in use and are empty now, as after some time in the game.
        var entity = World.CreateEntity();
        // Takes a stretch of 100 registered types and uses the single value types among them, for
        // which Activator can make a default value without a constructor.
        foreach (var type in ComponentRegistry.Table.Components.Skip(40).Take(100))
            if (type is { IsMulti: false, Type.IsValueType: true })
                World.EntityManager.Managers[World.Index]!
                    .AddComponent(entity, new ComponentType(type.Index), (IComponent?)Activator.CreateInstance(type.Type));
        entity.Destroy(imidiatly: true);
        World.PostUpdate();
    }

    [Benchmark(Baseline = true)]
    public int List()
    {
        // The sum is returned so that the loop has a result and cannot be optimized away.
        var found = 0;
        foreach (var item in _list)
            found += item;
        return found;
    }

    [Benchmark, AtMost(20, "ns")]
    public bool HasEntities() => World.Group<Select, Without<Move>>().HasEntities();

    [Benchmark, AtMost(20, "ns")]
    public void EmptyCallback() => World.Group<Select>().ForeachDeprecated(_action);

    [Benchmark, AtMost(20, "ns")]
    public int EmptyLoop()
    {
        var found = 0;
        foreach (var (entity, _) in World.Group<Select>().Enumerate<Position>())
            found += entity.Index;
        return found;
    }

    [Benchmark, AtMost(20, "ns")]
    public bool UnmatchedHasEntities() => World.Group<TerritoryView>().HasEntities();
}

/// <summary>The short life of an entity: created, three components with their events, destroyed. Beside it the bare
/// minimum, a place in each of four arrays.</summary>
public class FlowChanging : FlowBench
{
    const int Count = 1000;
    readonly Entity[] _entities = new Entity[Count];
    readonly Position[] _positions = new Position[Count];
    readonly Move[] _moves = new Move[Count];
    readonly Upgrading[] _upgradings = new Upgrading[Count];
    /// <summary>
    /// Filled with 0 to 999, so 999 is on top. Arrays pops it and pushes it back each time, and
    /// thus keeps using that one place.
    /// </summary>
    readonly Stack<int> _free = new(Enumerable.Range(0, Count));

    /// <summary>
    /// Nothing to prepare, since the benchmarks create their entities themselves.
    /// </summary>
    protected override void Fill()
    {
    }

    [Benchmark(Baseline = true, OperationsPerInvoke = Count)]
    public void Arrays()
    {
        for (var i = 0; i < Count; i++)
        {
            var place = _free.Pop();
            _entities[place] = new Entity(place, 1, 0);
            _positions[place] = new Position(i, i);
            _moves[place] = default;
            _upgradings[place] = default;
            _free.Push(place);
        }
    }

    [Benchmark(OperationsPerInvoke = Count), AtMost(400, "ns")]
    public void CreateAddThreeDestroy()
    {
        for (var i = 0; i < Count; i++)
        {
            var entity = World.CreateEntity();
            entity.Add(new Position(i, i));
            entity.Add(new Move());
            entity.Add(new Upgrading());
            entity.Destroy(imidiatly: true);
        }
        // Ends the step once for 1,000 entities, within the measured time, so its cost is spread
        // over all of them.
        World.PostUpdate();
    }

    /// <summary>All of them live at once, and lose their events at the end of the step.</summary>
    [Benchmark(OperationsPerInvoke = Count), AtMost(400, "ns")]
    public void AThousandAtOnce()
    {
        for (var i = 0; i < Count; i++)
        {
            var entity = World.CreateEntity();
            entity.Add(new Position(i, i));
            entity.Add(new Move());
            entity.Add(new Upgrading());
            // Kept so that the entities can be destroyed after the step has ended, while the
            // benchmark above destroys each before the next is made.
            _entities[i] = entity;
        }
        World.PostUpdate();
        foreach (var entity in _entities)
            entity.Destroy(imidiatly: true);
    }
}
