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

    /// <summary>Only now is the way free, and the season's window needn't wait for its turn.</summary>
    protected override void OnClosed() => GoldPassDialog.Open(showLastChance: true);
}
