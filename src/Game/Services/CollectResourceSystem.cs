using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Turns a request to <see cref="Collect"/> into resources. Of an order or a generator the whole amount must fit into the
/// storage, or it stays where it is and the player is told why. A harvest that doesn't fit lies down on the field.
/// </summary>
public static partial class CollectResourceSystem
{
    public static void Update()
    {
        var world = Game.CurrentWorld;
        world.Group<Collect, Multi<ProductionSession>, Size>().ForeachDeprecated<Multi<ProductionSession>, Multi<FlyResourceView>, Settings>(CollectOrder);
        world.Group<Collect, GardenFieldSession, BuildingBalance>().ForeachDeprecated<BuildingLevelView, Size, GardenFieldSession>(CollectHarvest);
        world.Group<Collect, Multi<GenerateSession>>().ForeachDeprecated<Settings, Multi<GenerateSession>, Multi<FlyResourceView>>(CollectGenerated);
    }

    static ResourceDescription Describe(string resource) => Game.BalanceManager.ResourcesBalance.GetDescription(resource)!;

    static Vector3 GetPlace(Multi<FlyResourceView> flyers) => flyers[0].Object.Position with { Z = 0 };

    static void ShowEffect(ParticleEffect? template, Vector3 place)
    {
        if (template == null)
            return;
        var effect = Pool.GetInstance(template, Game.FieldView!.Container);
        effect.Object.Position = place;
        effect.Play(() => Pool.RecycleInstance(effect));
    }

    static void ShowCollected(Entity entity, Vector3 place)
    {
        Game.Settings.Sounds.Game.CollectResources.Play(fadeIn: true);
        if (entity.Has<Position>())
            ShowEffect(Game.Settings.Assets.CollectResource, place);
    }

    // ---- orders

    /// <summary>The request waits for as long as the first order isn't done.</summary>
    static void CollectOrder(Entity entity, Multi<ProductionSession> orders, Multi<FlyResourceView> flyers, Settings settings)
    {
        var order = orders[0];
        if (!order.IsDone)
            return;
        entity.Remove<Collect>();
        var (product, place) = (Describe(order.Resource), GetPlace(flyers));
        if (!Fits())
        {
            ExplainFullStorage(entity, product.Storage);
            return;
        }
        PayAndCollect(entity, () => orders.IndexOf(order) == 0 && Fits(), () =>
        {
            AddReward(entity, product, order.Count, place, settings.Value);
            orders.RemoveAt(0);
            flyers.RemoveAt(0);
            ShowCollected(entity, place);
            if (Game.Gui!.WindowManager.TryGet<ProductionWindow>(out var window))
                window.UpdateQueue();
        });

        bool Fits() => Resource.CanAdd(product.AssetGuid, order.Count);
    }

    // ---- harvests

    static void CollectHarvest(Entity entity, BuildingLevelView view, Size size, GardenFieldSession crop)
    {
        GardenCollect(entity, Describe(crop.Resource), new Vector3(view.Object.Position.XY() + new Vector2(0, size.y * 0.5f), 0));
        view.Object.FindChild("ResourceLight")?.Active = false;
        view.SetSession(entity, null);
        entity.Remove<GardenFieldSession>();
        entity.Remove<Collect>();
        Game.SaveOnNextFrame = true;
        if (entity.Match(out Position position))
            ShowEffect(Game.Settings.Assets.CollectHarvestEffect, new Vector3(Game.FieldView!.MiddleOf(position, size), 0));
    }

    /// <summary>A bed yields one unit, and whatever comes with every collection of that crop.</summary>
    public static void GardenCollect(Entity gardenEntity, ResourceDescription resourceDescription, Vector3 dropPosition)
    {
        var crop = resourceDescription.AssetGuid;
        if (Resource.CanAdd(crop, 1))
            Give(crop, 1, gardenEntity, dropPosition);
        else
        {
            Field.CreateFieldResource(gardenEntity, crop, 1);
            ShowStorageWarning(resourceDescription.Storage, out _);
        }
        PushCollected(crop, 1);
        Events.Push(new GardenHarvestEvent(crop, 1));
        DropProductionReward(gardenEntity, resourceDescription, dropPosition);
    }

    // ---- generators

