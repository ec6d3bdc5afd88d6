namespace VazuZududuv;

// Finding islands, and noting visits and what is spent there.
public sealed partial class IslandsController
{
    public Island GetActiveStoryIsland() => activeStoryIsland;

    public Island GetActiveEventIsland() => activeEventIsland;

    public bool IsStoryIslandActive() => activeStoryIsland.Name != null;

    public bool IsEventIslandActive() => activeEventIsland.Name != null;

    /// <summary>The name's letter case doesn't matter; an island that is disabled, or has no design record, isn't found.</summary>
    public bool TryGetIsland(string? name, out Island island) => TryFind(name, out _, out island);

    bool TryFind(string? name, out Entity entity, out Island island)
    {
        foreach (var (found, record, balance) in Game.HomeWorld.Group().Enumerate<Island, IslandBalance>())
            if (balance.Description.IsEnabled && string.Equals(record.Name, name, StringComparison.OrdinalIgnoreCase)
                && (!found.Has<DeprecatedTag>() || GetIslandBalance(record.Name) != null))
            {
                (entity, island) = (found, record);
                return true;
            }
        (entity, island) = (default, default);
        return false;
    }

    /// <summary>By its exact name, and also when it is disabled.</summary>
    public bool TryGetIslandEntity(string? islandName, out Entity entity) => !(entity = FindEntity(islandName)).IsNull;

    public Entity GetIslandEntity(Island island) => FindEntity(island.Name);

    static Entity FindEntity(string? name) => name != null && Game.HomeWorld.Islands.TryGet(new Island(name), out Entity entity) ? entity : default;

    /// <summary>A list, so that the caller may change them. In the order of the design data, which no change of tags disturbs.</summary>
    List<(Entity Entity, Island Island, IslandDescription Design)> ListIslands()
    {
        var islands = new List<(Entity, Island, IslandDescription)>();
        foreach (var name in _islandBalance.Keys)
            if (FindEntity(name) is var entity && entity.Match(out Island island, out IslandBalance balance))
                islands.Add((entity, island, balance.Description));
        return islands;
    }

    public IslandDescription? GetIslandBalance(string? name) => name != null && _islandBalance.TryGetValue(name, out var balance) ? balance.Description : null;

    public Sprite? GetIslandIcon(string? name) =>
        !TryFind(name, out var entity, out _) ? null
        : entity.Match(out GuiImageLazyLoad image) ? image.Sprite
        : entity.Match(out GuiAtlasImageLazyLoad atlasImage) ? atlasImage.Sprite
        : null;

    /// <summary>An unknown or disabled island counts as done.</summary>
    public bool IsIslandDone(string? name, bool accountDeprecated) => !TryFind(name, out var entity, out _) || IsIslandDone(entity, accountDeprecated);

    public static bool IsIslandDone(Entity entity, bool accountDeprecated) =>
        !entity.Match(out Island island) || island.Meta is { State: IslandState.Finished or IslandState.Closed } || accountDeprecated && island.Deprecated;

    /// <summary>An unknown or disabled island counts as ready.</summary>
    public bool IsIslandReadyToFinish(string? name) => !TryFind(name, out var entity, out _) || IsIslandReadyToFinish(entity);

    public bool HasBellRung(string? name) =>
        TryGetIslandEntity(name, out var island) && (IsIslandReadyToFinish(island) || IsIslandDone(island, accountDeprecated: false));

    public static bool IsIslandReadyToFinish(Entity entity) => entity.Has<ReadyToFinish>();

    /// <summary>The first island that hasn't started; without a name, and with the level -1, when there is none.</summary>
    public Island GetNextIsland(out int requiredLevel)
    {
        var next = ListIslands().Find(static found => found is { Design.IsEnabled: true, Island: { Deprecated: false, Meta.State: IslandState.WaitForCondition } });
        requiredLevel = next.Design?.PlayerLevel ?? -1;
        return next.Island;
    }

    /// <summary>Adds the islands that open at a player level to a list.</summary>
    public void GetIslandsWithRequiredLevel(int requiredLevel, bool withEvents, List<Entity> islands)
    {
        foreach (var (entity, _, design) in ListIslands())
            if (design.IsEnabled && design.PlayerLevel == requiredLevel && (withEvents || design.IslandType != IslandType.Event))
                islands.Add(entity);
    }

    // ---- visits

    public void MarkVisited(string name)
    {
        if (!TryFind(name, out var entity, out var island))
            return;
        entity.Set(new LastVisitingTime(TimeUtils.ConvertToTimestamp(Game.Now)));
        entity.Set(island);
    }

    public void OnIslandVisited(string name)
    {
        if (!TryFind(name, out var entity, out var island))
            return;
        (island.Meta!.IsVisited, island.Meta.IsNew) = (true, false);
        entity.Remove<New>();
        MarkVisited(name);
    }

    /// <summary>The chart counts the stars of the island that it is opened on, but not every way from there leads over it.</summary>
    public void OnIslandLeft(World world)
    {
        OnIslandVisited(world.Name);
        if (FindEntity(world.Name) is { IsNull: false } entity && RaiseStars(entity, CalcIslandStars(entity, world)))
            UpdateStarsPet();
    }

    /// <summary>In seconds since 1970; -1 for an island that was never visited.</summary>
    public long GetIslandVisitedTime(string name) => TryFind(name, out var entity, out _) && entity.Match(out LastVisitingTime time) ? time.VisitTimestamp : -1;

    // ---- statistics

    /// <summary>Counts energy earned on an island.</summary>
    public void LogResourceAdded(string worldName, Guid resourceGuid, int count)
    {
        if (resourceGuid == Game.Settings.Resources.Energy && TryGetIsland(worldName, out var island))
            island.Meta!.EnergyEarned += count;
    }

    /// <summary>Counts energy and hard currency spent on an island.</summary>
    public void LogResourceRemoved(string worldName, Guid resourceGuid, int count)
    {
        if (!TryGetIsland(worldName, out var island))
            return;
        if (resourceGuid == Game.Settings.Resources.Hard)
            island.Meta!.CrystalSpent += count;
        else if (resourceGuid == Game.Settings.Resources.Energy)
            island.Meta!.EnergySpent += count;
    }
}
