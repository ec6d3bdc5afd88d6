/*
 * Totals the hard currency and energy in the paid row, shows them with the price and queues
 * itself. However it closes, OnClosing opens the event window with the offer switched off, so the
 * two can't keep calling each other.
 */
namespace VazuZududuv;

/// <summary>On an event's last day: what lies in the paid row of its pass, and when it goes. The event's window follows.</summary>
public class SweetPassLastChanceDialog : WindowBehaviour
{
    [Field] Label hardText = null!;
    [Field] Label energyText = null!;
    [Field] Label priceText = null!;
    [Field] Button buyButton = null!;
    [Field] Label endTime = null!;

    TimeText _time;

    protected override void OnCreated() => buyButton.Init(OnBuy, addDefaultSound: true);

    public void Open()
    {
        hardText.Text = Strings.Number(Sum(Game.Settings.Resources.Hard));
        energyText.Text = Strings.Number(Sum(Game.Settings.Resources.Energy));
        priceText.Text = Game.IAP.GetPriceText(Game.BalanceManager.SweetPass.InApp, Game.BalanceManager.SweetPass.Price);
        Enqueue(WindowPriority.Low);
        Analytics.DialogOpen("sweet_pass_last_chance", "");
    }

    /// <summary>
    /// Adds the counts of one resource over the items of each paid step: steps with 10, none and 15
    /// give 25. Without a pass the sum is 0.
    /// </summary>
    static int Sum(Guid resource) => !Game.CurrentWorld.Singleton.Match(out SweetPass pass) ? 0
        : pass.SweetPassReward.SelectMany(static step => step.Items.Values).Where(item => item.Guid == resource).Sum(static item => item.Count);

    protected override void OnFrame() => _time.Show(endTime, EventWindow.GetTimeRemaining());

    public void OnBuy()
    {
        if (EventWindow.TryBuyPass())
            Close();
    }

    protected override void OnClosing() => EventWindow.Open(showLastChance: false);
}
