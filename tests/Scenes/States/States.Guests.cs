namespace TestScenes;

public static partial class States
{
    /// <summary>Whoever waited on that island comes to the Long Table with the next voyage or start.</summary>
    public static State BellRungOn(string island) => new State($"bell rung on {island}", () =>
    {
        Game.IslandsController.TryGetIslandEntity(island, out var entity);
        entity.Set(new ReadyToFinish());
    });
}
