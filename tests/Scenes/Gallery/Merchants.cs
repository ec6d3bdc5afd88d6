/*
 * Sets up the merchants' dialogs, the timer between visits and the ship at its berth. Two shared
 * states feed the cases, Both at level 17 with few wares and Rich at level 28 with many. Trading
 * opens a merchant and hands over a number of deals, while the remaining cases drive the player
 * themselves.
 */
namespace TestScenes;

static class MerchantsGallery
{
    static State Both => States.MerchantsIn(17) + States.WithWares(8) + States.Owning("hard", 125);

    static State Rich => States.MerchantsIn(28) + States.WithWares(90);

    public static GalleryCase Ship => Trading<MerchantDialog>(Both, MerchantType.Ship, deals: 2);

    public static GalleryCase NextGift => Trading<MerchantDialog>(Both, MerchantType.Ship, deals: 0) with { Seconds = 1 };

    public static GalleryCase LongCourse => Trading<MerchantDialog>(Rich, MerchantType.Ship, deals: 4);

    /// <summary>
    /// This `with` is applied after the one inside Trading, so 0.6 replaces the usual 3.5 seconds
    /// and catches an earlier moment.
    /// </summary>
    public static GalleryCase Farewell => Trading<MerchantDialog>(Rich, MerchantType.Ship, deals: 8) with { Seconds = 0.6, Intended = ["overlaps"] };

    public static GalleryCase Tia => Trading<MerchantTiaDialog>(Both, MerchantType.Tia, deals: 1);

    public static GalleryCase Rules => GalleryCase.Of<MerchantDialog>(Both, player => player.Answer(player.OpenMerchant(MerchantType.Ship), "_infoButton"))
        with
    { Intended = ["overlaps", "shade reaches beyond"] };

    public static GalleryCase Reward => GalleryCase.Of<MerchantRewardDialog>(Rich, player =>
    {
        player.HandOver(player.OpenMerchant(MerchantType.Ship));
        var dialog = player.WaitFor<MerchantRewardDialog>();
        // Lets the reward window play for two seconds before it is pressed, so the picture shows
        // what follows the press.
        player.Wait(2);
        player.Answer(dialog, "_selfButton");
    }) with
    { Seconds = 2.5, Intended = ["overlaps Button _backButton"] };

    public static GalleryCase Timer => GalleryCase.Of<MerchantTimer>(Rich, player => player.TradeWith(MerchantType.Ship)) with { Seconds = 1.5 };

    public static GalleryCase TimerOverWork => GalleryCase.Of<MerchantTimer>(Rich, player =>
    {
        player.TradeWith(MerchantType.Ship);
        // Applied after the trade, so that the port already has the merchant's timer when the
        // building work begins.
        States.BeingEnlarged("port", 9000).Apply();
    }) with
    { Seconds = 1.5 };

    public static GalleryCase Berth => GalleryCase.Of<MerchantShip>(Both, player =>
    {
        Game.Camera!.MoveTo(GamePlayer.Thing("port"), 0.1f, null);
        // The camera move is started with 0.1, and the wait then leaves time for the ship to be
        // seen in its place.
        player.Wait(4);
    }) with
    { Intended = ["Nothing of it can be seen"] };

    /// <summary>
    /// T must be the dialog that this type of merchant opens, as with MerchantTiaDialog for Tia;
    /// zero deals leaves the offers untouched.
    /// </summary>
    static GalleryCase Trading<T>(State state, MerchantType type, int deals) where T : MerchantOfferDialog =>
        GalleryCase.Of<T>(state, player => player.HandOver(player.OpenMerchant(type), deals)) with { Seconds = 3.5 };
}
