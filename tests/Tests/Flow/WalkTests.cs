/*
 * Puts a world's two ways of visiting entities under stress: walks through ForeachDeprecated,
 * whose changes of types reach the groups when the walk is over, and loops through Foreach and
 * Enumerate. The tests fill the world through Create, change it while it is being visited, and
 * then compare counts, order and logged errors. xUnit builds a new instance for each test, so none
 * sees the entities of another.
 */
namespace Tests;

using World = Flow.World;

/// <summary>What happens to walks and loops when something goes wrong or changes under them. The plain cases are left to
/// <see cref="RandomWalkTests"/>.</summary>
public class WalkTests : FlowTest
{
    readonly World world;

    public WalkTests() => world = new World();

    Entity[] Create(int count, Action<Entity>? prepare = null)
    {
        // The spread runs the query once, here; a query kept lazy would create new entities at
        // each pass over it.
        Entity[] entities = [.. Enumerable.Range(0, count).Select(_ => world.CreateEntity())];
        foreach (var entity in entities)
        {
            entity.Add(new Size(1, 1));
            prepare?.Invoke(entity);
        }
        return entities;
    }

    [Fact]
    public void AFailureEndsTheWalkAndKeepsTheChangesSoFar()
    {
        var entities = Create(5);
        var seen = 0;
        world.Group<Size>().ForeachDeprecated(entity =>
        {
            // Added before the throw, so the third entity has it too when the walk stops there.
            entity.Add(new InStorage());
            if (++seen == 3)
                throw new InvalidOperationException("no room");
        });
        // The exception doesn't leave ForeachDeprecated: it is logged once, with its message and
        // the entity at which it was thrown.
        var error = Assert.Single(TakeErrors());
        Assert.Contains("no room", error);
        Assert.Contains(entities[2].ToString(), error);
        Assert.Equal(3, seen);
        Assert.Equal(entities[..3], world.Group<InStorage>().Enumerate());
    }

    [Fact]
    public void AFailureInALoopReachesTheCaller()
    {
        Create(3);
        Assert.Throws<InvalidOperationException>(() => world.Group().Foreach(_ => throw new InvalidOperationException()));
        // The failed loop must leave the group usable: a new one still meets all three.
        Assert.Equal(3, world.Group().Enumerate().Count());
    }

    [Fact]
    public void OnlyTheWalkedWorldWaits()
    {
        var other = new World();
        var elsewhere = other.CreateEntity();
        Create(1);
        world.Group().ForeachDeprecated(entity =>
        {
            elsewhere.Add(new InStorage());
            entity.Add(new InStorage());
            var born = world.CreateEntity();
            Assert.True(born.Exists() && entity.Has<InStorage>() && world.TryGet(born.GetID(), out _));
            // The other world counts its change at once, as no walk runs in it. The groups of the
            // walked world stay as they were, although Has and Exists already tell of the changes.
            Assert.Equal((1, 0), (other.Group<InStorage>().GetCount(), world.Group<InStorage>().GetCount()));
            Assert.Equal(1, world.Group().GetCount());
        });
        // A second InStorage would mean that the walk had visited the newborn entity as well.
        Assert.Equal((1, 2), (world.Group<InStorage>().GetCount(), world.Group().GetCount()));
    }

    [Fact]
    public void AWorldIsNotClearedUnderItsWalk()
    {
        var entities = Create(3);
        world.Group().ForeachDeprecated(_ => world.Clear());
        // Each of the three calls is refused with an error of its own, and the walk goes on.
        Assert.Equal(3, TakeErrors().Length);
        Assert.All(entities, entity => Assert.True(entity.Exists()));
        foreach (var _ in world.Group().Enumerate())
            world.Clear();
        Assert.Equal(0, world.Group().GetCount());
    }

