namespace VazuZududuv;

public partial struct Resource
{
    const long FarthestSource = 1_000_000;

    /// <summary>
    /// Gives what is missing of a rare thing to a player who is on an island that has none of it, so that nobody is stuck
    /// there. Nothing happens at home.
    /// </summary>
    /// <param name="findPath">Also when there is some, but no way there.</param>
    /// <param name="excludeResources">What the player can't pay for a way with, either.</param>
    public static void AddMissing(Entity source, Guid resource, int count, bool findPath, List<Guid>? excludeResources = null)
    {
        var missing = count - GetValue(resource);
        if (Game.CurrentWorldType == WorldType.Home || missing < 1 || !CanAddMissing(resource) || !CanAddMissing(resource, findPath, excludeResources))
            return;
        Add(resource, missing, source, IncomeSource.Exchange);
        if (Game.Settings.TryGet(resource, out ID id))
            Analytics.LogSpend(Analytics.GetCategory("AddMissing", source, ""), id, missing, "hard", 0);
    }

    public static void AddMissing(Entity source, ResourceMeta resource, bool findPath) =>
        AddMissing(source, resource.Guid, resource.Count, findPath);

    public static void AddMissing(Entity source, IReadOnlyDictionary<string, ResourceMeta> resources, bool findPath)
    {
        foreach (var (_, meta) in resources)
            AddMissing(source, meta, findPath);
    }

    /// <summary>A thing that is found, not made, and not at home.</summary>
    public static bool CanAddMissing(Guid resource) =>
        Game.BalanceManager.TryGetDescription<ResourceDescription>(resource, out var description)
        && description is { RequiredItems: null or { Count: 0 }, Storage: StorageType.Rare or StorageType.Event, OccupyStorage: false }
        && description.ResourceLocation != IslandDescription.HomeIsland;

    /// <summary>The island offers no way to it.</summary>
    public static bool CanAddMissing(Guid resource, bool findPath, List<Guid>? excludeResources)
    {
        if (Game.FieldView is not { } field)
            return false;
        var hint = new Hints.Resource(resource, allowObstacles: true, allowAllResources: true);
        var sources = new List<Entity>();
        foreach (var (entity, _, _) in Game.CurrentWorld.Group<Position>().Enumerate<Position, Size>())
            if (hint.ObjectFilter(entity))
            {
                if (field.IsReachable(entity))
                    return false;
                sources.Add(entity);
            }
        if (sources.Count == 0)
            return true;
        if (!findPath)
            return false;
        var excluded = new HashSet<Guid> { resource };
        excluded.UnionWith((excludeResources ?? []).Where(CanAddMissing));
        return field.FindNearestReachableEntity(
            sources, throughObstacles: true, throughLockByQuest: false, throughLockByLevel: true, excluded, FarthestSource).IsNull;
    }
}
