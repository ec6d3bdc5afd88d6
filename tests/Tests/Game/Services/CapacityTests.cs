namespace Tests;

/// <summary>What the buildings add to the room for goods, dishes and energy.</summary>
public sealed class CapacityTests : PlayerTest
{
    public CapacityTests() => _player.StartIn(States.AtLevel(10));

    static int Room => Game.HomeWorld.Singleton.Match(out GlobalStorage storage) ? storage.Capacity : 0;

    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 130)]
    [InlineData(99, 650)]
    public void A_building_counts_with_its_level_and_at_most_with_its_last(int level, int more)
    {
        var before = Room;
        States.PutBesideTheHouse("larder", level);
        StorageSystem.UpdateCapacity();
        Assert.Equal(before + more, Room);
    }

    [Fact]
    public void A_building_site_gives_its_room_the_moment_it_is_finished()
    {
        var before = Room;
        States.PutBesideTheHouse("larder");
        States.BuildingAtWork("larder", stage: 2, seconds: 1).Apply();
        Assert.Equal(before, Room);

        _player.WaitFor(() => !GamePlayer.Thing("larder").Has<BuildStage>());
        _player.Frame();
        Assert.Equal(before + 60, Room);
    }

    [Fact]
    public void The_season_pass_raises_the_energy_maximum_by_whole_numbers_and_shortens_its_recovery()
    {
        var energy = Resource.GetEntity(Game.Settings.Resources.Energy);
        energy.Match(out RecoveryTimeSpan usual);
        (Game.BalanceManager.GoldPass.EnergyMax, Game.BalanceManager.GoldPass.EnergyBoost) = (15, 25);
        Game.HomeWorld.Singleton.Set(new GoldPass { IsGoldPass = true, EndTime = DateTime.MaxValue, DailyEndTime = DateTime.MaxValue });

        // However often it is asked, the pass counts once.
        StorageSystem.UpdateCapacity();
        StorageSystem.UpdateCapacity();
        Assert.True(energy.Match(out Maximum maximum, out RecoveryTimeSpan recovery));
        Assert.Equal((57, usual.Value * 0.75f), (maximum.Value, recovery.Value));

        Resource.SetValue(Game.Settings.Resources.EnergyCapacity, 100);
        _player.Frame();
        energy.Match(out maximum);
        Assert.Equal(115, maximum.Value);
    }
}
