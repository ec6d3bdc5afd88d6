using System.Numerics;

namespace TestScenes;

/// <summary>Every building at its last level, with whatever smokes or turns on it.</summary>
sealed class BuildingsScene : TestScene
{
    const int InARow = 8;

    public override void Build()
    {
        FieldThings.BeginWorld();
        Camera.Main!.Object.Position = new Vector3(0, 5.4f, -10);

        foreach (var (index, building) in Game.BalanceManager.BuildingsBalance.Settings.Values.Index())
        {
            Game.Settings.TryGet(building.Name!, out Entity settings);
            var entity = Game.CurrentWorld.CreateEntity(settings);
            entity.Set(new Level(building.Levels.Count));
            var (row, column) = Math.DivRem(index, InARow);
            FieldThings.Show(entity, new Vector2(-8.2f + column * 2.3f, 7.1f - row * 3.4f), row * 1000);
        }
    }
}
