namespace TestScenes;

public static partial class States
{
    /// <summary>A building from the shop, such as "kitchen", stands finished on a free place near another.</summary>
    public static State BuildingStanding(string id, int level, string near = "house") => new($"{id} standing at level {level} near {near}", () =>
    {
        Game.Settings.TryGet(id, out Entity settings);
        var building = Game.HomeWorld.CreateEntity(settings);
        GamePlayer.Thing(near).Match(out Position home);
        building.Set(new Position(Game.FieldView!.TryGetFreePosition(building, home.Value)));
        building.Set(new Serializable(nameof(Collections.Types.Buildings)));
        building.Set(new Level(level));
        building.Set(new UpgradeCompletedGoal([]));
        Game.FieldView.AddEntity(building);
    });

    /// <summary>A finished building is being enlarged, and will be for a while yet.</summary>
    public static State BeingEnlarged(string id, int seconds) => new($"{id} being enlarged for {seconds} s", () =>
    {
        var building = GamePlayer.Thing(id);
        building.Remove<UpgradeCompletedGoal>();
        building.Set(new Timer(seconds));
        building.Set(new Upgrading());
    });

    /// <summary>Exactly what the next stage or level of an object asks for.</summary>
    public static State ReadyFor(string id) => new($"ready for {id}", () =>
    {
        UpgradeWindow.TryGetStep(GamePlayer.Thing(id), out var step);
        Resource.SetValue(step.NeedResources);
    });
}
