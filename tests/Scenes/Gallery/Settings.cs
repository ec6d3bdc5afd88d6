namespace TestScenes;

static class SettingsGallery
{
    public static GalleryCase Options => GalleryCase.Of<SettingsDialog>(States.NewPlayer, () => Game.FieldView!.Gui!.OnSettingsClick());

    public static GalleryCase OtherSavedGame => GalleryCase.Of<SelectUserDialog>(States.NewPlayer, () =>
        SingletonWindowBehaviour.GetInstance<SelectUserDialog>().Open([new(new(12, 40, Time.UtcNow, Game.HomeIslandName), "1234-5678-9012")]));

    public static GalleryCase Language => GalleryCase.Of<LanguageDialog>(States.NewPlayer, player =>
    {
        Options.Open(player);
        player.Answer(player.WaitFor<SettingsDialog>(), "changeLanguageButton");
    });
}
