namespace TestScenes;

// What the player does about things that cost money. They are offered only online.
public sealed partial class GamePlayer
{
    /// <summary>Taps a button that costs money, says yes to the store, and waits until the game has its answer.</summary>
    public void Buy(Behaviour button)
    {
        Tap(button);
        AnswerStore(yes: true);
        WaitFor(() => !Valdrix.IAP.PurchaseInProgress);
    }

    /// <summary>Answers the store's question. The game hears of it in the next frame.</summary>
    public void AnswerStore(bool yes) => Answer(WaitFor<StoreSheet>(), yes ? "_yes" : "_no");

    /// <summary>Waits for the window that shows what was bought, and takes it.</summary>
    public void TakePurchase()
    {
        var dialog = WaitFor<RevenueDialog>();
        WaitFor(() => dialog.Object.GetInChildren<Button>() != null);
        Answer(dialog, "_continueButton");
        WaitFor(() => !dialog.Exists());
    }
}
