/*
 * Tries out the simulated player and the prepared states that other tests build on. Each test
 * starts a game through _player, acts with one of its means, and checks the effect in the game
 * itself or the message of a refusal.
 */
namespace Tests;

/// <summary>What all stories lean on: the player's means, and the prepared games.</summary>
public sealed class PlayerTests : PlayerTest
{
    [Fact]
    public void The_player_finds_an_object_outside_the_picture_and_carries_it()
    {
        _player.StartToIsland();
        var altar = GamePlayer.Thing("altar");
        altar.Match(out Position start);
        // Pushes the altar out of the picture, so that Hold has to find it first.
        Game.Camera!.MoveTo(Game.Camera.Object.Position + new System.Numerics.Vector3(14, 8, 0), 0, null);
        _player.Frame();

        _player.Hold(altar);
        var goal = new Cell(start.Value.X - 9, start.Value.Y + 7);
        _player.Drag(altar, goal);
        Assert.True(altar.Match(out Move move));
        // The drag isn't confirmed, so the goal is read from the Move component and not from
        // Position.
        Assert.Equal(goal, move.Position);
    }

    [Fact]
    public void The_player_cannot_touch_what_a_window_covers()
    {
        _player.StartToIsland();
        _player.Tap(GamePlayer.Hud.SettingsButton);
        var settings = _player.WaitFor<SettingsDialog>();
        _player.Answer(settings, "changeLanguageButton");
        _player.WaitFor<LanguageDialog>();

        // The same call worked a moment ago. It is refused while the language window lies on top,
        // and works again after Escape.
        Assert.Contains("covers it", Assert.Throws<InvalidOperationException>(() => _player.Answer(settings, "changeLanguageButton")).Message);
        Assert.Contains("covers it", Assert.Throws<InvalidOperationException>(() => _player.Tap(GamePlayer.Thing("altar"))).Message);
        _player.Escape();
        _player.Answer(settings, "changeLanguageButton");
    }

    [Fact]
    public void The_player_scrolls_to_a_row()
    {
        _player.StartToIsland();
        TestScene.All.OfType<LongListScene>().Single().Open();
        _player.Frame();
        var row = GamePlayer.Find<ScrollView>()!.Content!.GetChild(30);
        _player.Tap(row.Behaviours[0]);
        // Shows that the press landed inside row 30 and not on something drawn over it.
        Assert.True(EventSystem.LastPressed!.IsBelow(row));
    }

    [Fact]
    public void Prepared_states_add_up_and_are_saved()
    {
        _player.StartIn(States.AtLevel(12) + States.BuildingAtWork("house", 2, 7200) + States.FullStorage + States.InAClan + States.EventRunning);
        Assert.True(Game.IslandsController.GetIslandEntity(Game.IslandsController.activeEventIsland).Has<CurrentEventIsland>());

        _player.ComeBackAfter(TimeSpan.FromHours(1));
        Assert.Equal(12, Game.PlayerProfile.GetPlayerLevel());
        Assert.True(GamePlayer.Thing("house").Match(out Level stage, out Timer timer));
        // 7200 seconds are two hours, so 60 minutes remain after one. Rounding absorbs the moments
        // that the test itself takes.
        Assert.Equal((2, 60), (stage.Value, (int)Math.Round(timer.Remain.TotalMinutes)));
        Assert.False(Resource.CanAdd(Game.Settings.Resources.Wood, 1));

        (States.ShortOfEverything + States.BuildingAtLevel("altar", 1)).Apply();
        // The states are applied to a running game here, which gets a second to take them in.
        _player.Wait(1);
        Assert.Equal((0, 0), (Resource.GetValue(Game.Settings.Resources.Wood), Energy));
        Assert.False(GamePlayer.Thing("altar").Has<BuildStage>());
    }
}
