namespace TestScenes;

public static partial class States
{
    // Not built yet. No event island has a map to start from; until one has, the marks of a running event are set by hand.
    /// <summary>The first event island of the design data is open for three days.</summary>
    public static State EventRunning => new("event running", static () =>
    {
        var length = TimeSpan.FromDays(3);
        var name = Game.BalanceManager.IslandsBalance.Select(pair => pair.Value).First(island => island.IslandType == IslandType.Event).Name;
        Game.IslandsController.TryGetIsland(name, out var island);
        (island.Meta!.State, island.Meta.StartTime) = (IslandState.Active, Game.GetServerTimeStamp());
        var entity = Game.IslandsController.GetIslandEntity(island);
        entity.Set(new IsOpen());
        entity.Set(new Timer(length));
        Game.IslandsController.SetActiveEventIsland(name);
    });
}
