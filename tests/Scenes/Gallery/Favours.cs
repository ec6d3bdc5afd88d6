/*
 * Shows the favours' dialog after three favours have been advanced and the first of them
 * collected.
 */
namespace TestScenes;

static class FavoursGallery
{
    public static GalleryCase UnderWay => GalleryCase.Of<SideQuestsDialog>(States.BoundForFavours, player =>
    {
        // Sails only from home, as a shared game may already be there.
        if (Game.CurrentWorldType == WorldType.Home)
            player.SailTo("saucer");
        States.AdvanceFavour(0);
        States.AdvanceFavour(1);
        States.AdvanceFavour(2, 7);
        player.Wait(0.2);
        SideQuests.Collect(Game.SideQuests.GetQuests()[0]);
        player.OpenFavours();
    });
}
