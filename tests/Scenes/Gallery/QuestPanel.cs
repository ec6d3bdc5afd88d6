/*
 * Sets up the quest panel and its tooltip with chosen quests started. Read lets the talking finish
 * and then opens the tooltip of one quest.
 */
namespace TestScenes;

static class QuestPanelGallery
{
    static State Busy => States.AtLevel(8) + States.QuestsStarted("something_hot", "all_four_arms", "overdue", "mud_with_prospects");

    public static GalleryCase Goals => GalleryCase.Of<QuestTooltip>(Busy, player => Read(player, "mud_with_prospects"));

    public static GalleryCase Finished => GalleryCase.Of<QuestTooltip>(Busy, player =>
    {
        Read(player, "all_four_arms");
        // The goals are reached while the tooltip is already open, so the picture shows it turning
        // to finished.
        States.ReachGoals("all_four_arms");
    }) with
    { Seconds = 1.5, Intended = ["_doneHighlight", "_doneRays"] };

    public static GalleryCase MoreThanFit => GalleryCase.Of<QuestPanel>(
        States.AtLevel(8) + States.QuestsStarted("jack_lets_go", "man_of_turnips", "the_long_table", "a_good_masher", "three_at_table", "the_gherkin", "one_round_fox"),
        player => Read(player, "jack_lets_go"));

    static void Read(GamePlayer player, string quest)
    {
        player.Listen();
        player.Wait(4);
        // The quest must already have its item in the panel, so the state has to start it.
        GamePlayer.ItemOf(quest)!.ShowTooltip();
    }
}
