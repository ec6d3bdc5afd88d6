namespace TestScenes;

static class ClansGallery
{
    public static GalleryCase Answers => GalleryCase.Of<ClanResponceDialog>(States.NewPlayer, () => SingletonWindowBehaviour.GetInstance<ClanResponceDialog>().Open([]));
}
