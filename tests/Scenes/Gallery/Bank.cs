namespace TestScenes;

static class BankGallery
{
    public static GalleryCase Choice => GalleryCase.Of<BankDialog>(States.Online, player => player.OpenBank());

    public static GalleryCase Everything => GalleryCase.Of<BankDialog>(States.Online, player => player.OpenBank(everything: true));

    public static GalleryCase LastShelf => GalleryCase.Of<BankDialog>(States.Online, player =>
        player.OpenBank(everything: true).Object.GetInChildren<ScrollView>()!.VerticalFraction = 0);

    public static GalleryCase Question => GalleryCase.Of<StoreSheet>(States.Online + new State("asked by the store", static () => { }), player =>
    {
        player.OpenBank();
        player.Tap(GamePlayer.ButtonOfPack("pack2"));
    });
}
