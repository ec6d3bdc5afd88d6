/*
 * Checks the arithmetic of resources: gaining, paying, storage room, recovery, conversion to hard
 * currency, obstacle prices and energy boosts. The constructor rebuilds the static game state with
 * one home world and the game's real balance, but without a field view. Tests then change amounts
 * through Resource and read them back. Several also alter descriptions or the clock, so they
 * depend on that rebuilding.
 */
using FlowWorld = Flow.World;

namespace Tests;

/// <summary>What the player gains and pays, with the game's own resources.</summary>
public sealed class ResourceTests : StageTest
{
    readonly ResourcesSettings _known;

    public ResourceTests()
    {
        // xUnit makes a new instance for each test while the worlds are static, so those of the
        // test before are disposed of first.
        FlowWorld.Register(ComponentRegistry.Table);
        FlowWorld.DisposeAllWorlds();
        Assets.Open();
        Game.HomeWorld = Game.CurrentWorld = new World(Game.HomeIslandName);
        Game.CurrentWorldType = WorldType.Home;
        Game.HomeWorld.CreateEntity().Add(new GlobalSingleton());
        Game.BalanceManager = new BalanceManager(false, true, AbGroupType.A, withGlobalContainer: true);
        ResourcesSettings.InitResourceNames(Game.BalanceManager.ResourcesBalance);
        // The settings are made from the balance manager, and the ids in _known from the settings,
        // so this order has to stay.
        Game.Settings = new SettingsWorld(Game.BalanceManager);
        _known = Game.Settings.Resources;
        (Game.PlayerProfile, Game.Olimp, Game.PuzzleEvent, Game.IslandsController) = (new PlayerProfile(), new Olimp(), new PuzzleEvent(), new IslandsController());
        (Game.FieldView, Game.GoldPass, Game.Server) = (null, null!, new Server("test", []));
        StorageSystem.UpdateCapacity();
    }

    static void Give(Guid resource, int count) => Resource.Add(resource, count, "test", IncomeSource.Reward);

    [Fact]
    public void What_is_given_counts_and_takes_room()
    {
        Give(_known.Wood, 5);
        Give(_known.Wood, 0);
        Give(_known.Wood, -3);
        Resource.Add(_known.Wood, 2, "test", IncomeSource.Reward, UpdateMode.Model);
        Resource.Add(_known.Wood, 1, "test", IncomeSource.Reward, UpdateMode.View);
        // Zero and negative gifts are ignored. The model holds 5 + 2 = 7 and the view 5 + 1 = 6,
        // because each update mode moves only its own side.
        Assert.Equal((7, 6), (Resource.GetValue(_known.Wood), Resource.GetValueView(_known.Wood)));

        Give(_known.Hard, int.MaxValue);
        // The sum would overflow an int, so it stays at the largest value.
        Give(_known.Hard, 5);
        Assert.Equal(int.MaxValue, Resource.GetValue(_known.Hard));

        Assert.True(Game.HomeWorld.Singleton.Match(out GlobalStorage storage));
        // Only the 7 wood take room. The huge amount of hard currency takes none.
        Assert.Equal(7, storage.Size);
        Assert.Equal(Resource.GetDefaultValue(_known.StorageCapacity), storage.Capacity);
    }

    [Theory]
    [InlineData(0, 10, 10, 0)]
    [InlineData(-5, 10, 5, 5)]
    [InlineData(5, 10, 0, 10)]
    public void A_gain_is_parted_where_the_storage_is_full(int over, int gain, int kept, int left)
    {
        var capacity = Resource.GetValue(_known.StorageCapacity);
        // Clay fills the storage that wood shares. An "over" of 0 leaves exactly enough room for
        // the gain, -5 leaves room for 5, and 5 means it is already overfull, which must count as
        // no room and not as a negative amount.
        Give(_known.Clay, over == 0 ? capacity - gain : capacity + over);
        Resource.SplitOvercapValue(_known.Wood, gain, out var toIncome, out var overcap);
        Assert.Equal((kept, left), (toIncome, overcap));
        // CanAdd says yes only if the whole gain fits, not a part of it.
        Assert.Equal(left == 0, Resource.CanAdd(_known.Wood, gain));
        Assert.True(Resource.CanAdd(_known.Hard, 1000));
    }

