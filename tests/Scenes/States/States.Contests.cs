namespace TestScenes;

public static partial class States
{
    /// <summary>The event island that needs no contest has come and gone, so contests can begin.</summary>
    public static State FirstEventOver => new("first event over", static () =>
    {
        foreach (var (name, design) in Game.BalanceManager.IslandsBalance)
            if (design.FirstLocalStart && Game.IslandsController.TryGetIsland(name, out var island))
            {
                Game.IslandsController.CloseIsland(island, straightFinish: false);
                IslandsController.KeepInSave(Game.IslandsController.GetIslandEntity(island));
            }
    });
}
