namespace TestScenes;

// What comes and goes with the weeks. He does nothing for its sake, but takes what has come of his play.
public sealed partial class StoryPlayer
{
    static bool HasSpoonsWaiting => GamePlayer.SeasonTasks(daily: true).Concat(GamePlayer.SeasonTasks(daily: false)).Any(GoldPassService.IsCollectable);

    static bool HasPresentsWaiting => Game.HomeWorld.Singleton.Match(out GoldPass pass) && pass.HasNewRewards;

    static bool HasPiecesWaiting =>
        Game.PuzzleEvent is { IsActive: true } jigsaw && (jigsaw.CurrentPoints >= jigsaw.TotalPoints || jigsaw.IsChestRewardAvailable());

    /// <summary>Midnight takes the day's tasks and crumbs away, so he looks in the evening.</summary>
    bool TakeWhatTheWeekBrings() =>
        Sittings.IsEvening(_player.Now)
        && (GamePlayer.Hud.GoldPassButton.IsRunning && (HasSpoonsWaiting || HasPresentsWaiting) && Do("visits to the drawer", EmptyDrawer)
            || HasPiecesWaiting && Do("visits to the jigsaw", LayPieces));

    void EmptyDrawer()
    {
        Tap(GamePlayer.Hud.GoldPassButton);
        _player.Wait(Glance);
        if (OpenWindow is GoldPassLastChanceDialog)
            Decline();
        _player.WaitFor<GoldPassDialog>();
        if (HasSpoonsWaiting)
            _player.TakeFromDrawer("tasks");
        if (HasPresentsWaiting)
            _player.TakeFromDrawer("rewards");
        PutAway();
    }

    void LayPieces()
    {
        _player.OpenJigsaw();
        _player.TurnJigsawTo(PuzzleDialog.PuzzleTab);

        // A picture that is whole is shown large.
        if (Game.PuzzleEvent.CurrentPuzzlePieces == PuzzleEvent.TotalPuzzlePieces && _player.Happens(() => OpenWindow is PuzzleViewer, atMost: 5))
        {
            _player.Wait(Glance);
            _player.Press("gui/puzzle_dialog/back");
        }
        foreach (var chest in PartsOf<PuzzleDialogRewardChest>(_player.WaitForOffer<PuzzleDialog>()).Where(chest => chest.ReadyToPick))
        {
            Diary.Count("chests of the jigsaw");
            Answer(chest, "_button");
        }
        PutAway();
    }
}