    [Theory]
    [InlineData("wood:3", true)]
    [InlineData("wood:5 clay:2", true)]
    [InlineData("wood:5 clay:3", false)]
    [InlineData("wood:-3", true)]
    [InlineData("", true)]
    public void All_is_paid_or_nothing(string price, bool isPaid)
    {
        Give(_known.Wood, 5);
        Give(_known.Clay, 2);
        var resources = new ItemsSet();
        foreach (var part in price.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            resources.Add(part.Split(':')[0], ResourcesSettings.CreateResourceMeta(part.Split(':')[0], int.Parse(part.Split(':')[1])));

        var answers = "";
        // Both callbacks append to one string, so a missing, double or wrong answer would show.
        Resource.Remove("test", resources, () => answers += "paid", () => answers += "failed");

        Assert.Equal(isPaid ? "paid" : "failed", answers);
        // A negative price counts as nothing to pay, and when the payment fails both amounts stay.
        // With 5 wood and 2 clay, a price of 5 and 3 therefore takes no wood either.
        int Left(string name, int had) => isPaid && resources.TryGetValue(name, out var meta) ? had - Math.Max(meta.Count, 0) : had;
        Assert.Equal((Left("wood", 5), Left("clay", 2)), (Resource.GetValue(_known.Wood), Resource.GetValue(_known.Clay)));
        // Removing a negative amount directly is refused, although the same amount inside a set
        // passes as paid.
        Assert.False(Resource.RemoveWithoutAnalytics(_known.Wood, -3));
    }

    [Fact]
    public void Energy_begins_to_recover_when_it_falls_below_its_maximum()
    {
        Game.Now = new DateTime(2026, 5, 1, 8, 0, 0, DateTimeKind.Utc);
        Resource.Unlock(_known.Energy);
        StorageSystem.UpdateCapacity();
        var energy = Resource.GetEntity(_known.Energy);
        energy.Set(new RecoveryDateTime(DateTime.MinValue));
        Assert.True(energy.Match(out Maximum maximum));
        // The energy has to be full here, because the first removal must be the one that takes it
        // below its maximum.
        Assert.Equal(maximum.Value, Resource.GetValue(_known.Energy));

        Resource.RemoveWithoutAnalytics(_known.Energy, 1);
        var first = Game.Now;
        Game.Now += TimeSpan.FromMinutes(1);
        Resource.RemoveWithoutAnalytics(_known.Energy, 1);
        energy.Match(out RecoveryDateTime since);
        // The second removal, a minute later, finds energy already recovering and must not restart
        // the wait.
        Assert.Equal(first, since.Value);
    }

    [Fact]
    public void Prices_are_rounded_down_but_nothing_that_has_one_is_free()
    {
        Game.BalanceManager.ResourcesBalance.GetDescription("wood")!.Price = 0.35f;
        // At 0.35 each, one costs 0.35 and is raised to 1, five cost 1.75 and become 1, ten cost
        // 3.5 and become 3, and twenty cost 7.
        Assert.Equal([1, 1, 3, 7], [.. ((int[])[1, 5, 10, 20]).Select(count => Resource.ConvertToHard("wood", count))]);
        Assert.Equal((0, 0), (Resource.ConvertToHard("wood", 0), Resource.ConvertToHard("nonsense", 3)));
        Give(_known.Hard, 4);
        // Four are held, so 10 lack 6. A price of 3 lacks nothing, and the answer is 0 rather than
        // -1.
        Assert.Equal(6, Resource.GetHardOfLacksResource(ResourcesSettings.CreateResourceMeta(_known.Hard, 10)));
        Assert.Equal(0, Resource.GetHardOfLacksResource(ResourcesSettings.CreateResourceMeta(_known.Hard, 3)));
    }

    [Fact]
    public void Sets_are_added_with_their_factors()
    {
        static ItemsSet Set(params (string Name, int Count)[] items)
        {
            var set = new ItemsSet();
            foreach (var (name, count) in items)
                set.Add(name, ResourcesSettings.CreateResourceMeta(name, count));
            return set;
        }
        var result = Set(("grass", 9));
        // Wood is 2 * 3 - 1 * 1 = 5 and clay is 4 * -1 = -4. The grass already in the result is
        // gone, so the target is cleared before it is filled.
        Resource.Union(Set(("wood", 2)), 3, Set(("wood", 1), ("clay", 4)), -1, result);
        Assert.Equal(["wood 5", "clay -4"], result.Select(item => $"{item.Key} {item.Value.Count}"));
    }

    [Fact]
    public void An_obstacle_may_have_a_price_of_its_own()
    {
        Game.Settings.TryGet("oak", out Entity settings);
        var (first, second) = (Game.HomeWorld.CreateEntity(settings), Game.HomeWorld.CreateEntity(settings));
        first.Match(out ObstacleBalance oak);
        var usual = oak.PathCost;
        oak.SetNeedResources(new ItemsSet { ["hard"] = ResourcesSettings.CreateResourceMeta("hard", 2) });
        first.Set(oak);

        // Two hard currency make a path cost of 2000, that is 1000 each.
        Assert.Equal(2000, oak.PathCost);
        second.Match(out ObstacleBalance other);
        // Both entities come from the same settings, so a price set on one must not reach the
        // other.
        Assert.Equal((usual, "energy"), (other.PathCost, other.NeedResources!.Keys.Single()));
        oak.SetNeedResources(new ItemsSet { ["experience"] = ResourcesSettings.CreateResourceMeta("experience", int.MaxValue) });
        // A huge price stops at the largest int. An overflow to a negative cost would make the
        // obstacle look cheap to cross. An empty price still costs 3.
        Assert.Equal(int.MaxValue, oak.PathCost);
        oak.SetNeedResources(new ItemsSet());
        Assert.Equal(3, oak.PathCost);
    }

    [Theory]
    [InlineData("wood", "drop_wood")]
    [InlineData("porridge", "drop_food")]
    [InlineData("turnip", "drop_food")]
    [InlineData("coin", "drop_bag")]
    public void What_is_too_much_lies_about_in_its_own_shape(string resource, string drop)
    {
        Game.Settings.TryGet(resource, out Entity settings);
        settings.Match(out Settings guid);
        // The way goes from the resource's name to its id, from there to the entity that stands
        // for it on the field, and then to that entity's name. Porridge and turnip end at the same
        // one.
        Game.Settings.TryGet(Game.Settings.FieldEntities.GetFieldResource(guid), out ID id);
        Assert.Equal(drop, id.Value);
    }

    [Fact]
    public void A_boost_makes_energy_cheaper_until_it_ends()
    {
        var now = new DateTime(2026, 5, 1, 8, 0, 0, DateTimeKind.Utc);
        // Both clocks read the local variable, so assigning to it moves game time.
        Time.UseClock(() => now, () => (now - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond);
        var cost = Game.BalanceManager.ObstaclesBalance.GetDescription("oak")!.NeedResources["energy"];
        var usual = cost.Count;

        Game.HomeWorld.Singleton.Set(new EnergyBoost(0.25f, Game.GetServerTime().AddHours(1)));
        EnergyBoost.Initialize();
        // The boost lowers Count, cut to a whole number, and leaves RawCount alone, so the usual
        // price can be restored.
        Assert.Equal(((int)(usual * 0.75f), usual), (cost.Count, cost.RawCount));

        now = now.AddHours(2);
        EnergyBoost.Update();
        Assert.Equal(usual, cost.Count);
        Assert.False(Game.HomeWorld.Singleton.Has<EnergyBoost>());

        Game.HomeWorld.Singleton.Set(new EnergyBoost(0.5f, Game.GetServerTime().AddHours(1)));
        EnergyBoost.Initialize();
        Game.HomeWorld.Singleton.Remove<EnergyBoost>();
        // Removing the component does not restore the price by itself. Initialize does so when it
        // finds no boost.
        EnergyBoost.Initialize();
        Assert.Equal(usual, cost.Count);

        // The clock was wrong when it was given.
        Game.HomeWorld.Singleton.Set(new EnergyBoost(0.5f, Game.GetServerTime().AddYears(14)));
        // An end fourteen years ahead is not believed, and the price stays as it was.
        EnergyBoost.Initialize();
        Assert.Equal(usual, cost.Count);
    }
}
