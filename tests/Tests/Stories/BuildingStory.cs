/*
 * Follows one house through its building stages, with time passing both in play and while the game
 * is closed. Begin starts a stage by putting a session and a timer on the house, and the stories
 * then read the sprite name, the timer or the counters to see what came of it.
 */
using System.Numerics;

namespace Tests;

/// <summary>A house goes up while the player looks on, and while he is away.</summary>
public sealed class BuildingStory : PlayerTest
{
    /// <summary>
    /// Looked up on each use, so it finds the house of the present world after a restart too.
    /// </summary>
    static Entity House => Game.HomeWorld.Group<BuildingBalance>().Enumerate<ID>().Single(found => found.Component1.Value == "house").Entity;

    /// <summary>What the house looks like: "buildings/house_1_foundation".</summary>
    static string Picture => House.Match(out PrefabView view) ? view.Object.GetInChildren<SpriteRenderer>()!.Sprite!.Name : "";

    [Fact]
    public void A_house_is_built_also_while_the_game_is_closed()
    {
        _player.StartToIsland();
        _player.Wait(0.5);
        Assert.EndsWith("house_1_foundation", Picture);

        Begin(seconds: 5);
        _player.Wait(4);
        Assert.EndsWith("house_1_foundation", Picture);
        _player.Wait(3);
        Assert.EndsWith("house_2_frame", Picture);

        // Of 60 minutes, ten seconds pass in play and 40 minutes while closed, which leaves a
        // little under 20. The next 25 minutes away use those up.
        Begin(seconds: 3600);
        _player.Wait(10);
        _player.Close();
        _player.Away(TimeSpan.FromMinutes(40));
        _player.StartToIsland();
        Assert.EndsWith("house_2_frame", Picture);
        Assert.True(House.Match(out Timer timer));
        Assert.InRange(timer.Remain.TotalMinutes, 19, 20);

        _player.Close();
        _player.Away(TimeSpan.FromMinutes(25));
        _player.StartToIsland();
        _player.Wait(3);
        Assert.EndsWith("house_3_finished", Picture);
        Assert.False(House.Has<BuildStage>());
    }

    [Fact]
    public void The_counter_shows_what_a_stage_with_a_fractional_reward_has_paid()
    {
        _player.StartToIsland();
        var wood = Game.Settings.Resources.Wood;
        House.Match(out BuildingBalance house);
        // Twelve rewards of 2.5 add up to 30. Rounding each one would add 24 or 36, both outside
        // the range checked below.
        house.BuildLevels![0].RevenueResources["wood"] = new ResourceMeta("wood", wood, 2.5f);
        for (var stage = 0; stage < 12; stage++)
        {
            // Going back to level 1 lets the same stage be built and paid again.
            House.Set(new Level(1));
            Begin(seconds: 0);
            _player.Wait(0.2);
        }
        _player.Wait(4);
        Assert.InRange(Resource.GetValue(wood), 25, 35);
        Assert.True(Resource.GetEntity(wood).Match(out ResourceView shown));
        Assert.Equal(Resource.GetValue(wood), shown.Value);
    }

    [Fact]
    public void The_bubble_over_work_that_begins_comes_out_from_under_the_counters()
    {
        _player.StartIn(States.Owning("sticks", 6));
        _player.Tap(House);
        _player.WaitFor<UpgradeWindow>();
        _player.Wait(0.6);
        // Lowering the camera moves the house up the screen, towards the counters.
        Game.Camera!.MoveTo(Game.Camera.Object.Position - new Vector3(0, Game.Camera.Size / 2, 0), 0, null);
        _player.Press("gui/upgrade/hand_over");
        _player.WaitFor(() => House.Has<HasteBubble>(), atMost: 3);
        _player.Wait(1);
        Assert.True(House.Match(out HasteBubble bubble));
        Assert.True(bubble.Object.Gui!.WorldRect.Top < GamePlayer.Hud.Resources.GetRectTransform(Game.Settings.Resources.Energy).Gui!.WorldRect.Y);
    }

    /// <summary>As the building's window does it, once everything is paid.</summary>
    static void Begin(int seconds)
    {
        // A timer of zero seconds is over at once; the session must be there for it to finish.
        House.Remove<UpgradeCompletedGoal>();
        House.Add(new BuildSession());
        House.Add(new Timer(seconds));
    }
}
