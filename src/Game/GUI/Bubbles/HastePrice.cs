namespace VazuZududuv;

/// <summary>Fills the parts of the piece "HasteButton".</summary>
public static class HastePrice
{
    /// <summary>The number beside a crystal, or the word "free" in place of both. What is free is green, or crystals would follow by habit.</summary>
    public static void Show(int price, Button button, Label number, Image crystal, Label free)
    {
        button.Object.Get<Image>()!.Sprite = price > 0 ? Game.Settings.Sprites.OrangeButton : Game.Settings.Sprites.GreenButton;
        number.Text = Strings.Number(price);
        number.Object.Active = crystal.Object.Active = price > 0;
        free.Object.Active = price == 0;
    }
}
