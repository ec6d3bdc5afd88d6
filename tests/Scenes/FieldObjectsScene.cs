/*
 * Starts a fresh world, then stands buildings, scenery and creatures at fixed places through Put,
 * which makes an entity from its settings, lets the caller change it and has FieldThings show it.
 * Heroes, dust and the upgrade mark come straight from the pool instead. The mark looks up the
 * kitchen's entity by id, so the kitchen has to be put before it.
 */
using System.Numerics;

namespace TestScenes;

/// <summary>What stands on the field, in all its states, as the game makes it from its settings.</summary>
sealed class FieldObjectsScene : TestScene
{
    public override void Build()
    {
        FieldThings.BeginWorld();
        Camera.Main!.Object.Position = new Vector3(0, 5.4f, -10);

        // Buildings from their foundation on.
        for (var stage = 1; stage <= 4; stage++)
        {
            Put("bakery", -8.2f + stage * 2.6f, 8.2f, Stage(stage));
            // Stages 3 and 4 wrap to a second line: stage 3 gives 3.2 + 6.3 - 4.2 = 5.3, the x of
            // stage 1, but at y 4.9.
            Put("house", 3.2f + stage * 2.1f - (stage > 2 ? 4.2f : 0), stage > 2 ? 4.9f : 8.2f, Stage(stage));
        }
        Put("windmill", -8.2f, 4.6f, Stage(3));
        Put("windmill", -5.8f, 4.6f, Stage(4));
        Put("candlestick", -4f, 5.2f, entity => entity.Set(new Level(1)));
        Put("candlestick", -2.9f, 5.2f, entity => entity.Set(new Level(2)));
        Put("kitchen", -1f, 4.7f, Stage(3));

        // One object as it answers to the player.
        Put("oak", -8.6f, 2.6f);
        Put("oak", -7.2f, 2.6f).HighlightMaterialCycled();
        Put("oak", -5.8f, 2.6f).AddGreyHighlight();
        Put("oak", -4.4f, 2.6f).Alpha = 0.4f;
        Put("oak", -3f, 2.6f, entity => entity.Set(new SizeFlipped()));
        foreach (var (id, x) in new[] { ("boulder", -1.6f), ("berry_bush", -0.3f), ("fountain", 1.5f), ("turnip_statue", 3.4f), ("lamp_post", 4.6f) })
            Put(id, x, 2.6f);

        foreach (var (id, x) in new[]
        {
            ("hen", -8.6f), ("cow", -7.4f), ("pig", -6f), ("sheep", -4.6f), ("toast", -3.4f), ("drop_wood", -2.2f), ("drop_stones", -1.2f), ("drop_food", -0.2f), ("drop_bag", 0.8f),
        })
            Put(id, x, 1f);
        foreach (var (hero, x) in new[] { (Game.Settings.Assets.HeroJackView!, 2.2f), (Game.Settings.Assets.HeroSophieView!, 3.2f) })
        {
            var view = Pool.GetInstance(hero, null);
            view.Object.LocalPosition = new Vector3(x, 1, 0);
            view.SetState(HeroState.Idle);
        }
        Put("npc_pell", 4.2f, 1);
        Put("fog_2", 6.6f, 1.2f);

        var dust = Put("sawpit", 7.8f, 2.9f, Stage(1));
        Pool.GetInstance(Game.Settings.Assets.BuildingDust!, dust.Object).Show(dust.GetEntity());
        var mark = Pool.GetInstance(Game.Settings.Assets.CanUpgradeView!, null);
        mark.Object.LocalPosition = new Vector3(-1, 6.9f, 0);
        mark.Show(Entities["kitchen"]);
    }

    static readonly Dictionary<string, Entity> Entities = [];

    /// <summary>
    /// Stages 1 and 2 are levels 1 and 2 with BuildStage, so still being built; stages 3 and 4 are
    /// the same levels without it.
    /// </summary>
    static Action<Entity> Stage(int stage) => entity =>
    {
        entity.Set(new Level(stage < 3 ? stage : stage - 2));
        if (stage < 3)
            entity.Set(new BuildStage());
    };

    static PrefabView Put(string id, float x, float y, Action<Entity>? prepare = null)
    {
        if (!Game.Settings.TryGet(id, out Entity settings))
            throw new InvalidOperationException($"There is no \"{id}\".");
        // A repeated id replaces the entry, so of the five oaks only the last can be looked up.
        var entity = Entities[id] = Game.CurrentWorld.CreateEntity(settings);
        // Has to come before Show, which sets up the view from what the entity holds by then.
        prepare?.Invoke(entity);
        // Lower things get a higher order and so draw in front: y 1 gives -10000, while y 0 would
        // give 0. A step of 0.01 in y is worth 100.
        return FieldThings.Show(entity, new Vector2(x, y), -(int)(y * 100) * 100)!;
    }
}
