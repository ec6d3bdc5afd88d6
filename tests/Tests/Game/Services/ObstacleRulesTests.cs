/*
 * Checks what bombs take, how a removal spreads to linked objects, when removal effects end, what
 * a demolished building refunds and how trails are smoothed. The constructor starts a player at
 * level 4 and empties the island of obstacles. Tests then place their own with Put, relative to
 * the house, and let frames or seconds pass. Because the balance and the world are static game
 * state, tests change prices and links directly in them.
 */
using System.Numerics;

namespace Tests;

/// <summary>Bombs, links between objects and trails, on a home island without its own obstacles.</summary>
public sealed class ObstacleRulesTests : PlayerTest
{
    readonly Cell _middle;

    public ObstacleRulesTests()
    {
        _player.StartIn(States.AtLevel(4));
        GamePlayer.Thing("house").Match(out Position house);
        _middle = house;
        // The group is copied to a list first, because destroying obstacles changes the group
        // being walked through.
        foreach (var obstacle in Game.CurrentWorld.Group<Obstacle>().Enumerate().ToList())
            Game.FieldView!.DestroyEntity(obstacle, immediately: true);
    }

    [Fact]
    public void A_bomb_takes_ring_by_ring_what_the_player_could_clear_for_energy()
    {
        // The order counts, as the lists are compared item by item: the three at distance 1 come
        // before the two at distance 2. What is placed after them must be left out, for example
        // the thistle at distance 3, the ones marked Removing or NotRemove, and the one priced in
        // hard currency.
        Entity[] taken = [Put("thistle", -1, 1), Put("bramble", 1, -1), Put("pebbles", -1, 0), Put("stump", -2, 2), Put("pine", 2, 2)];
        Put("thistle", 3, 0);
        Put("oak", 0, 1);
        Put("jar", 0, -1);
        Put("drop_wood", 1, 0);
        Put("thistle", 2, 0).Add(new Removing());
        Put("thistle", 2, 1).Add(new NotRemove());
        BombBehaviour.SetPrice(Put("thistle", 2, -1), new ResourceMeta(Game.Settings.Resources.Hard, 1));
        var (bomb, other) = (Put("pepper_sack", 0, 0), Put("pepper_sack", -3, -3));
        Game.CurrentWorld.Group<Removing>().ForeachDeprecated(static paid => paid.Add(new WaitForActionFinished()));
        _player.Frame();

        bomb.Match(out BombWithRadius found);
        found.UpdateExplosionArea(bomb, _middle);
        Assert.Equal(taken, found.EntitiesToExplosion);

        // Twelve energy at a quarter of a crystal each.
        Assert.True(bomb.Match(out ObstacleBalance own) & other.Match(out ObstacleBalance others));
        // Twelve energy gives the first bomb a price of 12 / 4 = 3. The second bomb was never
        // updated and its description still says 4, so a computed price must stay with its own
        // entity. The single & above runs both matches, which also leaves both variables assigned.
        Assert.Equal((3, 4), (own.NeedResources!["hard"].Count, others.GetDescription()!.NeedResources["hard"].Count));
    }

    /// <summary>
    /// With costs of 3 and 4, as the variables are named, the first leaves the budget of 5 unspent
    /// and the second takes the sum to 7. The bramble is then too much. A free obstacle in the same
    /// ring is still taken unless isUser is set, but the free one in the next ring is not.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_budget_is_overshot_once_and_ends_with_its_ring(bool isUser)
    {
        var (three, four, _, free) = (Put("stump", -1, 1), Put("palm", -1, -1), Put("bramble", 0, 1), Put("thistle", 1, 0));
        BombBehaviour.SetPrice(free, null);
        BombBehaviour.SetPrice(Put("thistle", 2, 0), null);

        var area = new List<BombBehaviour.BombItem>();
        BombBehaviour.GetObstacles(_middle, 5, BombBehaviour.Unlimited, isUser, area);
        Assert.Equal(isUser ? [three, four] : [three, four, free], area.Select(item => item.Entity));
    }

    /// <summary>
    /// Tags and ids match whatever their case. An empty trigger tag does not match an object whose
    /// tag is empty too, and a link that waits for an upgrade ignores a removal.
    /// </summary>
    [Theory]
    [InlineData("gate", null, ChangingStageSystem.EventType.Remove, "GATE", true)]
    [InlineData(null, "Thistle", ChangingStageSystem.EventType.Remove, "", true)]
    [InlineData("", "oak", ChangingStageSystem.EventType.Remove, "", false)]
    [InlineData("gate", "thistle", ChangingStageSystem.EventType.Upgrade, "gate", false)]
    public void A_removal_takes_the_objects_along_that_are_linked_to_it(string? tag, string? id, ChangingStageSystem.EventType reason, string triggerTag, bool fires)
    {
        Game.BalanceManager.ChangingObjects.Add(
            new ChangingObjectDescription
            {
                Name = "link",
                TriggerTag = tag,
                TriggerId = id,
                TriggerEvent = reason,
                Receiver = [new() { Tag = "wall" }, new() { Tag = "bell", Result = ChangingStageSystem.EventType.Upgrade }],
            },
            null, AbGroupType.A);
        var (trigger, wall, bell) = (Put("thistle", 3, 0), Put("bramble", 4, 0), GamePlayer.Thing("home_bell"));
        trigger.Set(new ObjectTag(triggerTag));
        wall.Set(new ObjectTag("wall"));
        bell.Set(new ObjectTag("bell"));
        // The link and all three tags are in place before this call, so what it sees of the world
        // includes them.
        ChangingStageSystem.OnWorldLoaded();

        trigger.Add(new Removing());
        _player.WaitFor(() => !trigger.Exists());
        Assert.Equal(fires, bell.Has<Upgrading>());
        // The bell is already upgrading when the trigger is gone, but the wall needs a moment more
        // to disappear.
        _player.Wait(0.1);
        Assert.Equal(fires, !wall.Exists());
    }

