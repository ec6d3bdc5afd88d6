/*
 * Runs the home island's systems against the game's own balance tables and checks construction,
 * upgrades, countdowns, production, crops and energy recovery. The constructor starts a game at a
 * fixed time, and from there time moves only when a test moves it. Most tests set up a building
 * with Build or Order, attach work and a Timer, let Step pass time and run a frame, and then look
 * at which components are left. Game is static and shared, so tests change it in place and Dispose
 * clears the field view.
 */
namespace Tests;

/// <summary>What goes on by itself on the home island and in its buildings, with the game's own tables.</summary>
public class WorldTests : FieldTest
{
    static readonly DateTime Start = new(2026, 5, 1, 8, 0, 0, DateTimeKind.Utc);

    static ResourcesSettings Known => Game.Settings.Resources;

    public WorldTests()
    {
        Assets.Open();
        BeginGame(WorldType.Home, Game.HomeIslandName);
        (Game.Olimp, Game.PuzzleEvent, Game.Sound, Game.Server) = (new Olimp(), new PuzzleEvent(), new Sound(), new Server("test", []));
        Game.Now = Start;
        Open();
        // Sets the starting capacity, which the storage test later compares with.
        StorageSystem.UpdateCapacity();
    }

    public override void Dispose()
    {
        Game.FieldView = null;
        base.Dispose();
    }

    /// <summary>Time passes, and then comes one frame of the world.</summary>
    static void Step(double seconds = 0)
    {
        // The whole span passes in one jump before the frame, so systems have to cope with long
        // gaps as they would after the game was closed.
        Game.Now += TimeSpan.FromSeconds(seconds);
        Game.HomeWorld.IdleUpdate();
        Game.CurrentWorld.Update();
        // Away from home, the home world gets IdleUpdate and PostUpdate but no Update. At home the
        // next line already covers it, and without this condition it would be post-updated twice.
        if (Game.CurrentWorld != Game.HomeWorld)
            Game.HomeWorld.PostUpdate();
        Game.CurrentWorld.PostUpdate();
        Events.Clear();
    }

    /// <summary>A building at its first level, with its picture.</summary>
    static Entity Build(string id)
    {
        // The settings hold one entity per kind, and the new building is created from it.
        // Position, level and the save group are added here, and the step afterwards brings the
        // picture.
        Assert.True(Game.Settings.TryGet(id, out Entity kind));
        var entity = Game.HomeWorld.CreateEntity(kind);
        entity.Add(new Position(12, 16));
        entity.Add(new Level(1));
        entity.Add(new Serializable("Buildings"));
        Step();
        Assert.True(entity.Has<PrefabView>());
        return entity;
    }

    /// <summary>
    /// 0 means that the entity has no Level.
    /// </summary>
    static int LevelOf(Entity entity) => entity.Match(out Level level) ? level : 0;

    // ---- construction and upgrades

