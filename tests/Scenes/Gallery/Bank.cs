/*
 * Shows the bank's dialog in several positions, and the sheet that a tap on one of its packs
 * brings up. Each case starts online and enters through OpenBank; what it does there runs only
 * when GalleryVisit opens it, not when the property is read.
 */
namespace TestScenes;

static class BankGallery
{
    public static GalleryCase Choice => GalleryCase.Of<BankDialog>(States.Online, player => player.OpenBank());

    /// <summary>Packs of four and of five things.</summary>
    public static GalleryCase Backs => GalleryCase.Of<BankDialog>(States.Online, player =>
    {
        var bank = player.OpenBank(everything: true);
        bank.Object.GetInChildren<ScrollView>()!.VerticalFraction = 0.2f;
        foreach (var card in bank.Object.GetAllInChildren<BankDialogItem>())
            card.OnInfoClick();
        // This second comes on top of the 0.7 seconds that every case waits by default.
        player.Wait(1);
    });

    public static GalleryCase Everything => GalleryCase.Of<BankDialog>(States.Online, player => player.OpenBank(everything: true));

    public static GalleryCase LastShelf => GalleryCase.Of<BankDialog>(States.Online, player =>
        player.OpenBank(everything: true).Object.GetInChildren<ScrollView>()!.VerticalFraction = 0);

    /// <summary>
    /// The added state has an empty action, so all it brings is a name, and GalleryVisit shares a
    /// game only between equal state names.
    /// </summary>
    public static GalleryCase Question => GalleryCase.Of<StoreSheet>(States.Online + new State("asked by the store", static () => { }), player =>
    {
        player.OpenBank();
        player.Tap(GamePlayer.ButtonOfPack("pack2"));
    });
}
