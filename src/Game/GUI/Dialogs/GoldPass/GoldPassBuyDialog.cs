/*
 * Fills the perk texts from the balance and queues the offer, provided that the store is open;
 * otherwise the player is only told that it is closed. Buying goes through the inherited Purchase.
 */
namespace VazuZududuv;

/// <summary>Offers the pass with its perks. It stays open until the purchase has gone through.</summary>
public class GoldPassBuyDialog : GoldPassOfferDialog
{
    [Field] Label getEnergyText = null!, addSlotText = null!, boostEnergyText = null!, maxEnergyText = null!, boostPandoraText = null!;

    public static void Open()
    {
        if (Game.IAP.IsOpen)
            SingletonWindowBehaviour.GetInstance<GoldPassBuyDialog>().OpenInternal();
        else
            IAP.SayClosed();
    }

    void OpenInternal()
    {
        getEnergyText.Text = GoldPassDialog.Perk("gui/goldpassbuy/text1", Design.EnergyAdd);
        boostEnergyText.Text = GoldPassDialog.Perk("gui/goldpassbuy/text2", Design.EnergyBoost);
        maxEnergyText.Text = GoldPassDialog.Perk("gui/goldpassbuy/text3", Design.EnergyMax);
        // This perk has no amount to insert, so it is read without Perk, unlike the other four.
        addSlotText.Text = Strings.Get("gui/goldpassbuy/text4");
        boostPandoraText.Text = GoldPassDialog.Perk("gui/goldpassbuy/text5", Design.PandoraBoost);
        ShowOffer();
        Enqueue(WindowPriority.OnTop);
        Analytics.DialogOpen("season_pass_buy", "");
    }

    protected override void OnBuy() => Purchase("");
}
