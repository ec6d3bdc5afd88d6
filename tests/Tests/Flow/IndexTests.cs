/*
 * Tests the containers that index entities by a component's value and stay up to date as
 * components change. Three containers watch the same world with different filters and different
 * ways to choose among entities with an equal key, and each test changes entities and then asks
 * the containers. Changes made inside a walk reach them partly at once and partly when the walk
 * ends. The children of an entity are tested here too, as they are found by the parent's identity.
 */
namespace Tests;

using World = Flow.World;

public class IndexTests : FlowTest
{
    readonly World world;
    /// <summary>
    /// Answers with the entity that took the key last, the next two with all of them in order and
    /// with the first that has a Size.
    /// </summary>
    readonly DictionaryContainer<Name> latest = new();
    readonly MultiDictionaryContainer<Name> outside = new(Filter.Create<Without<InStorage>>());
    readonly SingletonContainer<Name> first = new(Filter.Create<Size>());

    /// <summary>
    /// The containers are added while the world is empty, so they learn of entities only through
    /// later changes.
    /// </summary>
    public IndexTests()
    {
        world = new World();
        world.AddContainer(latest);
        world.AddContainer(outside);
        world.AddContainer(first);
    }

    Entity Create(string name)
    {
        var entity = world.CreateEntity();
        entity.Add(new Size(1, 1));
        entity.Add(new Name(name));
        return entity;
    }

    [Fact]
    public void EachKindChoosesItsEntityAndFallsBackToTheNext()
    {
        var (a, b, c) = (Create("oak"), Create("oak"), Create("oak"));
        Assert.Equal([a, b, c], outside[new Name("oak")]);
        Assert.True(latest.TryGet(new Name("oak"), out Entity entity) && entity == c && first.Entity == a);

        // Setting the same key again moves an entity to the end of its list, so a b c becomes b c
        // a. With a destroyed, the dictionary falls back to c and the singleton to b.
        a.Set(new Name("oak"));
        Assert.Equal([b, c, a], outside[new Name("oak")]);
        a.Destroy(imidiatly: true);
        Assert.True(latest.TryGet(new Name("oak"), out entity) && entity == c && first.Entity == b);
        b.Remove<Size>();
        Assert.Equal(c, first.Entity);
        // When c leaves for "elm", b is the last one left under "oak".
        c.Set(new Name("elm"));
        Assert.True(latest.TryGet(new Name("oak"), out entity, out Name _) && entity == b);
        // The lookup fails because c has no Position, but the entity found under the key is handed
        // out even so.
        Assert.False(latest.TryGet(new Name("elm"), out entity, out Position _));
        Assert.Equal(c, entity);

        world.Clear();
        Assert.True(first.Entity.IsNull && !latest.ContainsKey(new Name("oak")) && latest.Count() + outside.Count() == 0);
    }

    /// <summary>
    /// Joining or leaving through the filter waits for the end of the walk, while a new key counts
    /// at once. So the entity is still listed inside the walk after InStorage was added, and is
    /// found under "elm" right after the Set; only afterwards is the container empty.
    /// </summary>
    [Fact]
    public void EntitiesComeAndGoWithTheFilterAndWaitForTheWalk()
    {
        var entity = Create("oak");
        entity.Add(new InStorage());
        Assert.Empty(outside);
        entity.Remove<InStorage>();
        Assert.Equal([entity], outside[new Name("oak")]);

        world.Group().ForeachDeprecated(e =>
        {
            e.Add(new InStorage());
            Assert.Single(outside[new Name("oak")]);
            e.Set(new Name("elm"));
            Assert.Single(outside[new Name("elm")]);
        });
        Assert.Empty(outside);
    }

    /// <summary>The old key must not linger, whatever happened to the component in between.</summary>
    [Fact]
    public void AKeyTakenAndGivenBackInAWalkCountsOnce()
    {
        var entity = Create("oak");
        world.Group().ForeachDeprecated(e =>
        {
            e.Remove<Name>();
            e.Add(new Name("elm"));
            e.Remove<Name>();
            e.Add(new Name("ash"));
        });
        // Both expectations are complete lists, so a leftover "oak" or "elm", or "ash" counted
        // twice, would fail here.
        Assert.Equal([new Name("ash")], outside.Select(pair => pair.Key));
        Assert.Equal([(new Name("ash"), entity)], latest);
    }

    /// <summary>
    /// A container added to a world with entities takes them in at once, without waiting for a
    /// change.
    /// </summary>
    [Fact]
    public void ALateIndexKnowsWhoIsThere()
    {
        var entity = Create("oak");
        var late = new MultiDictionaryContainer<Name>();
        world.AddContainer(late);
        Assert.Equal([entity], late[new Name("oak")]);
    }

    [Fact]
    public void ChildrenCanGoWhileTheyAreWalked()
    {
        var (parent, stranger) = (world.CreateEntity(), world.CreateEntity());
        Assert.Empty(parent.Children);
        stranger.Add(new Parent(Guid.Empty));
        Entity[] children = [.. Enumerable.Range(0, 5).Select(_ => world.CreateEntity())];
        foreach (var child in children)
            child.Add(new Parent(parent.GetID()));

        Assert.Equal(children, parent.Children);
        // Each destruction shrinks the collection that is being walked, and still all five
        // children must be reached; the empty check after the loop proves it.
        foreach (var child in parent.Children)
            child.Destroy(imidiatly: true);
        Assert.Empty(parent.Children);
        parent.Destroy(imidiatly: true);
        Assert.Empty(parent.Children);
        // The stranger has a Parent that is not this one, so it must outlive the destruction.
        Assert.True(stranger.Exists());
    }

    [Fact]
    public void SettingAKeyAllocatesNothing()
    {
        var keyed = new World();
        keyed.AddContainer(new DictionaryContainer<Size>());
        var entity = keyed.CreateEntity();
        // Warms up first: the first Set adds the component and the others change it, so one-time
        // allocations on both ways are done before measuring. The counter covers only the current
        // thread, so work elsewhere does not disturb it.
        for (var i = 0; i < 3; i++)
            entity.Set(new Size(i, i));
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            entity.Set(new Size(i, i));
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