    static void CollectGenerated(Entity entity, Settings settings, Multi<GenerateSession> sessions, Multi<FlyResourceView> flyers)
    {
        entity.Remove<Collect>();
        var revenue = sessions[0].Revenue;
        var (resource, place) = (Describe(revenue.Name), GetPlace(flyers));
        if (!Fits())
        {
            ShowStorageWarning(resource.Storage, out _);
            return;
        }
        PayAndCollect(entity, () => entity.Has<Multi<GenerateSession>>() && Fits(), () =>
        {
            AddReward(entity, resource, revenue.Count, place, settings.Value);
            ShowCollected(entity, place);
            foreach (var flyer in flyers)
                Pool.RecycleInstance(flyer);
            entity.Remove<Multi<GenerateSession>>();
            entity.Remove<Multi<FlyResourceView>>();
            CountDown(entity);
            // The save that holds a new pet's energy must not hold the pet as new, or a kill would pay it again.
            if (entity.Match(out PetView pet))
                Feeding.OnPetEmptied(pet);
            var next = Restart(entity);
            // Selected, a spring would open its upgrade window under the pointer, where a second click hands over goods.
            if (next.Has<GenerateEnergyBalance>() && next.Has<BuildingBalance>() && !next.Has<Upgrading>())
                SelectSystem.ShowRest(next);
            else if (!next.IsNull && !next.Has<Select>())
                SelectSystem.SelectEntity(next);
            Game.Save();
        });

        bool Fits() => Resource.CanAdd(resource.AssetGuid, revenue.Count);
    }

    static List<GenerationSettings>? GetGeneratorLevels(Entity entity) =>
        entity.Match(out GenerateEnergyBalance generator) ? Game.BalanceManager.EnergyGeneratorsBalance.GetDescription(generator.BalanceId)?.Levels : null;

    /// <summary>
    /// An energy generator gives so many times at each level, and then sinks to the one below. One that is being upgraded
    /// doesn't, or the level that was paid for would only make up for it.
    /// </summary>
    static void CountDown(Entity entity)
    {
        if (!entity.Match(out Index index, out Level level))
            return;
        entity.Set(new Index(Math.Max(index.Value - 1, 0)));
        if (index.Value > 1 || level.LevelIndex < 1 || entity.Has<Upgrading>())
            return;
        ReturnHandedOver(entity);
        entity.Set(level = new Level(level.Value - 1));
        if (GetGeneratorLevels(entity)?.ElementAtOrDefault(level.LevelIndex) is { } lower)
            entity.Set(new Index(lower.GenerateCount));
        else
            entity.Remove<Index>();
        if (entity.Match(out BuildingLevelView building))
            building.UpdateView(entity);
        else if (entity.Match(out DecorView decor))
            decor.UpdateView(entity);
    }

    /// <summary>What was handed over was for the next level. The one below is left for another price.</summary>
    static void ReturnHandedOver(Entity entity)
    {
        if (!entity.Match(out UpgradeCompletedGoal paid) || !UpgradeWindow.TryGetStep(entity, out var step))
            return;
        foreach (var (index, goods) in step.NeedResources.Values.Index())
            if (paid.Indexes.Contains(index))
                Resource.Add(goods, entity, IncomeSource.Refund);
        paid.Indexes.Clear();
    }

    /// <returns>What is to be selected: the generator, or what took its place.</returns>
    static Entity Restart(Entity entity)
    {
        if (entity.Has<GenerateEnergyBalance>() && entity.Match(out Level level))
        {
            if (GetGeneratorLevels(entity) is { Count: > 0 } levels && entity.Match(out Index index) && index.Value != 0)
                Rest(entity, TimeSpan.FromSeconds(levels[Math.Clamp(level.LevelIndex, 0, levels.Count - 1)].Period));
            return entity;
        }
        if (!entity.Match(out GenerateResourceBalance generator))
            return entity;
        entity.Set(new Timer(generator.Cooldown));
        return Game.FieldView!.ReplaceObstacle(entity);
    }

    /// <summary>An upgrade keeps its countdown, and the rest follows it.</summary>
    static void Rest(Entity entity, TimeSpan period)
    {
        if (entity.Has<Upgrading>())
            entity.Set(new Upgrading(TimeSpan.Zero, period));
        else
            entity.Set(new Timer(period));
    }
}