    /// <summary>A change at the last entity puts it, or another, where the loop would come by again.</summary>
    [Fact]
    public void ALoopEndsWithItsLastEntity()
    {
        Create(1);
        var seen = 0;
        foreach (var (entity, size) in world.Group().Enumerate<Size>())
        {
            entity.Add(new Position(++seen, 0));
            world.CreateEntity().Add(size);
            // Stops a loop that keeps coming by again, which might otherwise never end.
            Assert.True(seen < 3);
        }
        Assert.Equal(1, seen);
    }

    [Fact]
    public void AWalkWithinALoopMayMoveWhatLiesAhead()
    {
        var entities = Create(6);
        var seen = new List<Entity>();
        foreach (var (entity, _) in world.Group<Without<Sign>>().Enumerate<Size>())
        {
            seen.Add(entity);
            // With the loop at its second entity, the walk gives all six another set of types. The
            // loop must neither skip nor repeat one for that.
            if (seen.Count == 2)
                world.Group<Size>().ForeachDeprecated(other => other.Add(new InStorage()));
            if (seen.Count == 3)
                entities[4].Remove<Size>();
        }
        // entities[4] lost its Size while it still lay ahead, so the loop passes from 3 to 5.
        Assert.Equal([.. entities[..4], entities[5]], seen);
    }

    [Fact]
    public void AnEndedLoopIsOverForGood()
    {
        Create(4);
        var first = world.Group().Enumerate().GetEnumerator();
        var copy = first;
        first.Dispose();
        first.Dispose();
        copy.Dispose();
        // Three calls of Dispose on one loop must count as one. The two loops opened next advance
        // side by side, and each has to deliver all four entities, which state shared between them
        // would prevent.
        var (second, third) = (world.Group().Enumerate().GetEnumerator(), world.Group().Enumerate().GetEnumerator());
        Assert.False(first.MoveNext());
        for (var i = 0; i < 4; i++)
            Assert.True(second.MoveNext() && third.MoveNext());
        Assert.False(second.MoveNext() || third.MoveNext() || second.MoveNext());
    }

    /// <summary>A steady frame must not feed the collector.</summary>
    [Fact]
    public void NothingIsAllocatedOnceWarm()
    {
        var names = new MultiDictionaryContainer<Name>();
        world.AddContainer(names);
        var entities = Create(20, entity => entity.Add(new Name("tree")));
        var sum = 0;
        // Made once, outside Frame: a lambda that captures variables costs an allocation whenever
        // it is created.
        Action<Entity, Size> move = (entity, size) =>
        {
            entity.Set(new Position(size.X, ++sum));
            entity.Add(new InStorage());
            entity.Set(new Name("tree"));
            entity.Add(new Goal(sum));
        };
        Action<Entity> unpack = entity => entity.Remove<InStorage>();
        void Frame()
        {
            world.Group<Without<InStorage>>().ForeachDeprecated(move);
            foreach (var (entity, size, position) in world.Group<Position.Changed>().Enumerate<Size, Position>())
                entity.Set(new Size(position.Y, size.Y));
            world.Group<InStorage>().ForeachDeprecated(unpack);
            foreach (var (entity, goals) in world.Group().Enumerate<Multi<Goal>>())
            {
                foreach (var goal in goals)
                    sum += goal.Number;
                // Takes away the goal that move added in this frame, so the lists don't grow from
                // frame to frame.
                goals.RemoveAt(0);
            }
            foreach (var entity in names[new Name("tree")])
                sum += entity.Index;
            for (var i = 0; i < 5; i++)
            {
                var guest = world.CreateEntity();
                guest.Add(new Size(1, 1));
                // Guests 0 to 2 pass false and guests 3 and 4 pass true, so both ways are
                // measured.
                guest.Destroy(imidiatly: i > 2);
            }
            world.Update();
            world.PostUpdate();
        }
        // Lets buffers reach their final size before anything is measured.
        for (var i = 0; i < 100; i++)
            Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.All(entities, entity => Assert.True(entity.Has<Position>() && !entity.Has<Multi<Goal>>()));
    }
}
