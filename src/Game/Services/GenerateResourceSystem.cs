/*
 * Runs a row of passes over the current world on each Update. The first ones hang a
 * GenerateSession, the offer, on energy sources and bearing obstacles that have neither a timer
 * nor an offer yet, and the last one shows a flyer over it. Between them, obstacles whose
 * countdown still runs move through their pictures, with ChangeView holding the stage reached.
 * Timer and GenerateSession thus decide together whether an entity rests, offers or is due for a
 * new offer.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Sources of energy and bearing obstacles: once their rest is over, they hold something out to the player.</summary>
public static class GenerateResourceSystem
{
    static readonly Vector2 OverPet = new(0, 50);

    static Field Field => Game.FieldView!;

    public static void Update()
    {
        var world = Game.CurrentWorld;
        world.Group<Size, Without<Destroy, InStorage>, Without<Timer, Move, BuildStage, Multi<GenerateSession>>>()
            .ForeachDeprecated<GenerateEnergyBalance, Level, Index>(static (entity, generator, level, left) =>
            {
                // Index holds the source's count, and at 0 it offers nothing more. A level without
                // design data, or a place out of reach, only puts the offer off, as the test is
                // repeated on each Update.
                if (left != 0 && GetGeneration(generator, level) is { } generation && Field.IsReachable(entity))
                    EntityMultiExtention.Add(entity, new GenerateSession(Game.Settings.Resources.Energy, generation.RevenueCount));
            });
        // A source without a count gets it here, after the pass that needs one, so its first offer
        // comes on a later Update.
        world.Group<Without<Index>>().ForeachDeprecated<GenerateEnergyBalance, Level>(static (entity, generator, level) =>
        {
            if (GetGeneration(generator, level) is { } generation)
                entity.Add(new Index(generation.GenerateCount));
        });

        world.Group<ObstacleReplace, Without<Timer, Move, BuildStage, Destroy>>().ForeachDeprecated<GenerateResourceBalance>(static (entity, generator) =>
        {
            // With generation switched off, the end of the rest turns the obstacle into its
            // replacement instead of making it bear. Under fog it waits.
            if (!generator.EnableGeneration && !Field.IsUnderFog(entity))
                Field.ReplaceObstacle(entity);
        });
        world.Group<PrefabView, Without<InStorage>, Without<Timer, Move, BuildStage, Multi<GenerateSession>>>()
            .ForeachDeprecated<ObstacleBalance, GenerateResourceBalance>(static (entity, obstacle, generator) =>
            {
                if (generator.EnableGeneration && obstacle.LevelRequired <= Game.PlayerProfile.GetPlayerLevel()
                    && !Field.IsUnderFog(entity) && Field.IsReachable(entity) && GetFruit(obstacle) is { } fruit)
                    EntityMultiExtention.Add(entity, new GenerateSession(fruit));
            });
        // After a trip the view is new, and shows the first stage.
        world.Group<PrefabView.Added, GenerateResourceBalance, ChangeView>().ForeachDeprecated(static entity => entity.Set(new ChangeView()));
        world.Group<GenerateResourceBalance>().ForeachDeprecated<BuildingPrefabLazyLoad, Timer, ChangeView>(static (entity, look, timer, picture) =>
        {
            // With four pictures the share times 3 must exceed the stage, so stage 1 moves on
            // above one third. Each Update takes one step at most, and a view set back to the
            // start catches up over several.
            if (timer.Length > TimeSpan.Zero && look.Settings?.SessionPrefabs is [var stages, ..]
                && (double)timer.Share * (stages.SessionPrefabs.Length - 1) > picture.Stage)
                UpdateSprite(entity);
        });

        world.Group<PrefabView, Without<Multi<FlyResourceView>, Destroy>>().ForeachDeprecated<Multi<GenerateSession>>(static (entity, sessions) =>
        {
            // Only the first offer gets a flyer, and the group leaves out entities that already
            // have one. Without a Gui the offer stays and is tried again later.
            if (Game.Gui != null && sessions[0].Revenue.Name != "")
                ShowFlyer(entity, sessions[0]);
        });
    }

    /// <summary>What a source of energy gives at a level; null when the design data says nothing of it.</summary>
    public static GenerationSettings? GetGeneration(GenerateEnergyBalance generator, Level level) =>
        Game.BalanceManager.EnergyGeneratorsBalance.GetDescription(generator.BalanceId)?.Levels.ElementAtOrDefault(level.LevelIndex);

    static ResourceMeta? GetFruit(ObstacleBalance obstacle) => obstacle.RevenueResources is { Count: > 0 } revenue ? revenue.Values.First() : null;

    static void ShowFlyer(Entity entity, GenerateSession session)
    {
        var flyer = FlyResourceView.ShowOver(entity, session);
        if (entity.Match(out PetView pet))
            flyer.SetPosition(pet.GuiPosition, default, OverPet);
        else
            flyer.SetPosition();
    }

    /// <summary>Shows the next stage of a growing obstacle.</summary>
    public static void UpdateSprite(Entity entity)
    {
        if (!entity.Match(out ObstacleBalance obstacle, out BuildingPrefabLazyLoad look, out PrefabView view, out ChangeView picture)
            || GetFruit(obstacle) is not { } fruit || look.Settings?.GetPrefabForResource(fruit.Name) is not { Length: > 0 } stages)
            return;
        // Stages count from 1 and the array from 0, so a stage of 0 becomes 1 and shows stages[0].
        // Past the end, the last picture stays.
        picture.Stage = Math.Clamp(picture.Stage + 1, 1, stages.Length);
        entity.Set(picture);
        // The first child goes back to the pool only if it is a sprite, so another kind of child
        // is kept.
        if (view.Object.Children is [var old, ..] && old.Get<SpriteRenderer>() != null)
            Pool.RecycleInstance(old);
        if (!entity.Match(out Position position, out Size size))
            return;

        Pool.GetInstance(stages[picture.Stage - 1], view.Object).MoveToBack();
        // The view is set up anew once the picture is exchanged, and the sorting follows so that
        // it reaches the new renderers.
        view.Release();
        view.Initialize(entity);
        var order = Field.GetSortingOrder(position, size);
        // Renderers get consecutive orders from the field's value: from 40 they become 40, 41, 42.
        view.ForeachRenderer(renderer => renderer.SortingOrder = order++);
    }
}
