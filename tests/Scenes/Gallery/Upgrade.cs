namespace TestScenes;

static class UpgradeGallery
{
    public static GalleryCase Bubble => GalleryCase.Of<RestoreBubble>(States.NewPlayer, player => player.LookAt(GamePlayer.Thing("house")));

    public static GalleryCase NewerGame => GalleryCase.Of<WeakUpgradeDialog>(States.NewPlayer, () => SingletonWindowBehaviour.GetInstance<WeakUpgradeDialog>().Open());
}
