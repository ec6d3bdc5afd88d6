/*
 * Plays a whole island through StoryPlayer, from a state summed up out of many smaller ones and
 * ending in a landing. Each test plays until the last quest is done, with a limit of 40 minutes,
 * and then searches the player's diary for what must have come up on the way.
 */
using VazuZududuv.Tutorial;

namespace Tests;

/// <summary>One island from the landing to its bell, played by hints alone. What home would send is in the boat already.</summary>
public sealed class IslandVisitStory
{
    [Theory]
    [InlineData("saucer", 9, "registered_puddles", "bring_it", "teaspoon")]
    [InlineData("ladle", 14, "the_last_word", "one_bell_two_ropes", "teaspoon saucer")]
    public void The_hints_lead_through_all_quests_and_lessons_to_the_bell(string island, int level, string first, string last, string before)
    {
        var state = States.StoryToldUpTo(first) + States.AtLevel(level) + States.LessonsGiven + States.FirstEventOver;
        // The first island is skipped and the visited one added. For ladle, "teaspoon saucer"
        // gives two rounds, saucer and ladle, each ringing a bell before the unlocking; for saucer
        // there is one.
        foreach (var next in before.Split(' ').Skip(1).Append(island))
            state = state + States.BellRung(3) + States.Unlocked(next);
        using var player = new StoryPlayer(state + States.Owning("energy", 2000) + States.Owning("storage_capacity", 2000) + States.Owning("plank", 20) + States.Owning("rope", 8)
            + new State("landed", () => Game.ToIslandView(island)));

        player.PlayUntil(() => StoryPlayer.IsDone(last), TimeSpan.FromMinutes(40));
        Assert.True(Game.IslandsController.IsIslandReadyToFinish(island));
        var lessons = Assets.LoadFolder<TutorialSettings>("Tutorials").Where(lesson => lesson.IslandName == island && lesson.Enabled);
        // Reaching the bell isn't enough: each tutorial step of the island's enabled lessons must
        // appear in the diary.
        Assert.All(lessons.SelectMany(lesson => lesson.Actions.OfType<Tutorial>()), step => Assert.Contains(step.Id, player.Diary.ToString()));
    }

    [Fact]
    public void One_who_says_no_to_every_offer_finds_his_way_all_the_same()
    {
        using var player = new StoryPlayer(States.StoryToldUpTo("registered_puddles") + States.AtLevel(9) + States.LessonsGiven + States.BellRung(3) + States.Unlocked("saucer")
            + States.Owning("energy", 2000) + States.Owning("storage_capacity", 2000) + States.Owning("plank", 20) + States.Owning("rope", 8)
            + new State("landed", () => Game.ToIslandView("saucer")) + States.Offered with { Play = Arrive } + States.Flask(0) + States.Stall("stall_shed"));

        player.PlayUntil(() => StoryPlayer.IsDone("bring_it"), TimeSpan.FromMinutes(40));
        // Proves that both offers really came up, so there was something to refuse.
        Assert.All([nameof(PiggyBankDialog), nameof(MultiOfferDialog)], window => Assert.Contains(window, player.Diary.ToString()));

        static void Arrive(GamePlayer player) => player.WaitFor(() => Game.CurrentWorld.Name == "saucer" && Game.Gui is { LoadingAlpha: 0 });
    }
}
