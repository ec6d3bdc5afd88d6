/*
 * Marks ordinary things as fixed parts of the map and checks what the game makes of them, at home
 * and on an island from an older save.
 */
namespace Tests;

public class StaticObjectStory : PlayerTest
{
    [Fact]
    public void At_home_a_fixed_thing_of_the_map_becomes_its_successor_once_or_goes()
    {
        _player.StartIn(States.BesideTheHouse("warm_pool") + States.BesideTheHouse("golden_spoon"));
        var (pool, spoon) = (GamePlayer.Thing("warm_pool"), GamePlayer.Thing("golden_spoon"));
        // Read while the pool still exists, to find its successor on the same cell later.
        pool.Match(out Position place);
        pool.Add(new StaticMapObject());
        spoon.Add(new StaticMapObject());
        spoon.Add(new RemoveOnHomeIsland());
        _player.Wait(1);

        Assert.False(spoon.Exists());
        Assert.Empty(GamePlayer.Things("warm_pool"));
        var successor = Assert.Single(GamePlayer.Things("warm_pool_cold"));
        Assert.True(successor.Has<PrefabView>());
        Assert.Equal(successor, Game.FieldView!.GetEntity(place));
    }

    /// <summary>
    /// The limit lies between the two versions: 1016000 loses the view, 1016001 keeps the very same
    /// one.
    /// </summary>
    [Theory]
    [InlineData(1016000, false)]
    [InlineData(1016001, true)]
    public void An_island_of_an_old_save_lets_go_of_the_views_of_its_fixed_things(int version, bool isKept)
    {
        _player.StartIn(States.ReadyToSail);
        _player.SailTo(States.FirstIsland);
        var rope = GamePlayer.Thing("polite_rope");
        Assert.True(rope.Match(out PrefabView view));
        rope.Add(new StaticMapObject());
        // Set after the view was seen to exist, so its loss can be put down to the version.
        Game.CurrentWorld.Version = version;
        _player.Frame();
        Assert.Equal(isKept, rope.Match(out PrefabView now) && now == view);
    }
}
