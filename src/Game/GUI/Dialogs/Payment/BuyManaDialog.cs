/*
 * Offers energy packs on cards and, in a drawer, a smaller path to energy through an ad. Open
 * fills the cards from the balance and queues the window, then OnOpen deals them out and sets up
 * the drawer. The cards do their own selling, while the ad button leads through ShowAdvertising to
 * OnAdWatched, which pays out and saves.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Sells energy. When there is an ad to watch, a drawer below offers some for nothing.</summary>
public class BuyManaDialog : WindowBehaviour
{
    const AdvertisingPlacementType Placement = AdvertisingPlacementType.BuyEnergyPanel;

    [Field] List<BuyResourceDialogItem> slots = [];
    [Field] Button _questionMarkButton = null!;
    [Field] SceneObject energyAdsPanel = null!;
    [Field] Button energyAdsPanelButton = null!;
    [Field] Label energyAdsAmountText = null!;

    static int AdsReward => Game.BalanceManager.Settings.BuyEnergyAdsReward;

    protected override void OnCreated()
    {
        _questionMarkButton.Init(OnQuestionMarkButtonClick, addDefaultSound: true);
        energyAdsPanelButton.Init(OnAdsButtonClick, addDefaultSound: true);
    }

    public void Open()
    {
        var packs = Game.BalanceManager.EnergyBalance.Select(static pair => (pair.Value.EnergyToGet, pair.Value.CrystalCost));
        BuyResourceDialogItem.Fill(slots, BuyResourceDialogItem.Energy, Game.Settings.Resources.Energy, packs, null);
        Enqueue(WindowPriority.OnTop);
    }

    protected override void OnOpen()
    {
        Motion.Deal(slots);
        InitEnergyAdsPanel();
    }

    public void InitEnergyAdsPanel()
    {
        energyAdsPanel.Active = Game.AdvertisingManager.GetPlacementState(Placement, out _, true).IsAvailable();
        energyAdsAmountText.Text = "+" + Strings.Number(AdsReward);

        var (drawer, button) = (energyAdsPanel.Gui!, energyAdsPanelButton.Object.Gui!);
        // Both are the layout's resting values and must be read before the drawer is folded and
        // the button shaken.
        var (pulledOut, rest) = (drawer.OffsetMin.Y, button.AnchoredPosition);
        // Folds the drawer to no height by raising its lower edge to the upper one. With offsets
        // of -120 and 0, it starts at 0 and slides down to -120.
        drawer.OffsetMin = drawer.OffsetMin with { Y = drawer.OffsetMax.Y };
        this.To(() => drawer.OffsetMin.Y, y => drawer.OffsetMin = drawer.OffsetMin with { Y = y }, pulledOut, 0.25f)
            .WhenDone(() => this.Shake(shift => button.AnchoredPosition = rest + shift, strength: 5, shakes: 2, duration: 0.5f));
    }

    public void HideEnergyViaAdsPanel() => energyAdsPanel.Active = false;

    public void OnAdsButtonClick()
    {
        // Taken at the click, because the label may no longer exist when the ad is over.
        var start = energyAdsAmountText.Object.Position;
        Game.AdvertisingManager.ShowAdvertising(Placement, () => OnAdWatched(start));
    }

    /// <summary>The reward is due even when the dialog has gone meanwhile.</summary>
    void OnAdWatched(Vector3 start)
    {
        var reward = ResourcesSettings.CreateResourceMeta(Game.Settings.Resources.Energy, AdsReward);
        Game.AdvertisingManager.RewardEvent(reward);
        Resource.Add(reward, "BuyEnergyPanel", IncomeSource.Reward, UpdateMode.Model);
        Game.Gui?.DropProfit.Drop(start, reward);
        // Only the drawer depends on the dialog, so only this step is skipped when it is gone.
        if (this.Exists())
            HideEnergyViaAdsPanel();
        Game.Save();
    }

    public void OnQuestionMarkButtonClick()
    {
        Close();
        EnergyBoostTooltipDialog.Open();
    }
}
