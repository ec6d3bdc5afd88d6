/*
 * Opens the cheat panel and the panels behind its buttons. All are staged, so no game is played on
 * from them.
 */
namespace TestScenes;

static class CheatsGallery
{
    static State Late => States.AtLevel(18);

    public static GalleryCase Panel => GalleryCase.Of<CheatPanel>(Late, static () => Game.Gui!.CheatPanel.Show()) with { IsStaged = true };

    public static GalleryCase Quests => Of<CheatQuestPanel>("_questsButton");

    public static GalleryCase Ads => Of<CheatAdvertisingPanel>("_advertising");

    public static GalleryCase Offers => Of<OfferCheatPanel>("_offerButton");

    public static GalleryCase Islands => Of<CheatIslandsPanel>("_islandButton");

    /// <summary>
    /// T must be the panel that this button opens, or GalleryVisit finds no subject and throws.
    /// </summary>
    static GalleryCase Of<T>(string button) where T : Behaviour => GalleryCase.Of<T>(Late, player => player.Cheat(button)) with { IsStaged = true };
}
