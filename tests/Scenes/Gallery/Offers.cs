/*
 * Sets up the special offers, from pop-up dialogs to the bubble and the flask. The cases add one
 * offer to the Late state, and the player then waits for its dialog or opens it from the offers
 * panel.
 */
namespace TestScenes;

static class OffersGallery
{
    /// <summary>One level before the first offer, so that no other comes between.</summary>
    static State Late => States.AtLevel(18);

    public static GalleryCase OddLot => GalleryCase.Of<OffersDialog>(Late + States.OddLot("offer_chandler"), static player => player.Answer(GamePlayer.Hud.OffersPanel, "_specialOfferButton"));

    public static GalleryCase Crate => GalleryCase.Of<OfferBubble>(Late + States.OnColander, static player =>
    {
        States.ClearTheWay();
        // The dialog has to appear and be closed first, because the bubble is what remains of the
        // offer afterwards.
        player.WaitForOffer<OffersDialog>().Close();
    }) with
    { Seconds = 1.5 };

    public static GalleryCase Stall => GalleryCase.Of<MultiOfferDialog>(Late + States.Stall("stall_shed"), static player => player.WaitForOffer<MultiOfferDialog>());

    public static GalleryCase StallHalfSold => GalleryCase.Of<MultiOfferDialog>(Late + States.Stall("stall_house"), static player =>
    {
        player.Buy(GamePlayer.BuyButtonOf(player.WaitForOffer<MultiOfferDialog>()));
        player.TakePurchase();
        player.Wait(1);
        // Buying and taking the purchase leave the stall, so it is opened again from the panel to
        // show what is left.
        player.Answer(GamePlayer.Hud.OffersPanel, "_dailyOfferButton");
    }) with
    { Seconds = 3 };

    public static GalleryCase Flask => GalleryCase.Of<PiggyBankDialog>(Late + States.Flask(130), static player => player.WaitForOffer<PiggyBankDialog>());

    public static GalleryCase FlaskRules => GalleryCase.Of<PiggyBankDialog>(Late + States.Flask(131), static player => player.Answer(player.WaitForOffer<PiggyBankDialog>(), "_infoButton"))
        with
    { Intended = ["overlaps", "shade reaches beyond"] };

    /// <summary>
    /// Takes the timer off the offer itself, so the dialog is shown without waiting for the time to
    /// run out.
    /// </summary>
    public static GalleryCase FlaskCooling => GalleryCase.Of<PiggyBankDialog>(Late + States.Flask(310), static _ => OffersSystem.GetOfferEntity<PiggyBankTag>().Remove<Timer>());

    /// <summary>
    /// Really buys the flask through its button, as the reward window follows the purchase.
    /// </summary>
    public static GalleryCase FlaskOpened =>
        GalleryCase.Of<PiggyBankRewardWindow>(Late + States.Flask(400), static player => player.Buy(GamePlayer.BuyButtonOf(player.WaitForOffer<PiggyBankDialog>()))) with { Seconds = 5 };
}
