/*
 * Lays out one entity for each building in the balance, set to its highest level, in rows of seven
 * from the top left.
 */
using System.Numerics;

namespace TestScenes;

/// <summary>Every building at its last level, with whatever smokes or turns on it.</summary>
sealed class BuildingsScene : TestScene
{
    const int InARow = 7;

    public override void Build()
    {
        FieldThings.BeginWorld();
        Camera.Main!.Object.Position = new Vector3(0, 0, -10);
        Camera.Main.Size = 7.6f;

        foreach (var (index, building) in Game.BalanceManager.BuildingsBalance.Settings.Values.Index())
        {
            Game.Settings.TryGet(building.Name!, out Entity settings);
            var entity = Game.CurrentWorld.CreateEntity(settings);
            entity.Set(new Level(building.Levels.Count));
            // Index 9 gives row 1, column 2: place (-2.4, 0.2), with order 1000, so that lower
            // rows draw over higher ones.
            var (row, column) = Math.DivRem(index, InARow);
            FieldThings.Show(entity, new Vector2(-9f + column * 3.3f, 3.9f - row * 3.7f), row * 1000);
        }
    }
}
