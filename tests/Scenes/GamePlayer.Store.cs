namespace TestScenes;

// What the player does about things that cost money. They are offered only online.
public sealed partial class GamePlayer
{
    /// <summary>Goes in by the plus beside the crystals.</summary>
    public BankDialog OpenBank(bool everything = false)
    {
        WaitFor(() => Game.IAP.IsOpen);
        Answer(Game.FieldView!.Gui, "hardShopButton1");
        var bank = WaitFor<BankDialog>();
        Wait(1.2);
        if (everything)
        {
            Press("gui/bank_more");
            Wait(2.2);
        }
        return bank;
    }

    /// <summary>The button of a pack in the open bank, by its name in the design data.</summary>
    public static Button ButtonOfPack(string name) =>
        Stage.Root.GetAllInChildren<BankDialogSlotBase>().Single(slot => slot.Pack.Name == name).Object.GetInChildren<Button>()!;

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
        // Another may be waiting for its turn, or lie beneath it.
        RevenueDialog dialog = null!;
        WaitFor(() => (dialog = Stage.Root.GetAllInChildren<RevenueDialog>().FindLast(static shown => shown.IsOpen)!) != null);
        WaitFor(() => dialog.Object.GetInChildren<Button>() != null);
        Answer(dialog, "_continueButton");
        WaitFor(() => !dialog.Exists());
    }
}
