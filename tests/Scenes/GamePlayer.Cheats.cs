namespace TestScenes;

public sealed partial class GamePlayer
{
    /// <summary>Brings up the cheat panel, and taps one of its buttons.</summary>
    public void Cheat(string button)
    {
        if (!Game.Gui!.CheatPanel.IsVisible)
        {
            Game.Gui.IsCheatsVisible = true;
            Wait(0.1);
            Answer(Game.Gui, "cheatButton");
            Wait(0.6);
        }
        Answer(Game.Gui.CheatPanel, button);
        Wait(0.6);
    }
}
