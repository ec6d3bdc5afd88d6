namespace VazuZududuv;

// Not built yet.
/// <summary>Sells what the piggy bank has saved.</summary>
public class PiggyBankDialog : WindowBehaviour
{
    public static void Open(Entity offer, bool isLastChance, bool showMessage)
    {
        if (showMessage)
            Game.Gui?.ShowPopupMessage(Strings.Errors.ServerError);
    }
}
