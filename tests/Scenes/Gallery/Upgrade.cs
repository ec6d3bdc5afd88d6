/*
 * Shows UpgradeWindow and the bubble and dialogs around it, for a new player and for the
 * well-stocked one that Grown describes. Window opens on the first thing with the given id, which
 * has to stand on the current island clear of the fog, or Thing throws. It is looked up when the
 * case is played, after the state is passed on.
 */
namespace TestScenes;

static class UpgradeGallery
{
    static State Grown => States.AtLevel(30) + States.BuildingAtLevel("house", 4) + States.BuildingStanding("kitchen", 2) + States.BuildingStanding("simmer", 1)
        + States.Owning("brick", 16) + States.Owning("plank", 60) + States.Owning("coin", 90);

    public static GalleryCase Bubble => GalleryCase.Of<RestoreBubble>(States.NewPlayer, player => player.LookAt(GamePlayer.Thing("house")));

    public static GalleryCase Construction => Window(States.NewPlayer, "house");

    public static GalleryCase Restoring => Window(States.NewPlayer, "home_bell");

    public static GalleryCase Faster => GalleryCase.Of<UpgradeWindow>(Grown, () =>
    {
        var kitchen = GamePlayer.Thing("kitchen");
        // Set before the window opens, so that the kitchen already carries the completed goal when
        // it is handed over.
        kitchen.Set(new UpgradeCompletedGoal([1]));
        UpgradeWindow.Open(kitchen);
    });

    public static GalleryCase FiveThings => Window(Grown, "house");

    public static GalleryCase MoreEnergy => Window(Grown, "simmer");

    public static GalleryCase Recipe => GalleryCase.Of<UnlockResourceDialog>(Grown, () =>
        UnlockResourceDialog.Open(GamePlayer.Thing("kitchen"), ResourcesSettings.CreateResourceMeta("pepper_stew", 1)));

    public static GalleryCase NewerGame => GalleryCase.Of<WeakUpgradeDialog>(States.NewPlayer, () => SingletonWindowBehaviour.GetInstance<WeakUpgradeDialog>().Open());

    static GalleryCase Window(State state, string id) => GalleryCase.Of<UpgradeWindow>(state, () => UpgradeWindow.Open(GamePlayer.Thing(id)));
}
