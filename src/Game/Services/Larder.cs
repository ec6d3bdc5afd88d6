namespace VazuZududuv;

/// <summary>What the storage shows of the player's goods, and the two ways to more room: giving things away, and upgrading.</summary>
public static class Larder
{
    /// <summary>The kinds with this tag: first those that the player has, each group by the level that brings it, the cheap before the dear.</summary>
    public static List<Entity> GetGoods<TResourceTag>() where TResourceTag : struct, IComponent
    {
        var goods = new List<(bool IsAbsent, int Level, float Price, Guid Kind, Entity Entity)>();
        foreach (var (entity, resource) in Game.HomeWorld.Group<With<TResourceTag>>().Enumerate<Resource>())
            if (GetDescription(entity) is { } description && BelongsHere(description)
                && (resource.Value > 0 || !description.HideWhenAbsent && AddressableResources.IsDownloaded(entity)))
                goods.Add((resource.Value <= 0, entity.Match(out PlayerLevelRequirement requirement) ? requirement.Level : 0, description.Price, resource.Guid, entity));

        // The order in which the world lists them does not last, and would shuffle the shelves.
        goods.Sort(static (a, b) => (a.IsAbsent, a.Level, a.Price, a.Kind).CompareTo((b.IsAbsent, b.Level, b.Price, b.Kind)));
        return goods.ConvertAll(static good => good.Entity);
    }

    public static ResourceDescription? GetDescription(Entity resource) =>
        resource.Match(out Settings kind) && Game.BalanceManager.TryGetDescription<ResourceDescription>(kind.Value, out var description) ? description : null;

    /// <summary>What belongs to an event is seen on its island, and at home while the event runs.</summary>
    static bool BelongsHere(ResourceDescription description) =>
        description.Storage != StorageType.Event
        || (Game.CurrentWorldType != WorldType.Home ? description.ResourceLocation == Game.GetCurrentWorldName()
            : Game.IslandsController.IsEventIslandActive() && description.ResourceLocation == Game.IslandsController.activeEventIsland.Name);

    /// <summary>Gives one of a good for one experience. The caller lets the experience fly to its counter. False when there is none to give.</summary>
    public static bool Exchange(Entity resource)
    {
        if (GetDescription(resource) is not { OccupyStorage: true } description || !resource.Match(out Settings kind) || !Resource.RemoveWithoutAnalytics(kind.Value, 1))
            return false;
        Resource.Add(Game.Settings.Resources.Experience, 1, "storage_" + description.Name, IncomeSource.Reward, UpdateMode.Model);
        Analytics.LogResourceExchange("store", "experience", 1, description.Name, 1);
        Events.Push(new ResourceExchanged(kind.Value));
        Game.Save();
        return true;
    }

    /// <summary>The lowest ordinary storage whose next level the player may begin, else a premium one; null when there is none.</summary>
    public static Entity FindUpgradable()
    {
        var (ordinary, lowest, premium) = (Entity.Null, int.MaxValue, Entity.Null);
        foreach (var (entity, building, level) in Game.HomeWorld.Group<StorageObject, Without<Upgrading, BuildSession>>().Enumerate<BuildingBalance, Level>())
        {
            if (level.Value >= building.Levels.Count || Game.PlayerProfile.GetPlayerLevel() < building.Levels[level.LevelIndex].NeedLevelForUpgrade)
                continue;
            if (entity.Has<PremiumStorageTag>())
                premium = entity;
            else if (level.Value < lowest)
                (ordinary, lowest) = (entity, level.Value);
        }
        return ordinary.IsNull ? premium : ordinary;
    }
}
