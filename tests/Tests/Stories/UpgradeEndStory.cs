/*
 * Checks what is left on the field when an upgrade timer runs out: surplus experience, a
 * replacement object or an empty cell. Both tests use the "gherkin" object and start the upgrade
 * directly through components, without a window or payment.
 */
namespace Tests;

/// <summary>What the end of an upgrade leaves on the field.</summary>
public sealed class UpgradeEndStory : IDisposable
{
    readonly GamePlayer _player = new() { FrameTime = 1 / 20.0 };

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Experience_beyond_a_level_that_waits_for_buildings_is_left_lying()
    {
        _player.StartIn(States.NewPlayer);
        var experience = Game.Settings.Resources.Experience;
        Game.HomeWorld.Singleton.Set(new PlayerLevel(5));
        Game.Olimp.Initialize();
        var full = Game.BalanceManager.Profile.GetXpForLevelUp(5);
        // One point short of full leaves room for a single point. With a limit of 100 and a reward
        // of 10, the player ends at 100 and 9 are left lying as a gift.
        Resource.SetValue(experience, full - 1);
        var boat = GamePlayer.Thing("gherkin");
        var reward = FieldObjectLevel.GetLevelsFromEntity(boat)![0].RevenueResources["experience"].Count;
        Upgrade(boat);

        Assert.Equal(full, Resource.GetValue(experience));
        var (_, drop) = Assert.Single(Game.HomeWorld.Group().Enumerate<GiftResource>());
        Assert.Equal((experience, reward - 1), (drop.Resource.Guid, drop.Resource.Count));
    }

    [Theory]
    [InlineData("plums_crate")]
    [InlineData(null)]
    public void After_its_last_upgrade_a_landmark_turns_into_something_else_or_goes_for_good(string? successor)
    {
        _player.StartIn(States.NewPlayer);
        var boat = GamePlayer.Thing("gherkin");
        // The position and tag are fixed before the upgrade because the boat itself will be gone.
        // They are the means of finding what took its place.
        boat.Match(out Position position);
        boat.Set(new ObjectTag("landmark"));
        if (successor != null && Game.Settings.TryGet(successor, out Entity kind) && kind.Match(out Settings settings))
            boat.Set(new ActionObjectReplace { Object = settings });
        else
            boat.Set(new ActionObjectDestroy());
        Upgrade(boat);
        AssertOutcome();

        // The same outcome must hold after a return to the game, so the change has to be in the
        // save and not just on the screen.
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        _player.Wait(1);
        AssertOutcome();
        Assert.Empty(_player.Errors);

        void AssertOutcome()
        {
            Assert.Empty(GamePlayer.Things("gherkin"));
            var standing = Game.FieldView!.GetEntity(position);
            Assert.Equal(successor, standing.GetId());
            // With no successor both lookups must come back equally empty, and otherwise the tag
            // must have passed to the new object.
            Assert.Equal(standing, SelectSystem.GetEntityByTag(null, "landmark"));
            Assert.Equal(successor != null, standing.Has<PrefabView>());
        }
    }

    /// <summary>
    /// Sets a one-second timer and waits two, so the upgrade has ended when this returns.
    /// </summary>
    void Upgrade(Entity thing)
    {
        thing.Set(new Upgrading());
        thing.Set(new Timer(1));
        _player.Wait(2);
    }
}
