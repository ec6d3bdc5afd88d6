namespace VazuZududuv;

// Not built yet.
/// <summary>Opens, finishes and closes the islands beyond the home island. None is open yet.</summary>
public class IslandsController
{
    public Island activeStoryIsland;
    public Island activeEventIsland;

    public void CheckStartCondition() { }

    public void OnIslandVisited(string name) => MarkVisited(name);

    public void MarkVisited(string name) { }

    public static void SetStars(Entity entity) { }

    public static bool IsIslandDone(Entity entity, bool accountDeprecated) =>
        entity.Match(out Island island) && island.Meta is { State: IslandState.Finished or IslandState.Closed }
        || accountDeprecated && entity.Has<DeprecatedTag>();

    /// <summary>An unknown island counts as done.</summary>
    public bool IsIslandDone(string name, bool accountDeprecated) => !TryGetIslandEntity(name, out var entity) || IsIslandDone(entity, accountDeprecated);

    public static bool IsIslandReadyToFinish(Entity entity) => entity.Has<ReadyToFinish>();

    /// <summary>An unknown island counts as ready.</summary>
    public bool IsIslandReadyToFinish(string name) => !TryGetIslandEntity(name, out var entity) || IsIslandReadyToFinish(entity);

    /// <summary>An island that is ready to finish asks for no more than is done.</summary>
    public static void GetQuests(string worldName, out int complated, out int quests)
    {
        complated = Game.Quests.GetCompleteQuestsCount(worldName);
        quests = Game.IslandsController.TryGetIslandEntity(worldName, out var island) && IsIslandReadyToFinish(island)
            ? complated
            : Game.Quests.GetQuestsCountByWorldName(worldName);
    }

    public void ReadyToFinishStoryIsland() { }

    public bool IsEventIslandActive() => !string.IsNullOrEmpty(activeEventIsland.Name);

    public bool IsEventsStarted() => false;

    public void CloseIsland(Island island, bool straightFinish) { }

    public void RestartNewVersionIsland(Island island) { }

    public void SendIslandUnlockAnalyticsEvent() { }

    public Sprite? GetIslandIcon(string name) => null;

    public long GetIslandVisitedTime(string name) => -1;

    public void CheatStart(Island island) { }

    public IslandDescription? GetIslandBalance(string name) => Game.BalanceManager.IslandsBalance.GetDescription(name);

    /// <summary>Adds the islands that open at a player level to a list.</summary>
    public void GetIslandsWithRequiredLevel(int requiredLevel, bool withEvents, List<Entity> islands)
    {
        foreach (var (_, island) in Game.BalanceManager.IslandsBalance)
            if (island.PlayerLevel == requiredLevel && (withEvents || island.IslandType != IslandType.Event) && TryGetIslandEntity(island.Name, out var entity))
                islands.Add(entity);
    }

    public Entity GetIslandEntity(Island island) => TryGetIslandEntity(island.Name, out var entity) ? entity : default;

    public bool TryGetIsland(string name, out Island island)
    {
        island = default;
        return TryGetIslandEntity(name, out var entity) && entity.Match(out island);
    }

    public bool TryGetIslandEntity(string name, out Entity entity)
    {
        if (Game.HomeWorld is { } home)
            foreach (var (found, island) in home.Group<Island>().Enumerate<Island>())
                if (island.Name == name)
                {
                    entity = found;
                    return true;
                }
        entity = default;
        return false;
    }

    /// <summary>Counts energy earned on an island.</summary>
    public void LogResourceAdded(string worldName, Guid resource, int count) { }

    /// <summary>Counts energy and hard currency spent on an island.</summary>
    public void LogResourceRemoved(string worldName, Guid resource, int count) { }

    /// <summary>What an event island's favours are counted in.</summary>
    public bool TryGetIslandCurrency(string name, out ResourceMeta? currency)
    {
        currency = null;
        return false;
    }
}
