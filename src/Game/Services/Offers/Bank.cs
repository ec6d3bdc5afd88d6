namespace VazuZududuv;

// Not built yet.
/// <summary>The shop for hard currency. It is closed, because no store is connected.</summary>
public static class Bank
{
    public static void Initialize() { }

    public static void Open(string reason) => Game.Gui?.ShowPopupMessageWithKey("gui/no_hard/bank_closed");
}
