namespace TestScenes;

public static partial class States
{
    public const string FirstEvent = "gravyboat";

    /// <summary>The event island that needs no contest has just come.</summary>
    public static State EventRunning => new("event running", static () =>
    {
        if (!Game.IslandsController.IsEventIslandActive())
            Game.IslandsController.StartIsland(FirstEvent, competitionID: 0, force: false);
    });

    /// <summary>The player stands on the first event island.</summary>
    public static State OnTheGravyBoat => ReadyToSail + BellRung(3) + AtLevel(12) + EventRunning + Landed(FirstEvent);

    /// <summary>The player stands on a contest's island, which has a pass, and has so many points of it.</summary>
    public static State SugarBowl(int lumps) => Online + ReadyToSail + AtLevel(16) + FirstEventOver
        + new State("cake stand open", static () => Game.IslandsController.StartIsland("cakestand", competitionID: 7, force: false)) + Landed("cakestand")
        + new State($"{lumps} lumps", static () => { }) { Play = _ => Resource.SetValue(SweetPassService.Currency, lumps) };

    /// <summary>The running event ends so soon.</summary>
    public static void EndEventIn(TimeSpan time) => Game.IslandsController.GetIslandEntity(Game.IslandsController.activeEventIsland).Set(new VazuZududuv.Timer(time));

    static State Landed(string island) => new($"landed on {island}", static () => { })
    {
        Play = player =>
        {
            Game.ToIslandView(island);
            player.WaitFor(() => Game.CurrentWorld.Name == island && !StoryPlayer.IsUnderWay);
        },
    };
}
