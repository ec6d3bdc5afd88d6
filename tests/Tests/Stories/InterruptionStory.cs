/*
 * Brings the player into the middle of a placing, a selection or a queued window, interrupts it
 * with an hour's absence or a voyage, and asserts that nothing of it is left.
 */
namespace Tests;

/// <summary>What the player was in the middle of is not left half done by a voyage or a reload.</summary>
public sealed class InterruptionStory : PlayerTest
{
    [Fact]
    public void A_reload_ends_a_placing()
    {
        _player.StartIn(States.StoryTold);
        _player.Hold(GamePlayer.Thing("altar"));
        // Kept to recognise the reload: the wait below ends only when Game.FieldView is another
        // object, so the old field can't satisfy it.
        var field = Game.FieldView;
        Stage.Pause(true);
        _player.Away(TimeSpan.FromHours(1));
        Stage.Pause(false);
        _player.WaitFor(() => Game.FieldView != field);
        _player.WaitForIsland();
        Assert.False(ConfirmGui.IsMovingEntityWindow || Game.FieldView!.IsPlacing);
    }

    [Fact]
    public void A_voyage_ends_the_selection_and_the_boat_answers_a_tap()
    {
        _player.StartIn(States.ReadyToSail);
        var thistle = GamePlayer.Thing("thistle");
        _player.Tap(thistle);
        _player.SailTo(States.FirstIsland);
        Assert.False(thistle.Has<Select>());

        var boat = GamePlayer.Thing("landing");
        _player.Tap(boat);
        Assert.True(boat.Has<FlyMessageView>());
    }

    [Fact]
    public void A_dialog_that_waits_behind_the_chart_does_not_sail_along()
    {
        _player.StartIn(States.ReadyToSail);
        SingletonWindowBehaviour.GetInstance<MapWindow>().Open();
        UpgradeWindow.Open(GamePlayer.Thing("altar"));
        // Guards the premise: with no window in the queue, the last assertion would hold without
        // anything having been cut off.
        Assert.True(Game.Gui!.WindowManager.HasAnyWindowInQueue());
        _player.SailTo(States.FirstIsland);
        Assert.Null(GamePlayer.Find<UpgradeWindow>());
    }
}
