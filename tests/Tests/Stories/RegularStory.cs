/*
 * Lets a StoryPlayer play on from a prepared state, coming back again and again until a quest is
 * done or a chest is counted, with a limit on the lull passed along each time. What was reached is
 * then read from the quests, the diary or the running game.
 */
namespace Tests;

/// <summary>A little of what "tools/story end" plays whole. The games were saved by an earlier build, as a player's are.</summary>
public sealed class RegularStory
{
    [Theory]
    [InlineData(12, "a_gap")]
    [InlineData(40, "if_youre_stopping")]
    public void A_saved_game_is_played_on_day_after_day(int level, string quest)
    {
        using var player = new StoryPlayer(States.PlayedTo(level));
        Assert.Equal(level, StoryPlayer.Level);
        // A quest that was done beforehand would meet the condition without any play.
        Assert.False(StoryPlayer.IsDone(quest));
        player.ComeBackUntil(() => StoryPlayer.IsDone(quest), longestLull: 3);
    }

    [Fact]
    public void He_follows_the_gravy_boats_invitation_and_plays_it_to_its_last_chest()
    {
        using var player = new StoryPlayer(States.PlayedTo(12));
        player.ComeBackUntil(() => player.Diary.Counts.ContainsKey(StoryPlayer.LastChest), longestLull: 2);
        Assert.True(StoryPlayer.IsDone("an_island_going_past") && StoryPlayer.IsDone("close_supervision"));
    }

    [Fact]
    public void With_a_server_he_gathers_crumbs_and_tears_leaves_off_on_his_way()
    {
        using var player = new StoryPlayer(States.PlayedTo(12) with { IsOnline = true });
        player.ComeBackUntil(() => StoryPlayer.IsDone("a_gap"), longestLull: 3);
        // Play stops at the quest, so both must have moved on by then as a by-product of it.
        Assert.True(Game.PuzzleEvent.CurrentPoints > 0 && Game.CalendarSystem.GetCalendarProgress().GiftIndex > 0);
    }
}
