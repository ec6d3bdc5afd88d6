namespace VazuZududuv;

/// <summary>Comes before the season's window on the last day, and says what goes with the season.</summary>
public class GoldPassLastChanceDialog : GoldPassOfferDialog
{
    public void Open()
    {
        ShowOffer();
        Enqueue(WindowPriority.Low);
        Analytics.DialogOpen("season_pass_last_chance", "");
    }

    protected override void OnBuy()
    {
        Purchase("last_chance");
        Close();
    }

    protected override void OnClosing() => GoldPassDialog.Open(showLastChance: true);
}
