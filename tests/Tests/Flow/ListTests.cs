/*
 * Tests lists of several components of one type on an entity. Multi is a light handle on the
 * entity: elements can be changed through it, through the entity itself or through the manager by
 * component type, and all ways work on the same elements. The list exists as a component only
 * while it has elements. Further tests cover wrong positions and changes made while elements or
 * entities are being walked.
 */
namespace Tests;

using World = Flow.World;

public class ListTests : FlowTest
{
    readonly World world;
    readonly Entity entity;

    public ListTests()
    {
        world = new World();
        entity = world.CreateEntity();
    }

    /// <summary>
    /// Reads through a new handle each time it is enumerated, so it shows what the entity holds and
    /// not what an older handle remembers.
    /// </summary>
    IEnumerable<int> Numbers => new Multi<Goal>(entity).Select(goal => goal.Number);

    [Fact]
    public void AListLivesAsLongAsItHasElements()
    {
        // Step by step: 1, then 2 1 after the insert, then 2 1 1 through the entity, then 2 3 1
        // after the replacement.
        var goals = new Multi<Goal>(entity);
        goals.Add(new Goal(1));
        goals.Insert(0, new Goal(2));
        entity.Add(new Goal(1));
        goals[1] = new Goal(3);
        Assert.Equal([2, 3, 1], Numbers);
        Assert.True(entity.Has<Multi<Goal>>() && entity.Has<Goal>() && world.Group<Multi<Goal>>().HasEntities());
        Assert.Equal((1, -1), (goals.IndexOf(new Goal(3)), goals.IndexOf(new Goal(9))));

        Assert.False(entity.Remove(new Goal(9)));
        Assert.True(goals.Remove(new Goal(1)) && entity.Remove(new Goal(2)));
        // Takes the last element, 3, and with it the list component. The same handle can still
        // add, which brings the list back.
        goals.RemoveAt(0);
        Assert.False(entity.Has<Multi<Goal>>());
        goals.Add(new Goal(5));
        goals.Add(new Goal(6));
        goals.Clear();
        Assert.Empty(goals);
        Assert.False(entity.Has<Multi<Goal>>());
    }

    [Fact]
    public void ElementsComeAndGoByTheirTypesNumber()
    {
        var (manager, type) = (World.EntityManager.Managers[0]!, ComponentType.Get(typeof(Goal)));
        manager.AddMultiComponent(entity, type, new Goal(1));
        manager.AddMultiComponent(entity, type, new Goal(2));
        manager.RemoveMultiComponent(entity, type, new Goal(1));
        Assert.Equal([2], Numbers);
    }

    /// <summary>
    /// On an empty list reading position 0 throws, while writing it does not. Insert and RemoveAt
    /// reject a position beyond the end, and the list as a whole cannot be set as if it were a
    /// single component. The last check shows that none of the failed calls left a trace.
    /// </summary>
    [Fact]
    public void AWrongPositionChangesNothing()
    {
        var goals = new Multi<Goal>(entity);
        Assert.Throws<InvalidOperationException>(() => goals[0]);
        goals[0] = new Goal(1);
        goals.RemoveAt(0);
        Assert.Throws<ArgumentOutOfRangeException>(() => goals.Insert(1, new Goal(1)));
        Assert.False(entity.Has<Goal>());

        goals.Add(new Goal(1));
        Assert.Throws<ArgumentOutOfRangeException>(() => goals.Insert(2, new Goal(1)));
        Assert.Throws<ArgumentOutOfRangeException>(() => goals.RemoveAt(1));
        Assert.Throws<ArgumentOutOfRangeException>(() => goals[-1]);
        Assert.Throws<InvalidOperationException>(() => entity.Set(goals));
        Assert.Equal([1], Numbers);
    }

    [Fact]
    public void ElementsCanGoWhileTheyAreWalked()
    {
        for (var i = 0; i < 5; i++)
            entity.Add(new Goal(i));
        var seen = new List<int>();
        // The loop sees the elements as they stood at its start: the ones added as 10 to 14 are
        // not visited, and removing the current element skips none.
        foreach (var goal in new Multi<Goal>(entity))
        {
            seen.Add(goal.Number);
            entity.Remove(goal);
            entity.Add(new Goal(10 + goal.Number));
        }
        Assert.Equal([0, 1, 2, 3, 4], seen);
        Assert.Equal([10, 11, 12, 13, 14], Numbers);
    }

    [Fact]
    public void AListEmptiedAndFilledInAWalkStays()
    {
        entity.Add(new Goal(1));
        // The list runs empty for a moment inside the walk but is filled again before it ends, so
        // it must not be removed afterwards.
        world.Group().ForeachDeprecated(e =>
        {
            e.Remove(new Goal(1));
            e.Add(new Goal(2));
        });
        Assert.Equal([2], Numbers);
        world.Group().ForeachDeprecated(e =>
        {
            // The clearing waits for the end of the walk, so 2 can still be read here. Afterwards
            // it is gone, and only the 3 added later remains.
            new Multi<Goal>(e).Clear();
            Assert.Equal([2], Numbers);
            e.Add(new Goal(3));
        });
        Assert.Equal([3], Numbers);
    }

    [Fact]
    public void AListServesAsAStandardListAndByItsTypesNumber()
    {
        var entity = new World().CreateEntity();
        // The constructor of the class has already made a world, so this entity lives in a second
        // one and its manager must be looked up by its world index.
        var manager = World.EntityManager.Managers[entity.WorldIndex]!;
        var type = ComponentType.Get<Goal>();
        IList<Goal> goals = new Multi<Goal>(entity);
        goals.Add(new Goal(3));
        // The elements arrive as 3, then 1 before it, then 2 between them. Copying into a List
        // goes through the standard collection interface, which is tested along the way.
        manager.InsertMultiComponent(entity, type, 0, new Goal(1));
        goals.Insert(1, new Goal(2));
        Assert.Equal([1, 2, 3], new List<Goal>(goals).Select(goal => goal.Number));
        Assert.Equal(new Goal(2), manager.GetMultiComponent(entity, type, 1));
        Assert.Equal((1, 0), (type.MultiTypeIndex, ComponentType.Get<Position>().MultiTypeIndex));

        // A position outside a SafeList gives the nearest end instead of throwing: -1 reads the
        // first element and 9 the last.
        IList<int> table = new SafeList<int> { 4, 5 };
        Assert.Equal((4, 5), (table[-1], table[9]));
    }
}
