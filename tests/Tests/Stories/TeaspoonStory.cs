/*
 * Plays through the island "teaspoon" and checks that its zones open in order, that clearing pays
 * for the repairs, and that the character Dunya is in one place at a time. Sail, Clear and Mend
 * are the player's steps, each waiting for the world to catch up before it returns. Progress is
 * read from the field through ZonesInReach and Clouds, so the order of steps in the first test
 * matters: a later zone's objects can't be reached before the earlier repair.
 */
using System.Numerics;

namespace Tests;

/// <summary>The first island away from home, from the landing to its bell.</summary>
public sealed class TeaspoonStory : PlayerTest
{
    static Field Field => Game.FieldView!;

    [Fact]
    public void One_bar_of_energy_and_empty_pockets_reach_to_the_bell()
    {
        // Wood, stones and clay start at zero, so both repairs must be covered by what clearing
        // yields, and all the clearing by 50 energy.
        _player.StartIn(States.ReadyToSail + States.AtLevel(9) + States.Owning("energy", 50) + States.Owning("wood", 0) + States.Owning("stones", 0) + States.Owning("clay", 0));
        Sail("teaspoon");
        Assert.All(["landing", "npc_dunya", "polite_rope"], id => Assert.True(IsInTheMiddle(GamePlayer.Thing(id)), id));
        Assert.Equal([1], ZonesInReach());

        Clear("polite_rope", 1);
        Assert.Equal([1, 2], ZonesInReach());
        Assert.All(Clouds(), cloud => Assert.Equal(3, ZoneOf(cloud)));
        // The check on the clouds' zone passes on an empty list, so their presence is asserted
        // separately.
        Assert.NotEmpty(Clouds());
        Clear("spoon_rest", 4);
        Clear("sandcastle", 5);
        Clear("pebbles", 1);
        Mend("teaspoon_stove");
        Assert.Equal([1, 2, 3], ZonesInReach());
        Assert.Empty(Clouds());

        Clear("driftwood", 3);
        Clear("pebbles", 3);
        Mend("teaspoon_bell");
        Assert.True(Game.IslandsController.IsIslandReadyToFinish("teaspoon"));
    }

    [Fact]
    public void Dunya_waits_until_her_bell_has_rung_and_then_sits_at_the_table_only()
    {
        _player.StartIn(States.ReadyToSail + States.LongTable);
        Assert.Empty(GamePlayer.Things("guest_dunya"));
        Sail("teaspoon");
        Assert.Single(GamePlayer.Things("npc_dunya"));
        States.BellRung(3).Apply();

        Game.ToHomeView();
        _player.Wait(3);
        Assert.Empty(_player.Errors);
        Assert.Single(GamePlayer.Things("guest_dunya"));
        _player.WaitForSave();
        // The restart from the save shows that the guest is neither lost nor doubled by loading.
        _player.ComeBackAfter(TimeSpan.FromSeconds(1), killed: true);
        Assert.Single(GamePlayer.Things("guest_dunya"));
        Sail("teaspoon");
        Assert.Empty(GamePlayer.Things("npc_dunya"));
    }

    void Sail(string island)
    {
        Game.ToIslandView(island);
        _player.Wait(3);
        Assert.Equal(island, Game.CurrentWorld.Name);
    }

    void Clear(string id, int count)
    {
        for (var i = 0; i < count; i++)
        {
            // The list is fetched anew in each round because the previous thing is gone. Last
            // throws if none of that kind is within reach.
            _player.Clear(GamePlayer.Things(id).Last(Field.IsReachable));
            _player.Wait(2);
        }
    }

    void Mend(string id)
    {
        var thing = GamePlayer.Thing(id);
        _player.Tap(thing);
        _player.WaitFor<UpgradeWindow>();
        _player.Wait(0.6);
        _player.Press("gui/upgrade/hand_over");
        _player.Press("gui/upgrade/hand_over");
        // The second hand-over completes the price, and the repair counts as done when the thing
        // stands at level 2.
        _player.WaitFor(() => thing.Match(out Level level) && level.Value == 2);
        _player.Wait(3);
    }

    static List<Entity> Clouds() => [.. Game.CurrentWorld.Group<Fog>().Enumerate<Position>().Select(found => found.Entity)];

    /// <summary>
    /// Zero means that the thing has no position.
    /// </summary>
    static int ZoneOf(Entity thing) => thing.Match(out Position position) ? (int)Field.GetZone(position) : 0;

    /// <summary>
    /// A zone counts as reached when at least one obstacle in it is reachable, so a zone cleared of
    /// obstacles drops out of the list.
    /// </summary>
    static int[] ZonesInReach() =>
        [.. Game.CurrentWorld.Group().Enumerate<Obstacle>().Select(found => found.Entity).Where(Field.IsReachable).Select(ZoneOf).Distinct().Order()];

    // The edges of the picture belong to the HUD.
    static bool IsInTheMiddle(Entity thing) => thing.Match(out Position position)
        && Camera.Main!.WorldToScreen(Field.FieldToWorldPosition(position)) / new Vector2(Screen.Width, Screen.Height) is { X: > 0.15f and < 0.85f, Y: > 0.1f and < 0.8f };
}
