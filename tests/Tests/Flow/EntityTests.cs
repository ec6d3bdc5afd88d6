/*
 * Checks how entity handles behave over the life of their entities and worlds: which place a new
 * entity gets, what a handle still does once its entity is gone, how identities are looked up,
 * what a copy takes over and when a tagged entity disappears. The tests build their own worlds on
 * top of the clean state that FlowTest prepares, and take expected log errors with TakeErrors,
 * since any left over fail the test. World indices are counted anew after DisposeAllWorlds, so the
 * first world of a test is the one found at Managers[0].
 */
namespace Tests;

using World = Flow.World;

public class EntityTests : FlowTest
{
    /// <summary>
    /// Freed places are handed out again last in, first out: 3 and then 5 are destroyed, so the
    /// next entity gets 5 and the one after it 3. A reused place carries a version one higher,
    /// which is what keeps the old handle from matching the new entity.
    /// </summary>
    [Fact]
    public void PlacesAreUsedAgainUnderNewVersions()
    {
        var world = new World();
        Entity[] entities = [.. Enumerable.Range(0, 200).Select(_ => world.CreateEntity())];
        Assert.Equal(Enumerable.Range(0, 200), entities.Select(entity => entity.Index));
        var (third, fifth) = (entities[3], entities[5]);
        world.DestroyEntity(third);
        world.DestroyEntity(fifth);

        var next = world.CreateEntity();
        Assert.Equal((5, fifth.Version + 1), (next.Index, next.Version));
        Assert.Equal(3, world.CreateEntity().Index);
        Assert.False(fifth.Exists() || fifth == next);

        // Clearing starts again at place 0 but keeps counting versions. Entity 0 lived until the
        // clear, so its successor has exactly the next version and none of the 200 old handles
        // comes back to life.
        world.Clear();
        next = world.CreateEntity();
        Assert.Equal((0, entities[0].Version + 1), (next.Index, next.Version));
        Assert.DoesNotContain(entities, entity => entity.Exists());
    }

    /// <summary>
    /// The list is fetched while the entity still lives and the heir is created after its death, so
    /// every later call through the dead handle could hit either a stale list or the entity that
    /// now has the place.
    /// </summary>
    [Fact]
    public void DeadHandlesDoNothing()
    {
        var world = new World();
        var dead = world.CreateEntity();
        dead.Add(new Goal(1));
        dead.Match(out Multi<Goal> goals);
        dead.Destroy(imidiatly: true);
        var heir = world.CreateEntity();

        // Adding, removing, tagging and asking are silent on a handle without an entity: the
        // answers are false or empty, and the log stays clean.
        foreach (var entity in new[] { dead, Entity.Null, new Entity(0, 1, 7), new Entity(-1, 1, -1) })
        {
            entity.Add(new Size(1, 1));
            entity.Remove<Size>();
            entity.Add(new Goal(1));
            entity.Destroy();
            Assert.False(entity.Remove(new Goal(1)) || entity.Has<Created>() || entity.Match<Size, Name>(out _, out _) || entity.IsValid());
            Assert.Empty(entity.Children);
        }
        Assert.Equal((0, -1, false), (goals.Count, goals.IndexOf(new Goal(1)), goals.Remove(new Goal(1))));
        Assert.Empty(goals);
        Assert.Empty(TakeErrors());

        // Set, immediate destruction and GetID do report: one error each makes the three expected.
        // GetID still returns a value instead of throwing.
        dead.Set(new Size(1, 1));
        dead.Destroy(imidiatly: true);
        Assert.Equal(Guid.Empty, dead.GetID());
        Assert.Equal(Enumerable.Repeat("Entity does not exist", 3), TakeErrors());
        // The heir holds nothing but its own Created event, so none of the writes above has
        // reached it through the shared place.
        Assert.Equal([ComponentType.Get<Created>()], World.EntityManager.Managers[0]!.GetComponentTypes(heir, withEvents: true));
    }

    /// <summary>
    /// The new world gets the index of the old one and its entity the same place, so neither number
    /// can tell the two handles apart; the old one must stay dead all the same.
    /// </summary>
    [Fact]
    public void HandlesFromBeforeAReloadStayDead()
    {
        var old = new World().CreateEntity();
        World.DisposeAllWorlds();
        Assert.False(old.Exists() || old.Has<Created>());
        var entity = new World().CreateEntity();
        Assert.Equal((old.Index, old.WorldIndex), (entity.Index, entity.WorldIndex));
        Assert.False(old.Exists());
    }

