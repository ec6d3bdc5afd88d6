namespace VazuZududuv;

/// <summary>Tells how much cheaper energy is, and for how long.</summary>
public class EnergyBoostDialog : SingletonWindowBehaviour
{
    [Field] Label discountText = null!;

    /// <summary>Shows what is paid now for work that usually costs 100.</summary>
    [Field] Label newPriceText = null!;
    [Field] TimeGui timeGui = null!;

    public void Open()
    {
        Game.HomeWorld.Singleton.Match(out EnergyBoost boost);
        var percent = (int)MathF.Round(boost.Discount * 100);
        discountText.Text = "-" + Strings.Percent(percent);
        newPriceText.Text = Strings.Number(100 - percent);
        timeGui.Init(boost.EndTime, true);
        Enqueue(WindowPriority.Low);
    }
}
