/*
 * Shows the day's gift and asks for the state of the bank's ad placement in each frame, to switch
 * between the inherited purchase button, the ads button and the timer. Both buttons end in
 * OnAdsButtonClick, which hands the pack and the starting point to the reward callback.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The day's gift. Its button follows the bank's place for ads: free, for a film, or the time until the next.</summary>
public class BankDialogDailySlot : BankDialogSlotBase
{
    [Field] Label _hardRewardText = null!;
    [Field] Button _adsButton = null!;
    [Field] SceneObject _timerButton = null!;
    [Field] Label _timerText = null!;

    TimeText _time;
    string _unavailable = "";

    protected override void OnCreated()
    {
        base.OnCreated();
        _adsButton.Init(OnAdsButtonClick, addDefaultSound: false);
        _unavailable = Strings.Get("common/unavailable");
    }

    protected override void ShowReward()
    {
        // The pack's reward must have a first amount; only its count is shown.
        _hardRewardText.Text = "x" + Strings.Number(_balance.Reward.FirstAmount!.Count);
        Refresh();
    }

    protected override void OnFrame() => Refresh();

    void Refresh()
    {
        var state = Game.AdvertisingManager.GetPlacementState(AdvertisingPlacementType.Bank, out var cooldown, true);
        SetButtonState(state);
        if (state.IsAvailable())
            return;
        // The largest int stands for no known end, so a word replaces the clock. Any other
        // cooldown is in seconds: 90 is shown as a minute and a half.
        if (cooldown == int.MaxValue)
            (_timerText.Text, _time) = (_unavailable, default);
        else
            _time.Show(_timerText, TimeSpan.FromSeconds(cooldown));
    }

    void SetButtonState(AdvertisingPlacementState state)
    {
        _purchaseButton.Object.Active = state == AdvertisingPlacementState.FreeWithoutAdvertising;
        _adsButton.Object.Active = state == AdvertisingPlacementState.Available;
        _timerButton.Active = !state.IsAvailable();
    }

    /// <summary>
    /// Reached from the purchase button through OnBuyClick. It replaces the base's purchase, so the
    /// gift never goes to the store.
    /// </summary>
    public override void OnButtonClick()
    {
        Bank.ReportClick("daily");
        OnAdsButtonClick();
    }

    /// <summary>The film may end after the bank has closed.</summary>
    public void OnAdsButtonClick()
    {
        var (pack, start) = (_balance, Object.Position);
        Game.Settings.Sounds.Game.ActionWithHard.Play(fadeIn: true);
        Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.Bank, () => OnAdsWatched(pack, start));
    }

    /// <summary>
    /// Static, with all it needs passed in, so it doesn't depend on a slot that may be gone.
    /// </summary>
    static void OnAdsWatched(BankItemDescription pack, Vector3 start)
    {
        Game.Settings.Sounds.Gui.Button.Play();
        Bank.GrantDaily(pack);
        Game.Gui?.DropProfit.Fly(start, pack.Reward);
    }
}
