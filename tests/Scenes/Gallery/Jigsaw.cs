/*
 * Shows the jigsaw event, from its icon and dialog to the finished picture, and the calendar of
 * daily gifts. The states set how far the player has come, and the cases add points or turn to a
 * tab.
 */
namespace TestScenes;

static class JigsawGallery
{
    /// <summary>
    /// Used by Collection and Finished, which can therefore share a game.
    /// </summary>
    static State Kept => States.JigsawsKept(28, 28, 19, 28, 28, 11);

    public static GalleryCase Icon => GalleryCase.Of<PuzzleEventGuiIcon>(States.Jigsaw(4), () => Game.PuzzleEvent.AddCheatPuzzlePoints(60));

    public static GalleryCase Crumbs => GalleryCase.Of<PuzzleDialog>(States.Jigsaw(0), player =>
    {
        // The points come first, so that the dialog opens with them.
        Game.PuzzleEvent.AddCheatPuzzlePoints(12);
        player.OpenJigsaw();
    });

    public static GalleryCase Picture => GalleryCase.Of<PuzzleDialog>(States.Jigsaw(13), player =>
    {
        player.OpenJigsaw();
        player.TurnJigsawTo(PuzzleDialog.PuzzleTab);
        player.TapJigsawChest(1);
        player.Wait(4);
    });

    public static GalleryCase Collection => GalleryCase.Of<PuzzleDialog>(Kept, () => PuzzleDialog.Open(PuzzleDialog.CollectionTab));

    public static GalleryCase Finished => GalleryCase.Of<PuzzleViewer>(Kept, () => PuzzleViewer.Open(PuzzleEvent.GetHomePictures()[1].Picture, PuzzleDialog.PuzzleTab, withFireworks: true))
        with
    { Seconds = 1.3 };
}

static class CalendarGallery
{
    /// <summary>
    /// With nine leaves torn the tenth day is next, which lies in the second week.
    /// </summary>
    public static GalleryCase SecondWeek => GalleryCase.Of<CalendarWindow>(States.LeavesTorn(9), () => Game.CalendarSystem.ActivateGift(cheat: false)) with { Seconds = 1 };
}
