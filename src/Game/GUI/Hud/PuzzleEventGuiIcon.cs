/*
 * Mirrors the puzzle event on an icon that opens its dialog. Enabling draws the present state and
 * then subscribes to three events, so whatever changed while the icon was off is caught up. Points
 * and new pieces lead to a fresh look at the notification, a change in the pieces switches the
 * bar, and the time left is written frame by frame.
 */
namespace VazuZududuv;

/// <summary>Leads to the jigsaw. It shows how near the next piece is, and how long the day's points last.</summary>
public class PuzzleEventGuiIcon : Behaviour
{
    [Field] Label timerText = null!;
    [Field] SceneObject _timerPlate = null!;
    [Field] PuzzleDialogProgressBar progressBar = null!;
    [Field] SceneObject notification = null!;

    TimeText _time;

    static PuzzleEvent Event => Game.PuzzleEvent;

    protected override void OnCreated() => Object.Get<Button>()!.Init(ShowPuzzleDialog, addDefaultSound: true);

    protected override void OnEnabled()
    {
        UpdateIcon();
        PuzzleEvent.OnPuzzlePointsUpdated += OnPuzzlePointsUpdated;
        PuzzleEvent.OnPuzzlePiecesUpdated += OnPuzzlePiecesUpdated;
        PuzzleEvent.OnNewPiecesAvailableChanged += OnNewPiecesAvailableChanged;
    }

    protected override void OnDisabled()
    {
        // The events are static and would go on holding and calling an icon that is off. Each
        // subscription made in OnEnabled needs its counterpart here, or the next enabling would
        // double the calls.
        PuzzleEvent.OnPuzzlePointsUpdated -= OnPuzzlePointsUpdated;
        PuzzleEvent.OnPuzzlePiecesUpdated -= OnPuzzlePiecesUpdated;
        PuzzleEvent.OnNewPiecesAvailableChanged -= OnNewPiecesAvailableChanged;
    }

    public void UpdateIcon()
    {
        progressBar.Object.Active = Event.IsActive && !Event.IsCurrentPuzzleCompleted();
        _timerPlate.Active = Event.IsActive;
        OnPuzzlePointsUpdated(Event.CurrentPoints, Event.TotalPoints);
    }

    public void UpdateProgressBar(int currentPoints, int totalPoints) => progressBar.UpdateProgressBar(currentPoints, totalPoints, withText: true, textToPercentage: true);

    /// <summary>
    /// While the event is active one reason is enough: points that have reached their total, such
    /// as 30 of 30, new pieces, or a chest reward to collect.
    /// </summary>
    public void RefreshPuzzleIconNotification() =>
        notification.Active = Event.IsActive && (Event.CurrentPoints >= Event.TotalPoints || Event.NewPiecesAvailable || Event.IsChestRewardAvailable());

    void OnPuzzlePointsUpdated(int currentPoints, int totalPoints)
    {
        UpdateProgressBar(currentPoints, totalPoints);
        RefreshPuzzleIconNotification();
    }

    /// <summary>
    /// With 8 of 9 pieces the bar stays, with 9 of 9 it goes, as there is no next piece to gather
    /// for.
    /// </summary>
    void OnPuzzlePiecesUpdated(int currentPieces, int totalPieces) => progressBar.Object.Active = currentPieces < totalPieces;

    void OnNewPiecesAvailableChanged(bool newAvailable) => RefreshPuzzleIconNotification();

    protected override void OnFrame()
    {
        if (Event.IsActive)
            _time.Show(timerText, Event.TimeUntilMidnight);
    }

    static void ShowPuzzleDialog() => PuzzleDialog.Open(PuzzleDialog.MainTab);
}
