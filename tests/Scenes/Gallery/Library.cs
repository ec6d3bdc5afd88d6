/*
 * Shows the library from one shared state at level 13, looked at for its bubble and tapped for its
 * dialog.
 */
namespace TestScenes;

static class LibraryGallery
{
    static State Reader => States.AtLevel(13) + States.BuildingStanding("library", 1);

    public static GalleryCase Bubble => GalleryCase.Of<LibraryBubble>(Reader, player => player.LookAt(GamePlayer.Thing("library")));

    public static GalleryCase Pages => GalleryCase.Of<LibraryDialog>(Reader, player => player.Tap(GamePlayer.Thing("library")));
}
