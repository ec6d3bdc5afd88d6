namespace Tests;

/// <summary>From the chart to an island and back, and on to the next one.</summary>
public sealed class VoyageStory : IDisposable
{
    const string First = States.FirstIsland, Second = "saucer";

    readonly GamePlayer _player = new();

    static IslandsController Islands => Game.IslandsController;

    static State BeforeTheSecond => States.ReadyToSail + States.AtLevel(9) + States.BellRung(3)
        + States.Owning("plank", 10) + States.Owning("bread", 3) + States.Owning("chalk", 1);

    [Fact]
    public void The_first_island_is_sailed_to_rung_and_rewarded_once()
    {
        _player.StartIn(States.ReadyToSail);
        _player.SailTo(First);
        Assert.Equal(IslandState.Active, StateOf(First));
        var hard = Amount("hard");

        _player.ComeBackAfter(TimeSpan.FromHours(1), killed: true);
        Assert.Equal((First, First), (Game.CurrentWorld.Name, Islands.activeStoryIsland.Name));
        Assert.False(Islands.IsIslandReadyToFinish(First));
        MendEverything();
        _player.Tap(GamePlayer.Thing("teaspoon_bell"));
        _player.Answer(_player.WaitFor<PortalDialog>(), "goButton");
        var chart = _player.WaitFor<MapWindow>();
        _player.WaitFor(() => GamePlayer.TextsOf(chart).Contains("waits for you"));
        _player.WaitForCounters();
        Assert.Equal((hard + 10, 3), (Amount("hard"), IslandsController.CountStars()));

        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Game.Gui!.WindowManager.CloseAll();
        _player.SailTo(Game.HomeIslandName);
        Assert.Equal((hard + 10, 3), (Amount("hard"), IslandsController.CountStars()));
        Assert.Single(Game.HomeWorld.Group().Enumerate<Pet>());
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void An_island_without_a_map_takes_no_payment_and_ends_no_other()
    {
        _player.StartIn(BeforeTheSecond);
        var last = Game.BalanceManager.IslandsBalance.Settings.Keys.Where(name => !IslandsController.HasMap(name)).ToList();
        var chart = _player.OpenChart();
        foreach (var slot in last.Select(chart.GetSlot).Where(slot => slot is { IsRunning: true }))
            _player.Tap(slot!.SelfButton);
        _player.Wait(1);
        Assert.Equal(IslandsController.HasMap(Second), Islands.IsReadyToStart(Record(Second)));
        Assert.Null(GamePlayer.Find<UnlockIslandDialog>());

        States.AtLevel(40).Apply();
        Islands.CheckStartCondition();
        Assert.All(last, name => Assert.Equal(IslandState.WaitForCondition, StateOf(name)));
        Assert.Equal((IslandState.Active, 10), (StateOf(First), Amount("plank")));
    }

    [Fact]
    public void The_next_island_is_paid_for_across_a_kill_and_the_last_one_closes_a_day_later()
    {
        _player.StartIn(BeforeTheSecond + States.Charted(Second));
        Pay(0);
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Game.Gui!.WindowManager.CloseAll();
        Assert.Equal((0, IslandState.WaitForCondition), (Amount("plank"), StateOf(Second)));

        Pay(1, 2);
        _player.Wait(1);
        Assert.Contains("Open for 23", GamePlayer.TextsOf(GamePlayer.Find<MapWindow>()!.GetSlot(First)!));
        _player.ComeBackAfter(TimeSpan.FromHours(23), killed: true);
        Assert.Equal((IslandState.Finished, Second, 0), (StateOf(First), Islands.activeStoryIsland.Name, Amount("chalk")));

        _player.SailTo(First);
        _player.ComeBackAfter(TimeSpan.FromHours(2));
        _player.Wait(1);
        Assert.Equal((IslandState.Closed, Game.HomeIslandName), (StateOf(First), Game.CurrentWorld.Name));
        _player.Tap(_player.OpenChart().GetSlot(First)!.SelfButton);
        _player.Wait(2);
        Assert.Equal(Game.HomeIslandName, Game.CurrentWorld.Name);
        Assert.Empty(_player.Errors);

        void Pay(params int[] places)
        {
            _player.Tap(_player.OpenChart().GetSlot(Second)!.SelfButton);
            var slots = _player.WaitFor<UnlockIslandDialog>().Object.GetAllInChildren<UpgradeDialogGoalSlot>();
            foreach (var place in places)
                _player.Tap(slots[place].ActionButton);
        }
    }

    [Fact]
    public void The_island_that_was_paid_for_starts_and_no_other_without_payment()
    {
        _player.StartIn(BeforeTheSecond + States.AtLevel(14) + States.Charted(Second) + States.Charted("ladle"));
        Islands.GetIslandBalance("ladle")!.RequiredIsland = First;
        Game.IslandsController = new IslandsController();
        States.Unlocked("ladle").Apply();
        Assert.Equal((IslandState.Finished, IslandState.WaitForCondition, "ladle"), (StateOf(First), StateOf(Second), Islands.activeStoryIsland.Name));

        Islands.CloseIsland(Record("ladle"), straightFinish: true);
        Assert.False(Islands.IsStoryIslandActive());
    }

    [Fact]
    public void An_island_that_a_new_build_closes_has_two_stars_and_a_gift_to_tap()
    {
        _player.StartIn(States.ReadyToSail);
        _player.OpenChart().Close();
        Islands.GetIslandBalance(First)!.VersionMajor = 99;
        Game.IslandsController = new IslandsController();
        Assert.Equal((IslandState.Closed, 2, false), (StateOf(First), IslandsController.CountStars(), Islands.IsStoryIslandActive()));

        var hard = Amount("hard");
        _player.Wait(1);
        var gift = _player.OpenChart().GetSlot(First)!.GiftButton;
        _player.Tap(ScriptedInput.PlaceOf(gift.Object));
        _player.WaitForCounters();
        Assert.Equal((hard + 10, false), (Amount("hard"), gift.IsRunning));
    }

    [Fact]
    public void A_new_map_starts_the_island_over_and_makes_amends_once()
    {
        _player.StartIn(States.ReadyToSail);
        _player.SailTo(First);
        var thistles = GamePlayer.Things("thistle").Count;
        Game.FieldView!.DestroyEntity(GamePlayer.Thing("thistle"), immediately: true);
        Game.SaveForce();
        States.GiveMapText($"{First}_version2Destroy", "[]");
        var hard = Amount("hard");

        for (var start = 0; start < 2; start++)
        {
            _player.ComeBackAfter(TimeSpan.FromMinutes(1));
            _player.WaitFor<IslandVersionDialog>();
            Assert.Equal(hard, Amount("hard"));
        }
        _player.Press("gui/island_version/button");
        _player.WaitFor(() => GamePlayer.Find<Loading>() != null);
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(2);
        Assert.Null(GamePlayer.Find<IslandVersionDialog>());
        Assert.Equal((First, thistles, hard + 5), (Game.CurrentWorld.Name, GamePlayer.Things("thistle").Count, Amount("hard")));
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.45)]
    [InlineData(0.9)]
    public void A_kill_under_way_leaves_the_player_on_one_shore_with_a_way_on(double seconds)
    {
        _player.StartIn(States.ReadyToSail);
        Game.SaveForce();
        foreach (var goal in (string[])[First, Game.HomeIslandName])
        {
            var chart = _player.OpenChart();
            _player.Tap(goal == First ? chart.GetSlot(First)!.SelfButton : chart.HomeButton);
            _player.Wait(seconds);
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
            if (Game.CurrentWorld.Name != goal)
                _player.SailTo(goal);
        }
        Assert.Equal(IslandState.Active, StateOf(First));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Twenty_voyages_leave_memory_where_it_was()
    {
        _player.StartIn(States.ReadyToSail);
        Sail(3);
        var (bytes, objects) = (GC.GetTotalMemory(forceFullCollection: true), Count(Stage.Root));
        var islands = Sail(10);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - bytes, long.MinValue, 300_000);
        Assert.InRange(Count(Stage.Root), 0, objects + 20);
        Assert.DoesNotContain(islands[..^1], island => island.IsAlive);

        List<WeakReference> Sail(int roundTrips)
        {
            var visited = new List<WeakReference>();
            for (var trip = 0; trip < roundTrips; trip++)
            {
                _player.SailTo(First);
                visited.Add(new WeakReference(Game.CurrentWorld));
                _player.SailTo(Game.HomeIslandName);
            }
            return visited;
        }

        static int Count(SceneObject root) => 1 + root.Children.ToArray().Sum(Count);
    }

