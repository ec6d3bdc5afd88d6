/*
 * Checks views, which are components made for and removed from whole groups, and listeners that
 * are called on component events. ShowSigns and HideSigns keep the list shown in step with the
 * signs in the world, so a test can compare shown with what ought to be visible. Listeners run in
 * World.Update, once the events have been raised.
 */
namespace Tests;

using World = Flow.World;

public class ViewTests : FlowTest
{
    readonly World world;
    readonly List<string> shown = [];

    public ViewTests() => world = new World();

    /// <summary>
    /// Entities that already have a Sign are left alone, so calling this twice shows each name
    /// once.
    /// </summary>
    void ShowSigns() => world.Group<Name>().AddView<Name, Sign>((_, name) =>
    {
        shown.Add(name.Text);
        return new Sign(name.Text);
    });

    void HideSigns() => world.Group<InStorage>().RemoveView<Sign>((entity, sign) =>
    {
        // The action runs before the sign is gone, so it can still read the entity as it was.
        Assert.True(entity.Has<Sign>());
        shown.Remove(sign.Text);
    });

    Entity Create(string name)
    {
        var entity = world.CreateEntity();
        entity.Add(new Name(name));
        return entity;
    }

    [Fact]
    public void ViewsFollowTheState()
    {
        var (bakery, mill, port) = (Create("bakery"), Create("mill"), Create("port"));
        // Keeps port out of all views, though it has a name.
        port.Add(new DisableView());
        ShowSigns();
        ShowSigns();
        Assert.Equal(["bakery", "mill"], shown);

        bakery.Add(new InStorage());
        mill.Destroy();
        // Takes down bakery for being in storage, and mill because it is marked for destruction,
        // even before an update.
        HideSigns();
        Assert.Empty(shown);
        Assert.False(world.Group<Sign>().HasEntities());
        ShowSigns();
        Assert.Equal(["bakery"], shown);
        bakery.Add(new DisableView());
        // Without an action the sign is still removed.
        world.Group<InStorage>().RemoveView((Action<Sign>?)null);
        Assert.False(bakery.Has<Sign>());
    }

    [Fact]
    public void AViewMadeWithinAnotherGetsItsOwnMaker()
    {
        var (bakery, mill, box) = (Create("bakery"), Create("mill"), world.CreateEntity());
        box.Add(new InStorage());
        world.Group<Name>().AddView(entity =>
        {
            // Runs first for bakery and gives box its inner sign; by the time mill comes, box has
            // one. The inner call must not replace the outer maker halfway through.
            if (!box.Has<Sign>())
                world.Group<InStorage>().AddView(_ => new Sign("inner"));
            return new Sign("outer");
        });
        Assert.Equal(["outer", "outer", "inner"], new[] { bakery, mill, box }.Select(entity => entity.Match(out Sign sign) ? sign.Text : ""));
    }

    /// <summary>However an entity goes, its picture must not stay on the screen.</summary>
    [Fact]
    public void ViewsAreTakenDownWithTheirEntity()
    {
        var (bakery, mill, port) = (Create("bakery"), Create("mill"), Create("port"));
        // Nothing is shown yet, so this takes nothing down, but its action is remembered and runs
        // when the entities go later.
        HideSigns();
        ShowSigns();
        bakery.Destroy(imidiatly: true);
        Assert.Equal(["mill", "port"], shown);
        mill.Destroy();
        world.Update();
        Assert.Equal(["port"], shown);
        world.Clear();
        Assert.Empty(shown);

        var last = Create("last");
        ShowSigns();
        world.Group<Sign>().RemoveView<Sign>((entity, _) =>
        {
            shown.Clear();
            // The action destroys the very entity whose view is being removed, and the removal
            // must cope.
            entity.Destroy(imidiatly: true);
        });
        Assert.False(last.Exists() || port.Exists());
        Assert.Empty(shown);
    }

    [Fact]
    public void ListenersHearOfEventsUntilTheyAreGone()
    {
        var (entity, other) = (Create("bakery"), Create("mill"));
        var (component, changed) = (ComponentType.Get<Position>(), ComponentType.Get<Position.Changed>());
        var heard = new List<string>();
        Action<Entity> second = e => heard.Add("second");
        // Throws on purpose: the listener after it must still be called, and each failure ends up
        // in the error log.
        EntityListener.Register(entity, component, changed, e => throw new InvalidOperationException());
        EntityListener.Register(entity, component, changed, e =>
        {
            Assert.Equal(entity, e);
            heard.Add("first");
            e.Remove<Name>();
            // Takes back a listener in the middle of the same event, so second is never heard.
            EntityListener.UnRegister(e, component, changed, second);
        });
        EntityListener.Register(entity, component, changed, second);
        EntityListener.Register(entity, component, default, second);

        // The first Set adds the component and doesn't change it, so no Changed event is raised;
        // only the Set to (2, 2) does that.
        other.Set(new Position(1, 1));
        entity.Set(new Position(1, 1));
        world.Update();
        world.PostUpdate();
        Assert.Empty(heard);

        other.Set(new Position(2, 2));
        entity.Set(new Position(2, 2));
        world.Update();
        Assert.Equal(["first"], heard);
        world.PostUpdate();
        world.Update();
        // The next Update calls it again without another Set between, and the throwing listener
        // fails both times, hence two errors.
        Assert.Equal(["first", "first"], heard);
        Assert.Equal(2, TakeErrors().Length);
    }

    [Fact]
    public void AListenerThatAnotherEntitysActionTookBackIsNotCalled()
    {
        var (bakery, mill) = (Create("bakery"), Create("mill"));
        var (component, added) = (ComponentType.Get<Position>(), ComponentType.Get<Position.Added>());
        var heard = new List<Entity>();
        Action<Entity> hear = heard.Add;
        // Both events fall in the same Update, and bakery's action comes first; mill's listener
        // must be looked up again and not called from an older list.
        EntityListener.Register(bakery, component, added, _ => EntityListener.UnRegister(mill, component, added, hear));
        EntityListener.Register(mill, component, added, hear);
        bakery.Set(new Position(1, 1));
        mill.Set(new Position(2, 2));
        world.Update();
        Assert.Empty(heard);
    }
}
