/*
 * Sets up the sluice puzzle, the parcel and the wheel at chosen moments. The player taps the thing
 * on the field that opens the game and then plays as far as the picture needs. Swipe and Choose
 * hold the steps that several cases share.
 */
namespace TestScenes;

static class MiniGamesGallery
{
    public static GalleryCase SwipeFirstBoard => Swipe(1, "");

    public static GalleryCase SwipeLesson => GalleryCase.Of<Teacher>(States.SluiceWithBoard(1), static player =>
    {
        player.Tap(GamePlayer.Thing("sluice_middle"));
        player.Wait(0.7);
        // Starts the lesson directly once the puzzle has had 0.7 seconds to open, rather than
        // waiting for the tutorial to reach it.
        Game.Tutorial!.MiniGameSwipe!.Start();
    }) with
    { Seconds = 1.5, Intended = ["Image characterImage"] };

    public static GalleryCase SwipeHalfway => Swipe(6, "URDLURUDLD");

    public static GalleryCase SwipeSolved => Swipe(2, "RDL") with { Seconds = 2 };

    public static GalleryCase ParcelFree => GalleryCase.Of<PandoraBoxWindow>(States.ParcelOffice(1), static player => player.Tap(GamePlayer.Thing("pandora_box")));

    public static GalleryCase ParcelOnSale => GalleryCase.Of<PandoraBoxWindow>(States.ParcelOffice(2), static player =>
    {
        // The first parcel is opened and given two seconds to finish, so that the second tap finds
        // the next one, on sale.
        player.OpenParcel();
        player.Wait(2);
        player.Tap(GamePlayer.Thing("pandora_box"));
    });

    /// <summary>
    /// Same steps as ParcelUnpacked, which differs only in its time: 1.9 seconds catches the parcel
    /// before it opens, 4.4 after.
    /// </summary>
    public static GalleryCase ParcelRattling => GalleryCase.Of<PandoraBoxReward>(States.ParcelOffice(1), Choose) with { Seconds = 1.9 };

    public static GalleryCase ParcelUnpacked => GalleryCase.Of<PandoraBoxReward>(States.ParcelOffice(1), Choose) with { Seconds = 4.4 };

    public static GalleryCase Wheel => GalleryCase.Of<RouletteWindow>(States.IceArguedWith(26) + States.Owning("energy", 40), static player =>
    {
        player.Tap(GamePlayer.Thing("stubborn_ice"));
        player.Spin();
    });

    /// <summary>
    /// The moves are played on the given board after a pause for opening; an empty string leaves
    /// the board as it was dealt.
    /// </summary>
    static GalleryCase Swipe(int board, string moves) => GalleryCase.Of<MiniGameSwipeDialog>(States.SluiceWithBoard(board), player =>
    {
        player.Tap(GamePlayer.Thing("sluice_middle"));
        player.Wait(0.7);
        player.Swipe(moves);
    });

    static void Choose(GamePlayer player)
    {
        player.Tap(GamePlayer.Thing("pandora_box"));
        player.Tap(player.WaitFor<PandoraBoxSlot>());
    }
}
