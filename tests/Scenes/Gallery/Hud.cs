namespace TestScenes;

static class HudGallery
{
    public static GalleryCase FirstView => GalleryCase.Of<FieldGUI>(States.NewPlayer, () => { });

    public static GalleryCase PassingMessage => GalleryCase.Of<PopupMessage>(States.NewPlayer, player => player.Escape());

    public static GalleryCase HoldRing => GalleryCase.Of<HoldGui>(States.NewPlayer, player => player.Grip(GamePlayer.Thing("altar")));

    public static GalleryCase Placing => GalleryCase.Of<ConfirmGui>(States.NewPlayer, player => player.Hold(GamePlayer.Thing("altar")));
}
