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
}
