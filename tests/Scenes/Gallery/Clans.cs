namespace TestScenes;

static class ClansGallery
{
    public static GalleryCase Answers => GalleryCase.Of<ClanResponceDialog>(States.NewPlayer, () => Game.Server.Help.Responses.Add(new object()));
}