    [Fact]
    public void An_effect_that_takes_its_time_gives_no_second_reward_and_ends_also_without_a_view()
    {
        var animal = Put("pebbles", 3, 0);
        animal.Add(new RemoveEffect(new StoneAnimalRemoveEffect()));
        _player.Frame();
        animal.Match(out PrefabView view);
        var alive = new SceneObject("alive") { Parent = view.Object, Active = false };
        var stones = Held("stones");

        animal.Add(new Removing());
        _player.Wait(0.5);
        // Halfway through, the effect has switched on the child called "alive" and the entity
        // still exists. It must not count as a target for a bomb meanwhile, or it could be cleared
        // twice.
        Assert.True(alive.Active && animal.Exists());
        Assert.False(BombBehaviour.CanExplosion(animal));
        _player.Wait(0.6);
        Assert.Equal((false, stones + 2), (animal.Exists(), Held("stones")));

        var ended = 0;
        // No frame has run since these two were placed, so no view has been made for them. Both
        // callbacks must therefore come at once, without waiting for an animation.
        new StoneAnimalRemoveEffect().StartEffect(Put("pebbles", 3, 0), () => ended++);
        new BombRemoveEffect().StartEffect(Put("pepper_sack", 0, 0), () => ended++);
        Assert.Equal(2, ended);
    }

    [Fact]
    public void A_beaten_enemy_goes_when_its_effect_is_over_also_without_a_hero()
    {
        Game.FieldView!.HeroesActions.Heroes.ToList().ForEach(Game.FieldView.HeroesActions.UnsubscribeHero);
        Game.HomeWorld.Group<HeroView>().ForeachDeprecated(static hero => hero.SafeDestroy(immediately: false));
        var enemy = Put("pebbles", 3, 0);
        const string template = """<EnemyView><ParticleEffect name="_removeEffect" mode="Finite" lifetimeInSeconds="1"><ParticleSystem /></ParticleEffect></EnemyView>""";
        SceneObject.Copy(TemplateReader.Parse(template, "test")).Get<EnemyView>()!.Initialize(enemy);
        enemy.Add(new RemoveByRoulette());
        enemy.Add(new ToRemove());

        _player.Wait(0.9);
        Assert.True(enemy.Exists());
        // The effect lasts one second, so the enemy is there at 0.9 and gone by 1.2.
        _player.Wait(0.3);
        Assert.False(enemy.Exists());
    }

    [Fact]
    public void Pulling_a_building_down_would_give_a_quarter_of_its_first_level_back_rounded_up()
    {
        var house = GamePlayer.Thing("house");
        house.Match(out BuildingBalance building);
        var (price, wood, stones) = (building.Levels[0].NeedResources, States.GuidOf("wood"), States.GuidOf("stones"));
        price.Clear();
        (price["wood"], price["stones"]) = (new ResourceMeta(wood, 10), new ResourceMeta(stones, 1));
        var refund = new Dictionary<Guid, int>();

        Game.FieldView!.GetDestroyResources(house, refund);
        // A quarter of 10 is 2.5 and becomes 3, and a quarter of 1 becomes 1. Prices are keyed by
        // name, the refund by resource id.
        Assert.Equal(new Dictionary<Guid, int> { [wood] = 3, [stones] = 1 }, refund);
        // A thistle is no building. The same dictionary is passed again, which shows that old
        // entries are cleared even when nothing is refunded.
        Game.FieldView.GetDestroyResources(Put("thistle", 3, 0), refund);
        Assert.Empty(refund);
    }

    [Fact]
    public void A_trail_cuts_its_corners_and_keeps_its_ends()
    {
        Assert.Equal([new(0, 0), new(1, 1), new(2, 2)], WaypointSystem.RemoveCorners([new(0, 0), new(1, 0), new(1, 1), new(2, 1), new(2, 2)]));
        // A straight line has no corner to cut, so its middle point stays.
        Assert.Equal(3, WaypointSystem.RemoveCorners([new(-1, 0), new(0, 0), new(1, 0)]).Count);

        var points = WaypointSystem.GetSmoothPath([new(0, 0), new(1, 0), new(1, 1)]).Select(Game.FieldView!.WorldToField);
        // The corner is replaced by a quarter of each end plus half of the corner itself: x is 0.5
        // + 0.25 = 0.75 and y is 0.25. The path comes in world coordinates and is turned back into
        // field ones, hence the tolerance.
        Assert.Equal([new(0, 0), new(0.75f, 0.25f), new Vector2(1, 1)], points, (a, b) => Vector2.Distance(a, b) < 0.001f);
    }

    Entity Put(string id, int x, int y) => States.PutObstacle(id, new Cell(_middle.X + x, _middle.Y + y));
}