    [Fact]
    public void TempMeasure()
    {
        _player.StartIn(States.ReadyToSail + States.BuiltUpTo(9));
        var log = "";
        var process = System.Diagnostics.Process.GetCurrentProcess();
        for (var i = 0; i < 24; i++)
        {
            var t = Environment.CpuUsage.TotalTime;
            Game.Gui!.WindowManager.CloseAll();
            GamePlayer.Hud.OnMapClick(); _player.Frame();
            log += $"chart {(Environment.CpuUsage.TotalTime - t).TotalMilliseconds:0} ";
            _player.Wait(3);
            var a = GC.GetAllocatedBytesForCurrentThread(); _player.Wait(1); log += $"alloc {GC.GetAllocatedBytesForCurrentThread() - a} ";
            t = Environment.CpuUsage.TotalTime;
            if (i % 2 == 0) Game.ToIslandView(First); else Game.ToHomeView();
            _player.Wait(1.2);
            log += $"{Game.CurrentWorld.Name} {(Environment.CpuUsage.TotalTime - t).TotalMilliseconds:0} ms {GC.GetTotalMemory(true) / 1000} kB\n";
        }
        File.WriteAllText("/tmp/scratch/islands/measure.txt", log);
    }

    static int Amount(string resource) => Resource.GetValue(States.GuidOf(resource));

    static Island Record(string name) => Islands.TryGetIsland(name, out var island) ? island : throw new KeyNotFoundException(name);

    static IslandState StateOf(string name) => Record(name).Meta!.State;

    /// <summary>The way to the bell is a story of its own.</summary>
    void MendEverything()
    {
        var (world, field) = (Game.CurrentWorld, Game.FieldView!);
        foreach (var (entity, _) in world.Group<WithAny<Obstacle, Fog>>().Enumerate<Position>().ToList())
            field.DestroyEntity(entity, immediately: true);
        foreach (var (entity, restorable) in world.Group().Enumerate<RestorableObjectBalance>().ToList())
            if (entity.Has<PortalObject>())
                entity.Set(new Level(restorable.LevelsCount));
            else
                field.DestroyEntity(entity, immediately: true);
        field.UpdateReachable(fullUpdate: true);
        _player.WaitFor(() => Islands.IsIslandReadyToFinish(First));
    }

    public void Dispose() => _player.Dispose();
}
