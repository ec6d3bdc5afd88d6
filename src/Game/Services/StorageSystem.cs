/*
 * Adds default capacities and building contributions, writes the sums as resource values, and
 * keeps a GlobalStorage singleton that holds capacities beside the amounts stored. UpdateCapacity
 * does the full sum and ends with UpdateSize, which reads the capacities back. Update only reacts
 * to resources marked as changed, added or removed, and recounts through OnChanged. Both paths
 * derive the energy maximum from the energy capacity, so that has to be written first.
 */
namespace VazuZududuv;

/// <summary>How much the player can keep: what a new player has room for and what the buildings add at their levels.</summary>
public static class StorageSystem
{
    static readonly Action<Entity> onChanged = OnChanged;

    static ResourcesSettings Known => Game.Settings.Resources;

    /// <summary>Follows the resources that changed in this step.</summary>
    public static void Update() =>
        Game.HomeWorld.Group<WithAny<Resource.Changed, Resource.Added, Resource.Removed>>().ForeachDeprecated(onChanged);

    /// <summary>Asks the buildings again. Those under construction don't count: their levels are its stages.</summary>
    public static void UpdateCapacity()
    {
        // The sums start from the defaults, not from the current values, so repeated calls don't
        // pile up.
        var storage = Resource.GetDefaultValue(Known.StorageCapacity);
        var dishes = Resource.GetDefaultValue(Known.DishesCapacity);
        var energy = Resource.GetDefaultValue(Known.EnergyCapacity);
        // A level beyond the list uses the last entry: level 7 with 5 entries reads Levels[4].
        // Level 0 or an empty list adds nothing.
        foreach (var (_, level, building) in Game.HomeWorld.Group<Without<BuildStage>>().Enumerate<Level, BuildingBalance>())
            if (Math.Min(level, building.Levels.Count) is >= 1 and var last)
                foreach (var (_, meta) in building.Levels[last - 1].CapacityContribution)
                    if (meta.Guid == Known.StorageCapacity)
                        storage += meta.Count;
                    else if (meta.Guid == Known.DishesCapacity)
                        dishes += meta.Count;
                    else if (meta.Guid == Known.EnergyCapacity)
                        energy += meta.Count;

        Resource.SetValue(Known.StorageCapacity, storage);
        Resource.SetValue(Known.DishesCapacity, dishes);
        Resource.SetValue(Known.EnergyCapacity, energy);
        SetEnergyMaximum();
        // Reckoned from the settings, not from the entity's present value, so the boost doesn't
        // compound: 25 leaves 75 percent of the span.
        if (Game.HomeWorld.UniqueObjects.TryGet(Known.Energy, out Entity entity) && Game.Settings.TryGet(Known.Energy, out RecoveryTimeSpan recovery))
            entity.Set(new RecoveryTimeSpan(recovery.Value * (100 - (IsGoldPassActive ? Game.BalanceManager.GoldPass.EnergyBoost : 0)) / 100));
        UpdateSize();
    }

    /// <summary>Counts what lies in the storage.</summary>
    public static void UpdateSize()
    {
        var (items, dishes) = (0, 0);
        foreach (var (entity, resource) in Game.HomeWorld.Group<OccupyStorage>().Enumerate<Resource>())
            if (entity.Has<DishesResourceTag>())
                dishes += resource.Value;
            else
                items += resource.Value;
        // Set only when there is none yet or a number differs, so an equal recount writes nothing.
        var storage = new GlobalStorage(Resource.GetValue(Known.StorageCapacity), items, Resource.GetValue(Known.DishesCapacity), dishes);
        if (!Game.HomeWorld.Singleton.Match(out GlobalStorage known) || !known.Equals(storage))
            Game.HomeWorld.Singleton.Set(storage);
    }

    static bool IsGoldPassActive => Game.GoldPass is { IsActive: true };

    static void OnChanged(Entity resource)
    {
        UpdateSize();
        if (resource.Match(out Settings settings) && settings.Value == Known.EnergyCapacity)
            SetEnergyMaximum();
        EntityListener.Listen();
    }

    static void SetEnergyMaximum()
    {
        var maximum = Resource.GetValue(Known.EnergyCapacity);
        // The bonus goes into Maximum and not into the capacity, so it isn't applied twice: 50
        // with a bonus of 20 gives 60.
        if (IsGoldPassActive)
            maximum = maximum * (100 + Game.BalanceManager.GoldPass.EnergyMax) / 100;
        if (Game.HomeWorld.UniqueObjects.TryGet(Known.Energy, out Entity energy))
            energy.Set(new Maximum(maximum));
    }
}
