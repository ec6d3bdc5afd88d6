/*
 * Pins down which events a change raises and how long they can be seen. Components from FlowTest
 * declare their events as nested types, and the tests ask for them with Has or a group filter
 * between calls of Update and PostUpdate. Events of a change stay through an Update and are
 * cleared by PostUpdate, so the order of these calls decides what each check finds.
 */
namespace Tests;

using World = Flow.World;

public class EventTests : FlowTest
{
    [Fact]
    public void EachChangeRaisesItsEventUntilThePostStep()
    {
        var world = new World();
        var entity = world.CreateEntity();
        // Joins the names of the events present right now, in the fixed order added, changed,
        // removed, so one comparison also proves that the others are absent.
        string Events() => string.Join(' ',
            new[] { entity.Has<Position.Added>() ? "added" : "", entity.Has<Position.Changed>() ? "changed" : "", entity.Has<Position.Removed>() ? "removed" : "" }
                .Where(name => name != ""));

        // Removing a component that is not there raises nothing. The Set after it finds no
        // component either, and so counts as added, not as changed.
        entity.Remove<Position>();
        Assert.Equal("", Events());
        entity.Set(new Position(1, 1));
        Assert.Equal("added", Events());
        world.Update();
        Assert.Equal("added", Events());
        world.PostUpdate();
        Assert.Equal("", Events());
        // Setting an equal value still raises Changed, as values are not compared, and a second
        // Set in the same step is no error. The removal then joins the earlier event instead of
        // replacing it.
        entity.Set(new Position(1, 1));
        entity.Set(new Position(1, 1));
        Assert.Equal("changed", Events());
        entity.Remove<Position>();
        Assert.Equal("changed removed", Events());
        world.PostUpdate();
        Assert.Equal("", Events());

        // IsOpen has one event type for both coming and going and none for a new value, so setting
        // it while it is present raises nothing.
        entity.Add(new IsOpen());
        Assert.True(entity.Has<IsOpen.Changed>());
        world.PostUpdate();
        entity.Set(new IsOpen());
        Assert.False(entity.Has<IsOpen.Changed>());
        entity.Remove<IsOpen>();
        Assert.True(entity.Has<IsOpen.Changed>());
    }

    /// <summary>
    /// Add on a present component logs an error, yet the new value is stored: the size ends as 2 by
    /// 2.
    /// </summary>
    [Fact]
    public void ASecondAddIsReportedAndReplacesTheValue()
    {
        var entity = new World().CreateEntity();
        entity.Add(new Size(1, 1));
        entity.Add(new Size(2, 2));
        Assert.Equal(["Component Size already exist"], TakeErrors());
        Assert.True(entity.Match(out Size size) && size == new Size(2, 2));
    }

    /// <summary>
    /// A world that notes whoever carries Created at the start of its update, then creates one more
    /// entity, and sets a Position on all of them in its post step.
    /// </summary>
    sealed class Nursery : World
    {
        public readonly List<Entity> Born = [];

        protected override void OnUpdate()
        {
            Group<Created>().Foreach(Born.Add);
            CreateEntity();
        }

        protected override void OnPostUpdate() => Group().ForeachDeprecated(entity => entity.Set(new Position(1, 1)));
    }

    /// <summary>What is born in a step or raised after it is gone before any system of the next one looks.</summary>
    [Fact]
    public void EventsOfTheLastMomentAreSeenByNobody()
    {
        var world = new Nursery();
        var before = world.CreateEntity();
        for (var frame = 0; frame < 2; frame++)
        {
            world.Update();
            // In the second round this looks for what the first round's post step raised. Born
            // entities have lost Created here as well, which is why Born holds only the entity
            // made before the first update, while three entities have a Position: that one and one
            // from each round.
            Assert.False(world.Group<WithAny<Created, Position.Added, Position.Changed>>().HasEntities());
            world.PostUpdate();
        }
        Assert.Equal([before], world.Born);
        Assert.Equal(3, world.Group<Position>().GetCount());
    }
}
