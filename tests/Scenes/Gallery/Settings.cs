namespace TestScenes;

static class SettingsGallery
{
    public static GalleryCase Options => GalleryCase.Of<SettingsDialog>(States.NewPlayer, () => Game.FieldView!.Gui!.OnSettingsClick());

    public static GalleryCase Language => GalleryCase.Of<LanguageDialog>(States.NewPlayer, player =>
    {
        Options.Open(player);
        player.Answer(player.WaitFor<SettingsDialog>(), "changeLanguageButton");
    });
}
