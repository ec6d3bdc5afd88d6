using static TestScenes.GamePlayer;

namespace Tests;

/// <summary>Games that earlier versions of the program have saved keep what they had, and their story goes on.</summary>
public sealed class OldSaveStory
{
    static (int Level, int Wood, int Crystals) Standing =>
        (StoryPlayer.Level, Resource.GetValue(Game.Settings.Resources.Wood), Resource.GetValue(Game.Settings.Resources.Hard));

    /// <summary>That version had another map of Kettle and no quests. The house is being built; the table was moved, and goes back to its site.</summary>
    [Fact]
    public void A_game_from_before_the_story_begins_it()
    {
        using var player = new StoryPlayer(States.Kept("old_before_the_story") + States.Online);
        Assert.Equal((1, 7, 15), Standing);
        Assert.True(Thing("altar").Match(out Position table));
        Assert.Equal(new Cell(16, 16), table.Value);
        Assert.True(Thing("house").Has<BuildSession>());

        player.PlayUntil(() => StoryPlayer.Level >= 9, TimeSpan.FromMinutes(120));
    }

    /// <summary>That version had no server, and its story ended here. The mill is at work.</summary>
    [Fact]
    public void A_game_from_the_end_of_the_first_hour_sails_on()
    {
        using var player = new StoryPlayer(States.Kept("old_first_hour") + States.Online);
        Assert.Equal((9, 20, 96), Standing);
        Assert.True(StoryPlayer.IsDone("one_chair_fewer"));
        Assert.Single(Things("guest_dunya"));

        player.PlayUntil(() => StoryPlayer.IsDone("registered_puddles"), TimeSpan.FromMinutes(120));
    }
}
