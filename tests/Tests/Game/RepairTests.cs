using Flow;
using Tests.Support;
using VazuZududuv;
using World = VazuZududuv.World;

namespace Tests;

/// <summary>What is put right in worlds that come from elsewhere.</summary>
public sealed class RepairTests : IDisposable
{
    readonly GamePlayer _player = new();

    public RepairTests() => _player.StartToIsland();

    static World Home => Game.HomeWorld;
    static ResourcesSettings Known => Game.Settings.Resources;

    [Fact]
    public void A_new_player_has_what_the_design_data_gives()
    {
        Assert.False(Game.IsException, string.Join("\n", _player.Errors));
        Assert.Equal((15, 50, 4), (Resource.GetValue(Known.Hard), Resource.GetValue(Known.Energy), Count("turnip")));
        Assert.Equal(50, Resource.GetValueView(Known.Energy));
        Assert.True(Home.Singleton.Match(out GlobalStorage storage));
        Assert.Equal((80, 4, 4), (storage.Capacity, storage.Size, storage.DishesCapacity));
        Assert.True(Home.Singleton.Match(out PlayerLevel level, out PlayerName name, out ZuviAnalyticsData sessions));
        Assert.Equal((1, 1), (level.Value, sessions.TotalSessions));
        Assert.Matches("^Player[1-9][0-9]{3}$", name.Value);
        Assert.False(Resource.IsLocked(Known.Wood));
    }

    static int Count(string name) => Resource.GetValue(Game.BalanceManager.ResourcesBalance.GetDescription(name)!.AssetGuid);

    public void Dispose() => _player.Dispose();
}
