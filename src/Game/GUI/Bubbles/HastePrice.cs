namespace VazuZududuv;

/// <summary>Fills the parts of the piece "HasteButton".</summary>
public static class HastePrice
{
    /// <summary>The number beside a crystal, or the word "free" in place of both.</summary>
    public static void Show(int price, Label number, Image crystal, Label free)
    {
        number.Text = Strings.Number(price);
        number.Object.Active = crystal.Object.Active = price > 0;
        free.Object.Active = price == 0;
    }
}
