/*
 * Lets StoryPlayer follow the hints until the given quest is done, within three minutes, and looks
 * in its diary for the merchant's reward window.
 */
namespace Tests;

/// <summary>The quests that ask for a deal, played by hints alone.</summary>
public sealed class MerchantQuestStory
{
    [Theory]
    [InlineData("second_helping", 8)]
    [InlineData("bad_teapot_price", 11)]
    public void The_hint_leads_to_the_merchant_and_his_gift_ends_the_quest(string quest, int level)
    {
        // With the other quests marked as done, the hints can only serve the one under test.
        var others = new State("no other quest", () =>
        {
            foreach (var other in Game.Quests.Definitions.Where(other => other.ID != quest))
                Game.Quests.SetQuestDone(other.Guid);
        });
        using var player = new StoryPlayer(others + States.MerchantsIn(level) + States.StoryToldUpTo(quest) + States.LessonsGiven
            + States.Owning("storage_capacity", 2000) + States.WithWares(60));
        player.PlayUntil(() => StoryPlayer.IsDone(quest), TimeSpan.FromMinutes(3));
        Assert.Contains(nameof(MerchantRewardDialog), player.Diary.ToString());
    }
}