    [Fact]
    public void A_house_is_built_stage_by_stage_and_then_grows()
    {
        var house = Build("house");
        house.Match(out BuildingBalance balance);
        // Build returns a finished building, so its goal is swapped for a BuildStage to put it
        // back under construction.
        house.Remove<UpgradeCompletedGoal>();
        house.Add(new BuildStage());
        Step();

        var experience = 0;
        foreach (var stage in balance.BuildLevels!)
        {
            // Each stage begins with a fresh goal that has no completed indexes. The session must
            // last until its final second, and its end pays that stage's experience on top of what
            // came before.
            Assert.True(house.Match(out UpgradeCompletedGoal goal) && goal.Indexes.Count == 0);
            Begin(house, new BuildSession(), stage.ConstructionTimeSec);
            Step(stage.ConstructionTimeSec - 1);
            Assert.True(house.Has<BuildSession>() && house.Has<BuildingDust>());
            Step(1);
            Assert.False(house.Has<BuildSession>());
            experience += stage.RevenueResources["experience"].Count;
            Assert.Equal(experience, Resource.GetValue(Known.Experience));
        }
        Assert.False(house.Has<BuildStage>());
        Assert.Equal(1, LevelOf(house));
        Step();
        Assert.True(house.Has<UpgradeCompletedGoal>());
        Assert.False(house.Has<BuildingDust>());

        // The house had a countdown with 20 of 60 seconds behind it when the upgrade began. It
        // comes back with 40 left, so the 30 seconds of the upgrade don't count towards it.
        Begin(house, new Upgrading(TimeSpan.FromSeconds(20), TimeSpan.FromSeconds(60)), 30);
        Step(30);
        Assert.Equal(2, LevelOf(house));
        // The reward is that of the level being left: going from 1 to 2 pays Levels[0].
        Assert.Equal(experience + balance.Levels[0].RevenueResources["experience"].Count, Resource.GetValue(Known.Experience));
        Assert.True(house.Match(out Timer interrupted));
        Assert.Equal(40, interrupted.Remain.TotalSeconds);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The work ends when the Timer beside it runs out. The goal has to go first, as it belongs to
    /// a building that waits for its next step.
    /// </summary>
    static void Begin<T>(Entity entity, T work, int seconds) where T : IComponent
    {
        entity.Remove<UpgradeCompletedGoal>();
        entity.Add(work);
        entity.Add(new Timer(seconds));
    }

    [Fact]
    public void A_fault_stays_with_its_building_and_is_told_once()
    {
        var broken = Build("kitchen");
        // Three upgrades end in the same frame: one with no revenue table, one with no balance and
        // one in order. The first two log one error each and still lose their Upgrading, otherwise
        // the later steps would report them again.
        broken.Set(new BuildingBalance(new BuildingDescription { Levels = [new() { RevenueResources = null! }, new()] }));
        var unknown = Build("kitchen");
        unknown.Remove<BuildingBalance>();
        var sound = Build("kitchen");
        foreach (var entity in new[] { broken, unknown, sound })
            Begin(entity, new Upgrading(), 5);

        Step(5);
        Step();
        Step();
        Assert.Equal(2, LevelOf(sound));
        Assert.Equal(0, World.Group<Upgrading>().GetCount());
        Assert.Equal(2, Errors.Count);
        Assert.Contains("No balance found", Errors);
    }

    [Fact]
    public void Storages_grow_while_the_player_is_away()
    {
        var larder = Build("larder");
        larder.Match(out BuildingBalance balance);
        Begin(larder, new Upgrading(), 60);
        var before = Resource.GetValue(Known.StorageCapacity);

        // With another world as the current one, the larder's upgrade has to finish through the
        // idle update alone.
        Game.CurrentWorld = new World("Elsewhere");
        Game.CurrentWorldType = WorldType.Island;
        Game.FieldView = null;
        Step(60);
        Assert.Equal(2, LevelOf(larder));
        // Level 1's share is already part of the capacity measured before, so just the difference
        // between the two levels is added.
        var more = balance.Levels[1].CapacityContribution["storage_capacity"].Count - balance.Levels[0].CapacityContribution["storage_capacity"].Count;
        Assert.Equal(before + more, Resource.GetValue(Known.StorageCapacity));
    }

    [Fact]
    public void Countdowns_stand_still_where_nobody_gets()
    {
        // Its settings may say so.
        Assert.True(new BuildingSettings().IsComponentType(typeof(FieldNotReachable)));
        var (closed, open) = (Build("kitchen"), Build("kitchen"));
        closed.Add(new FieldNotReachable());
        foreach (var entity in new[] { closed, open })
            entity.Add(new Timer(60));
        // The 20 seconds before the first frame that sees the block still count, which leaves 40
        // of 60. The next 100 pass without effect.
        Step(20);
        Step(100);
        Assert.False(open.Has<Timer>());
        Assert.True(closed.Match(out Timer timer));
        Assert.Equal(40, timer.Remain.TotalSeconds);

        closed.Remove<FieldNotReachable>();
        // The first frame after the block is lifted only sets the countdown going again, so its
        // 100 seconds are not charged. The remaining 40 then run out as 39 + 1.
        Step(100);
        Step(39);
        Assert.True(closed.Has<Timer>());
        Step(1);
        Assert.False(closed.Has<Timer>());
    }

    // ---- production

    /// <summary>The orders of a kitchen: "w" waits, "p" is in progress, "r" is ready.</summary>
    static string Orders(Entity kitchen) =>
        string.Concat(new Multi<ProductionSession>(kitchen).Select(order => order.IsDone ? 'r' : order.IsProgress ? 'p' : 'w'));

    /// <summary>
    /// Gives back a kitchen with orders that all still wait, because the first one starts with the
    /// next Step. The duration comes from the balance table, so tests count in multiples of it.
    /// </summary>
    static Entity Order(int count, out int seconds)
    {
        const string dish = "porridge";
        var kitchen = Build("kitchen");
        seconds = Game.BalanceManager.ResourcesBalance.GetDescription(dish)!.Time;
        for (var i = 0; i < count; i++)
            kitchen.Add(new ProductionSession(dish, 1));
        return kitchen;
    }

    [Fact]
    public void Orders_follow_one_another()
    {
        var kitchen = Order(3, out var seconds);
        Step();
        Assert.Equal("pww", Orders(kitchen));
        Step(seconds - 1);
        Assert.Equal("pww", Orders(kitchen));
        Step(1);
        Assert.Equal("rpw", Orders(kitchen));

        // A hastened one has no countdown any more.
        kitchen.Remove<Timer>();
        Step();
        Assert.Equal("rrp", Orders(kitchen));
    }

    [Theory]
    [InlineData(0.9, "pwww", 0.1)]
    [InlineData(2.2, "rrpw", 0.8)]
    [InlineData(3.5, "rrrp", 0.5)]
    [InlineData(50, "rrrr", 0)]
    public void Orders_go_on_while_the_game_is_closed(double times, string orders, double left)
    {
        var kitchen = Order(4, out var seconds);
        Step();
        // One long gap has to be spread over the queue. After 2.2 durations two orders are ready
        // and the third has 0.8 left; after 50 all four are ready and no Timer remains.
        Step(seconds * times);
        Assert.Equal(orders, Orders(kitchen));
        Assert.Equal(left > 0, kitchen.Match(out Timer timer));
        if (left > 0)
            Assert.Equal(seconds * left, timer.Remain.TotalSeconds, 1.1);
    }

    [Fact]
    public void An_upgrade_neither_ends_nor_forgets_the_running_order()
    {
        var kitchen = Order(1, out var seconds);
        Step();
        kitchen.Remove<Timer>();
        // The upgrade needs the building's one Timer, so the order's own is taken off first. The
        // order is still in progress afterwards and gets a countdown back, with the 10 seconds of
        // the upgrade counted.
        Begin(kitchen, new Upgrading(), 10);
        Step(10);
        Assert.Equal("p", Orders(kitchen));
        Assert.True(kitchen.Match(out Timer timer));
        Assert.Equal(seconds - 10, timer.Remain.TotalSeconds, 0.1);
    }

    [Fact]
    public void What_was_paid_for_a_dish_that_is_no_longer_made_comes_back()
    {
        var kitchen = Build("kitchen");
        kitchen.Add(new ProductionSession("plank", 1));
        var (name, price) = Game.BalanceManager.ResourcesBalance.GetDescription("plank")!.RequiredItems!.First();
        // A kitchen doesn't make planks, so the first frame drops the order and pays back its
        // ingredients.
        Step();
        Assert.Equal("", Orders(kitchen));
        Assert.Equal(price.Count, Resource.GetValue(price.Guid));
        Assert.NotEmpty(name);
    }

    [Fact]
    public void A_crop_grows_with_its_countdown_also_after_loading()
    {
        var field = Build("garden_field");
        field.Add(new Timer(100));
        Sow();
        // Stage 2 begins at half of the 100 seconds and stage 3 at their end: 49 is still stage 1,
        // 51 is stage 2, 99 too, and 100 is stage 3. It stays there after the countdown is gone.
        foreach (var (seconds, stage) in new[] { (0, 1), (49, 1), (2, 2), (48, 2), (1, 3), (500, 3) })
        {
            Step(seconds);
            Assert.Equal(stage, GetStage());
        }

        // A save doesn't keep the stage.
        field.Add(new Timer(TimeSpan.FromSeconds(70), TimeSpan.FromSeconds(100)));
        Sow();
        Step();
        Assert.Equal(2, GetStage());

        void Sow() => field.Set(new GardenFieldSession("wheat"));
        int GetStage() => field.Match(out GardenFieldSession session) ? session.Stage : 0;
    }

    // ---- recovery

    [Theory]
    [InlineData(12, 3, 2, 10)]
    [InlineData(30, 2, 2, 10)]
    [InlineData(4.9, 3, 0, 0)]
    [InlineData(-60, 3, 0, 0)]
    [InlineData(12, 0, 0, 10)]
    [InlineData(12, -7, 0, 10)]
    public void Energy_comes_back_unit_by_unit_up_to_its_maximum(double minutes, int missing, int gain, int counted)
    {
        var energy = Resource.GetEntity(Known.Energy);
        energy.Set(new RecoveryTimeSpan(5));
        energy.Set(new Maximum(50));
        energy.Set(new RecoveryDateTime(Start));
        Resource.SetValue(Known.Energy, 50 - missing);

        Game.Now = Start.AddMinutes(minutes);
        Game.HomeWorld.IdleUpdate();
        // One unit comes every 5 minutes. 12 minutes give 2 units and move the start to minute 10,
        // so the other 2 minutes count for the next unit. A clock set back changes nothing, and a
        // value above the maximum, such as 57 of 50, is not cut.
        Assert.Equal(50 - missing + gain, Resource.GetValue(Known.Energy));
        Assert.True(energy.Match(out RecoveryDateTime since));
        Assert.Equal(Start.AddMinutes(counted), since.Value);
    }

    [Fact]
    public void Time_at_the_maximum_is_not_paid_out_when_it_rises()
    {
        var energy = Resource.GetEntity(Known.Energy);
        energy.Set(new RecoveryTimeSpan(5));
        energy.Set(new Maximum(50));
        Resource.SetValue(Known.Energy, 50);
        Step();
        // A whole day at the maximum must not be saved up. If it were, raising the limit to 80
        // would fill the energy at once.
        Step(24 * 60 * 60);
        energy.Set(new Maximum(80));
        Step();
        Assert.Equal(50, Resource.GetValue(Known.Energy));

        // A span of zero turns recovery off, even with 30 units missing.
        energy.Set(new RecoveryTimeSpan(0));
        Step(1000);
        Assert.Equal(50, Resource.GetValue(Known.Energy));
    }

    // ---- other players

    [Fact]
    public void Another_players_island_can_only_be_looked_at()
    {
        var kitchen = Order(1, out _);
        var visited = new World(Game.HomeIslandName);
        // The visited world has the home island's name and still blocks saving, so the name alone
        // doesn't make a world the player's own.
        Assert.True(visited.BlockSave);
        Assert.False(Game.HomeWorld.BlockSave);

        kitchen.Add(new Timer(5));
        // The world stays the same and just its type changes. That is enough to stop both the
        // 5-second countdown and the start of the waiting order.
        Game.CurrentWorldType = WorldType.Guest;
        Step(500);
        Assert.True(kitchen.Has<Timer>());
        Assert.Equal("w", Orders(kitchen));
    }
}
