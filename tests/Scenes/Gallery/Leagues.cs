/*
 * Shows the league's button, its dialogs and its prize. The score and the rivals in the state
 * decide what the button looks like and what a tap on it opens.
 */
namespace TestScenes;

static class LeaguesGallery
{
    /// <summary>
    /// The player's 340 falls between the rivals' 390 and 310, which makes the eighth place of
    /// nine.
    /// </summary>
    static State Crowded => States.Contestant(340)
        + States.Rivals(("Wrenna", 1820), ("Bartholomew Crumb", 1204), ("Odile", 960), ("Pim", 815), ("Marzipan", 602), ("Tobbe", 455), ("Quince", 390), ("Lark", 310));

    public static GalleryCase Button => GalleryCase.Of<CompetitionButton>(States.Contestant(180), static () => { });

    /// <summary>
    /// The same tap opens the qualification with 180 points and the table with 340.
    /// </summary>
    public static GalleryCase Qualification => GalleryCase.Of<LeagueQualificationDialog>(States.Contestant(180), TapButton);

    public static GalleryCase ButtonWithPlace => GalleryCase.Of<CompetitionButton>(Crowded, static () => { });

    public static GalleryCase Table => GalleryCase.Of<LeagueTableDialog>(Crowded, TapButton) with { Intended = ["overlaps"] };

    public static GalleryCase TableAlone => GalleryCase.Of<LeagueTableDialog>(States.Contestant(340), TapButton) with { Intended = ["overlaps"] };

    public static GalleryCase MovedUp => GalleryCase.Of<LeagueUpdateDialog>(States.AtLevel(16), static () => LeagueUpdateDialog.Open(2, null)) with { Seconds = 1.5 };

    /// <summary>
    /// The reward is read from the game's own balance, so the picture follows it.
    /// </summary>
    public static GalleryCase Prize => GalleryCase.Of<CompetitionRewardWindow>(States.AtLevel(16), static () => SingletonWindowBehaviour.GetInstance<CompetitionRewardWindow>()
        .Open(Game.BalanceManager.IslandsBalance.GetDescription("IslandEventLeague_3")!.RatingRewardList[0].Reward, 1, WindowPriority.Low)) with
    { Seconds = 3, IsStaged = true };

    static void TapButton(GamePlayer player) => player.Tap(GamePlayer.Hud.CompetitionButton);
}
