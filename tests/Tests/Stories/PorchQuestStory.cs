/*
 * Follows one quest from the shop to the end of the first game. The porch is bought, then built in
 * rounds of paying and waiting, and one game is played. HearOut clears the talk before and after,
 * so that no dialogue stands in the way.
 */
namespace Tests;

/// <summary>The way to the first game of dominoes, as the story leads it.</summary>
public sealed class PorchQuestStory
{
    static Entity Building => GamePlayer.Thing("match3");

    [Fact]
    public void The_porch_comes_from_the_shop_and_its_first_game_ends_its_quest()
    {
        const string quest = "both_sides_of_the_board";
        using var player = new GamePlayer { FollowsTheStory = true };
        player.StartIn(States.AtLevel(16) + States.QuestsStarted(quest));
        HearOut();
        player.Pick("match3");
        player.Decide("ok");
        // One round for each building stage: supply the goods, hand them over, and let two hours
        // pass for the work.
        while (Building.Has<BuildStage>())
        {
            States.ReadyFor("match3").Apply();
            player.Wait(1);
            if (GamePlayer.Find<UpgradeWindow>() == null)
                player.Tap(Building);
            // Presses until the window closes by itself, so the number of goods needn't be known.
            for (var site = player.WaitFor<UpgradeWindow>(); site.IsOpen; player.Wait(0.5))
                player.Answer(site, "_useTransform");
            player.ComeBackAfter(TimeSpan.FromHours(2));
            player.Wait(5);
        }

        player.PlayDominoes();
        HearOut();
        Assert.True(Game.Quests.IsQuestCompleted(States.QuestOf(quest).Guid));
        Assert.Equal(10, Resource.GetValue(Game.Settings.Resources.Popularity));
        Assert.Empty(player.Errors);

        void HearOut()
        {
            player.Wait(3);
            if (Game.Quests.QuestDialogQueue.HasQuestDialog())
                player.Listen();
        }
    }
}