    /// <summary>
    /// With worlds 0 and 1 made, disposing world 1 does not free its index: the next world gets 2.
    /// A handle into the disposed world simply stops existing, and the other world goes on working.
    /// </summary>
    [Fact]
    public void ALeftWorldIsLetGo()
    {
        var (home, island) = (new World(), new World());
        var entity = island.CreateEntity();
        island.Dispose();
        Assert.False(entity.Exists());
        Assert.Equal(2, new World().Index);
        Assert.True(home.CreateEntity().Exists());
    }

    [Fact]
    public void IdentitiesAreFoundAndNeverShared()
    {
        var world = new World();
        var id = Guid.NewGuid();
        var manager = World.EntityManager.Managers[0]!;
        var entity = manager.CreateEntity(id);
        Assert.True(world.TryGet(id, out var found) && found == entity && entity.GetID() == id);
        Assert.NotEqual(world.CreateEntity().GetID(), world.CreateEntity().GetID());

        // A taken identity yields a null entity and one error, and adds nothing: the count of 3 is
        // the first entity plus the two made for the comparison above. Once the owner is
        // destroyed, its identity can be used again.
        Assert.True(manager.CreateEntity(id).IsNull);
        Assert.Single(TakeErrors());
        Assert.Equal(3, world.Group().GetCount());

        entity.Destroy(imidiatly: true);
        Assert.False(world.TryGet(id, out _));
        Assert.True(manager.CreateEntity(id).Exists());
    }

    [Fact]
    public void ACopyHasTheComponentsButNotTheEvents()
    {
        var (settings, island) = (new World(), new World());
        var sign = new Sign("bakery");
        var source = settings.CreateEntity();
        source.Add(sign);
        source.Add(new Position(1, 2));
        source.Add(new Goal(1));
        source.Add(new Goal(2));
        source.Destroy();
        // The post step takes the source's own Added event away while its Destroy tag stays. An
        // Added on the copy must therefore have been raised by the copying, and a missing Destroy
        // shows that events are not carried over.
        settings.PostUpdate();

        var copy = island.CreateEntity(source);
        Assert.True(copy.Match(out Sign sameSign, out Position position, out Multi<Goal> goals));
        // The Sign is a class, and the copy refers to the same object, not to a second one with
        // equal text.
        Assert.Same(sign, sameSign);
        Assert.Equal(new Position(1, 2), position);
        Assert.Equal(new[] { new Goal(1), new Goal(2) }, goals);
        Assert.True(copy.Has<Created>() && copy.Has<Position.Added>());
        Assert.False(copy.Has<Destroy>() || copy.GetID() == source.GetID());
    }

    /// <summary>A step that comes first, or none at all for a while, does not save an entity from its destruction.</summary>
    [Fact]
    public void ATaggedEntityGoesAtTheEndOfItsWorldsNextStep()
    {
        var world = new World();
        var entity = world.CreateEntity();
        // Without the immediate flag this only puts the Destroy event on the entity, which lives
        // on until Update carries it out.
        entity.Destroy();
        world.IdleUpdate();
        world.PostUpdate();
        Assert.True(entity.Exists() && entity.Has<Destroy>());
        world.Update();
        Assert.False(entity.Exists());
    }

    /// <summary>
    /// The current world takes over the index of the old one, which was already disposed with all
    /// the others. Disposing the old one a second time must not give up the place that now belongs
    /// to its successor.
    /// </summary>
    [Fact]
    public void AWorldGivesUpOnlyItsOwnPlaceAndOnlyWhenCleared()
    {
        World.DisposeAllWorlds();
        var old = new World();
        World.DisposeAllWorlds();
        var current = new World();
        var entity = current.CreateEntity();
        old.Dispose();
        Assert.True(entity.Exists());

        // During a walk over its entities the world cannot be disposed: the attempt leaves one
        // error in the log and the entity alive. The same call after the walk succeeds.
        current.Group().ForeachDeprecated(_ => current.Dispose());
        Assert.Single(TakeErrors());
        Assert.True(entity.Exists());
        current.Dispose();
        Assert.False(entity.Exists());
    }
}
