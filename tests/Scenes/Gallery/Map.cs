namespace TestScenes;

static class MapGallery
{
    public static GalleryCase IslandBeginsAnew => GalleryCase.Of<IslandVersionDialog>(States.NewPlayer, () =>
        SingletonWindowBehaviour.GetInstance<IslandVersionDialog>().Show(RewardsGallery.Reward, new Island("teaspoon")));
}
