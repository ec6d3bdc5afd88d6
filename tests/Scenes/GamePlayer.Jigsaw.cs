namespace TestScenes;

// The jigsaw and the calendar. The calendar opens unasked, so a player meets it only after SeeCalendar.
public sealed partial class GamePlayer
{
    bool _seesCalendar;

    public void SeeCalendar(bool sees = true) => _seesCalendar = sees;

    void KeepCalendarShut() => CalendarGiftSystem.OpensUnasked = _seesCalendar;

    /// <summary>Taps a leaf, the first being 0.</summary>
    public void TapLeaf(int index) => Answer(WaitForOffer<CalendarWindow>().Object.GetAllInChildren<CalendarDialogSlot>()[index], "_button");

    /// <summary>Waits for a reward's dialog, and takes the reward as it is.</summary>
    public void TakeReward()
    {
        var gift = WaitForOffer<RevenueDialog>();
        Button? Single() => gift.Object.GetAllInChildren<Button>().Find(button => button.Object.Name is "_continueButton" or "_X1Button");
        WaitFor(() => Single() != null);
        Tap(Single()!);
    }

    /// <summary>Opens it from the HUD, and waits until the points have become pieces.</summary>
    public PuzzleDialog OpenJigsaw()
    {
        Tap(WaitFor<PuzzleEventGuiIcon>());
        return WaitForOffer<PuzzleDialog>();
    }

    public void TurnJigsawTo(int tab)
    {
        Tap(WaitFor<PuzzleDialog>().Object.GetInChildren<Tabs>()![tab]);
        Wait(1);
    }

    /// <summary>Taps a chest of the jigsaw, the first being 1.</summary>
    public void TapJigsawChest(int number) => Answer(WaitFor<PuzzleDialog>().Object.GetAllInChildren<PuzzleDialogRewardChest>()[number - 1], "_button");
}
