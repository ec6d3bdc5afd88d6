/*
 * Fills an offer window from the running pass and starts its purchase. The derived dialog calls
 * ShowOffer before it queues itself, and its OnBuy can pass a preset name to Purchase. While the
 * window is open, OnFrame watches the timer that ShowOffer started.
 */
namespace VazuZududuv;

/// <summary>What both offers of the pass show: the keepsake, what comes with it, the time left and the price.</summary>
public abstract class GoldPassOfferDialog : WindowBehaviour
{
    [Field] EntityImage decorImage = null!;
    [Field] Label decorText = null!, priceText = null!;
    [Field] SceneObject rewardTransform = null!;
    [Field] ResourceCountGui rewardTemplate = null!;
    [Field] Button buyButton = null!;
    [Field] TimeGui endTime = null!;

    protected static Balance.GoldPass Design => Game.BalanceManager.GoldPass;

    protected override void OnCreated() => buyButton.Init(OnBuy, addDefaultSound: true);

    protected void ShowOffer()
    {
        priceText.Text = Game.IAP.GetPriceText(Design.InApp, Design.Price);
        // Without a running pass only the price is new.
        if (!Game.HomeWorld.Singleton.Match(out GoldPass pass))
            return;
        endTime.Init(pass.EndTime, true);
        var items = pass.GoldPassFinalReward.Items;
        // Order matters here: the first item is the keepsake, and the slots below take the rest
        // from the second on.
        var decor = items.Keys.FirstOrDefault() ?? "";
        decorImage.Init(decor);
        decorText.Text = Strings.Name(decor);
        rewardTransform.Fill(rewardTemplate, items.Values.Skip(1), static (slot, item) => slot.Initialize(item, needX: false));
    }

    /// <summary>The season that it offers is over.</summary>
    protected override void OnFrame()
    {
        if (endTime.IsEnd)
            Close();
    }

    protected abstract void OnBuy();

    /// <summary>
    /// Without a pass the time left goes in as zero.
    /// </summary>
    protected static void Purchase(string preset) => Game.IAP.Purchase(
        Design.InApp, new PurchaseInfo(preset, Game.HomeWorld.Singleton.Match(out GoldPass pass) ? pass.EndTime - Game.GetServerTime() : TimeSpan.Zero, ""));
}
