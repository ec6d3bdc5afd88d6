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
        Assert.False(StoryPlayer.IsDone(quest));
        player.ComeBackUntil(() => StoryPlayer.IsDone(quest), longestLull: 3);
    }
}
