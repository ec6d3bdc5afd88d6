namespace TestScenes;

public static partial class States
{
    /// <summary>A picture lies on the tray, with that many pieces that the player hasn't looked at.</summary>
    public static State Jigsaw(int pieces) => Online + AtLevel(9) + new State($"{pieces} pieces of a jigsaw", static () => { })
    {
        Play = player =>
        {
            player.WaitFor(() => Game.PuzzleEvent.IsActive);
            if (pieces > 0)
                Game.PuzzleEvent.AddCheatPuzzlePieces(pieces);
        },
    };

    /// <summary>A picture for each of the last weeks, with that many pieces.</summary>
    public static State JigsawsKept(params int[] pieces) => Jigsaw(0) + new State($"jigsaws of {string.Join(' ', pieces)} pieces", static () => { })
    {
        Play = _ =>
        {
            foreach (var (week, count) in pieces.Index())
            {
                Game.PuzzleEvent.AddCheatPuzzlePieces(count);
                Game.PuzzleEvent.CurrentPuzzleEntity.Match(out PuzzleInfo info);
                Game.PuzzleEvent.CurrentPuzzleEntity.Set(info with { Time = info.Time.AddDays(7 * (week - pieces.Length)), ChestCollectedIndexes = [1, 2, 3, 4, 5] });
                Game.PuzzleEvent.Initialize();
            }
        },
    };

    /// <summary>That many leaves of the calendar are gone, the last one since yesterday.</summary>
    public static State LeavesTorn(int count) => AtLevel(10) + new State($"{count} leaves torn off", () =>
    {
        Game.HomeWorld.Singleton.Set(new CalendarProgress(count, Game.Now.AddDays(-1)));
        Game.CalendarSystem.Initialize();
    });
}
