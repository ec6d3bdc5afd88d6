namespace TestScenes;

public static partial class States
{
    // Not built yet. The islands' controller is to start it; until it can, the marks of a running event are set by hand.
    /// <summary>The first event island of the design data is open for three days.</summary>
    public static State EventRunning => new("event running", static () =>
    {
        var length = TimeSpan.FromDays(3);
        var name = Game.BalanceManager.IslandsBalance.Select(pair => pair.Value).First(island => island.IslandType == IslandType.Event).Name;
        if (!Game.IslandsController.TryGetIslandEntity(name, out var entity))
        {
            Game.Settings.TryGet(name, out Entity settings);
            entity = Game.HomeWorld.CreateEntity(settings);
        }
        var now = Game.GetServerTimeStamp();
        var island = new Island(name) { Meta = new IslandMeta { State = IslandState.Active, StartTime = now, EndTime = now + (long)length.TotalSeconds } };
        entity.Set(island);
        entity.Set(new IsOpen());
        entity.Set(new IsAvailable());
        entity.Set(new CurrentEventIsland());
        entity.Set(new Timer((int)length.TotalSeconds));
        Game.IslandsController.activeEventIsland = island;
    });

    // Not built yet. The clans' service is to found one on the server; until it can, only the save knows of it.
    public static State InAClan => new("in a clan", static () =>
    {
        Game.HomeWorld.Singleton.Set(new PlayerName("Marigold"));
        Game.HomeWorld.Singleton.Set(new ServerData { ClanID = 1 });
    });
}
