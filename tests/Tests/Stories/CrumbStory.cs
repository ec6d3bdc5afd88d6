/*
 * Tests when the island "crumb" opens and when its things come back. The first test applies level
 * and bell in turn and asks for the island's state after each step. The second opens the island
 * through the same start check, takes one thing there and counts what is left on later visits.
 */
namespace Tests;

/// <summary>The daily island: it opens beside the story, never ends, and has everything again the next day.</summary>
public sealed class CrumbStory : PlayerTest
{
    [Fact]
    public void It_opens_at_its_level_once_the_first_bell_has_rung_and_leaves_the_story_where_it_is()
    {
        _player.StartIn(States.ReadyToSail + States.AtLevel(10));
        // Level 10 without the bell is not enough, and below neither is the bell at level 9. Only
        // both together open it.
        Assert.False(IsOpen());
        (States.AtLevel(9) + States.BellRung(3)).Apply();
        Assert.False(IsOpen());
        States.AtLevel(10).Apply();
        Assert.True(IsOpen());
        Assert.Equal(States.FirstIsland, Game.IslandsController.activeStoryIsland.Name);

        static bool IsOpen()
        {
            Game.IslandsController.CheckStartCondition();
            return Game.IslandsController.TryGetIsland("crumb", out var crumb) && crumb.Meta!.State == IslandState.Active;
        }
    }

    [Theory]
    [InlineData("tide_gift", "wood", 3)]
    [InlineData("crumb_weed", "grass", 3)]
    [InlineData("crumb_shell", "stones", 3)]
    public void What_is_taken_pays_and_is_back_after_twenty_hours_away(string kind, string good, int count)
    {
        // The good starts at 0 so that the amount held later is exactly the reward. The start
        // check stands last because it needs the level and the bell to be in place.
        _player.StartIn(States.ReadyToSail + States.AtLevel(10) + States.BellRung(3) + States.Owning(good, 0)
            + new State("Crumb started", static () => Game.IslandsController.CheckStartCondition()));
        _player.SailTo("crumb");
        var atFirst = GamePlayer.Things(kind).Count();
        _player.Clear(GamePlayer.Things(kind).First());
        _player.Wait(2);
        Assert.Equal((count, 3), (Held(good), Held("experience")));

        // The hours add up over both calls: 19 are too few, one more makes 20. The visit in
        // between must not start the time again.
        Assert.Equal(atFirst - 1, CountAfter(hours: 19));
        Assert.Equal(atFirst, CountAfter(hours: 1));

        int CountAfter(int hours)
        {
            _player.SailTo(Game.HomeIslandName);
            _player.ComeBackAfter(TimeSpan.FromHours(hours), killed: false);
            _player.Wait(2);
            _player.SailTo("crumb");
            _player.Wait(1);
            return GamePlayer.Things(kind).Count();
        }
    }
}
