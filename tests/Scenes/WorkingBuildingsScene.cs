/*
 * Shows buildings with a queue or an exchanger at work, in rows of seven. Each is made as an
 * entity in a fresh world, given its level, shown, and only then is its view told to start a
 * session.
 */
using System.Numerics;

namespace TestScenes;

/// <summary>The buildings that make something, while they do: at their first level and at their last.</summary>
sealed class WorkingBuildingsScene : TestScene
{
    const int InARow = 7;

    public override void Build()
    {
        FieldThings.BeginWorld();
        Camera.Main!.Object.Position = new Vector3(0, 0, -10);
        Camera.Main.Size = 7.6f;

        // A building with a single level appears twice, as 1 and the count are then equal.
        var shown = from building in Game.BalanceManager.BuildingsBalance.Settings.Values
                    where building.ProductionType is ProductionType.Queue or ProductionType.Exchanger
                    from level in new[] { 1, building.Levels.Count }
                    select (building.Name!, level);
        foreach (var (index, (id, level)) in shown.Index())
        {
            Game.Settings.TryGet(id, out Entity settings);
            var entity = Game.CurrentWorld.CreateEntity(settings);
            entity.Set(new Level(level));
            // Index 9 gives row 1, column 2: x = -9 + 6.6 = -2.4, y = 3.9 - 3.7 = 0.2.
            var (row, column) = Math.DivRem(index, InARow);
            FieldThings.Show(entity, new Vector2(-9f + column * 3.3f, 3.9f - row * 3.7f), row * 1000);
            entity.Match(out BuildingLevelView view);
            view.StartSession();
        }
    }
}
