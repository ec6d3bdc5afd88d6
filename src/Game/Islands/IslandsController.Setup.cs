/*
 * Builds the tables of island designs, brings the island entities in the home world into line with
 * them, and closes those that can't go on. Progress stays in the saved IslandMeta, while
 * requirements and deprecation are taken anew from the design. Islands that are to go are first
 * only marked with DeprecatedTag, and closed in a later step, when all the others have their
 * design record and the active ones are known.
 */
namespace VazuZududuv;

// At every start the islands of the save are held against the design data, which may have changed since.
public sealed partial class IslandsController
{
    /// <summary>
    /// The order matters: the tables must be filled before islands are matched with them, and
    /// TryFind and ListIslands see only entities that InitializeIslands has given a balance. Pets
    /// come last, because closing islands may raise the stars.
    /// </summary>
    public IslandsController()
    {
        ParseIslands();
        InitializeIslands();
        CheckReplaceIsland();
        CloseDeprecatedIsland();
        UpdateStarsPet();
    }

    void ParseIslands()
    {
        // The settings come in the order of their files, the story's islands in that of the design data.
        List<string> order = [.. Game.BalanceManager.IslandsBalance.Settings.Keys];
        var islands = Game.Settings.Group().Enumerate<IslandBalance, Settings>().ToList();
        // IndexOf gives -1 for a missing name, so broken records come first and are logged. Of two
        // records with one name the earlier is kept, and both tables end up with the same keys,
        // which CreateIsland relies on.
        foreach (var (entity, balance, settings) in islands.OrderBy(found => order.IndexOf(found.Component1.Description?.Name!)))
            if (balance.Description == null)
                Log.Error($"balance.Description == null: {settings.Value}; {entity.GetId()}");
            else if (string.IsNullOrEmpty(balance.Name))
                Log.Error($"balance.Description.Name == null: {settings.Value}; {entity.GetId()}");
            else if (_islandSettings.TryAdd(balance.Name, settings))
                _islandBalance.Add(balance.Name, balance);
            else
                Log.Error($"The island \"{balance.Name}\" stands twice in the design data; {settings.Value} is left out.");
        _notifications.Add(new IslandNotification("IslandEvent1", 6, 8));
    }

    void InitializeIslands()
    {
        var saved = new HashSet<Island>();
        foreach (var (entity, island) in Game.HomeWorld.Group().Enumerate<Island>().ToList())
        {
            if (!saved.Add(island))
            {
                Log.Error($"The island \"{island.Name}\" stands twice in the save; one is left out.");
                entity.SafeDestroy(immediately: true);
                continue;
            }
            // The steps below read Meta without a null check. A new one starts in
            // WaitForCondition.
            if (island.Meta == null)
                entity.Set(island with { Meta = new IslandMeta() });
            if (_islandBalance.ContainsKey(island.Name ?? ""))
                continue;
            // The design no longer knows this island. The loop below passes it by, and
            // CloseDeprecatedIsland closes it if it isn't completed.
            entity.Remove<New>();
            entity.Set(new DeprecatedTag());
        }

        foreach (var (name, balance) in _islandBalance)
        {
            var design = balance.Description;
            if (!TryGetIslandEntity(name, out var entity) && (entity = CreateIsland(name)).IsNull)
                continue;
            entity.Set(balance);
            var island = InitializeRequirements(entity, design);
            if (design.IslandType == IslandType.Event)
                entity.Set(new EventIslandTag());
            if (design.Deprecated)
            {
                // Skips the restoring, so a deprecated island doesn't become the active one even
                // if its saved state is Active.
                entity.Set(new DeprecatedTag());
                continue;
            }
            Reinstate(entity, island.Meta!);
            if (island.Meta!.State == IslandState.Active)
                RestoreActive(entity, island, design.IslandType);
        }
    }

    /// <summary>An island whose design record was broken for a while goes on where it was.</summary>
    static void Reinstate(Entity entity, IslandMeta meta)
    {
        // An island that was closed for being deprecated stays closed and keeps both tags. One
        // that was only tagged is freed, and loses its end time unless it was completed.
        if (!entity.Has<DeprecatedTag>() || meta.State == IslandState.Closed && entity.Has<DeprecatedClosedTag>())
            return;
        entity.Remove<DeprecatedTag>();
        entity.Remove<DeprecatedClosedTag>();
        if (!entity.Has<IsCompleted>())
            meta.EndTime = 0;
    }

    Entity CreateIsland(string name)
    {
        if (!Game.Settings.TryGet(_islandSettings[name], out Entity settings))
            return default;
        var entity = Game.HomeWorld.CreateEntity(settings);
        entity.Set(new Island(name) { Meta = new IslandMeta() });
        return entity;
    }

    static Island InitializeRequirements(Entity entity, IslandDescription design)
    {
        entity.Match(out Island saved);
        // Passes on the same Meta object, so a later change to it shows in this copy of the island
        // too.
        var island = new Island(saved.Meta, saved.Name, design.RequiredIsland, design.RequiredQuest, design.Deprecated);
        entity.Set(island);
        return island;
    }

    void RestoreActive(Entity entity, Island island, IslandType type)
    {
        // One event island can be active. The one with the tag has precedence: if A has none and B
        // has it, A is passed over and B is taken. If nobody has it, the first active one gets it,
        // which shuts out the rest.
        if (type == IslandType.Story)
            MakeActiveStoryIsland(entity, island);
        else if (type == IslandType.Event && (entity.Has<CurrentEventIsland>() || !Game.HomeWorld.Group<CurrentEventIsland>().HasEntities()))
        {
            ValidateEventIsland(entity);
            entity.Set(new CurrentEventIsland());
            activeEventIsland = island;
        }
    }

    static void ValidateEventIsland(Entity entity)
    {
        if (!entity.Has<EventIteration>())
            entity.Set(new EventIteration(0));
    }

    /// <summary>A player who has finished an island doesn't play the one that replaces it.</summary>
    void CheckReplaceIsland()
    {
        foreach (var (entity, island, design) in ListIslands())
        {
            // TryFind comes first because IsIslandDone by name would take an unknown island for
            // done. An island that the game closed as deprecated doesn't count as finished by the
            // player.
            if (entity.Has<IsCompleted>() || !TryFind(design.ReplacedIsland, out var replaced, out _)
                || !IsIslandDone(replaced, accountDeprecated: false) || replaced.Has<DeprecatedClosedTag>())
                continue;
            CloseIsland(island, straightFinish: false);
            if (replaced.Has<IsCollected>())
                entity.Set(new IsCollected());
        }
    }

    void CloseDeprecatedIsland()
    {
        foreach (var (entity, island) in ListUnfinished())
        {
            if (!entity.Has<DeprecatedTag>())
                continue;
            CloseIsland(island, straightFinish: false);
            // Tells this closing from a player's own finish, for Reinstate and CheckReplaceIsland
            // at later starts.
            entity.Set(new DeprecatedClosedTag());
        }

        // An island that was only paid for in part has no progress that a new build could spoil.
        foreach (var (entity, island) in ListUnfinished())
        {
            if (island.Meta!.State == IslandState.WaitForCondition || GetIslandBalance(island.Name) is not { } design
                || Game.LastSaveVersion >= BuildSettings.GetVersionInt(design.VersionMajor, design.VersionMinor, design.VersionFix))
                continue;
            // Stars are counted before closing, while the island's own state still decides: one
            // whose bell hasn't rung counts 0 and is raised to two, a ready one that has earned
            // three gets three.
            SetStars(entity);
            CloseIsland(island, straightFinish: false);
        }

        if (Game.LastSaveVersion < BuildSettings.GetVersionInt(1, 21, 0))
            foreach (var (_, island) in ListUnfinished())
                if (HasOutdatedSave(island.Name))
                    CloseIsland(island, straightFinish: false);
    }

    /// <summary>
    /// Copied into a list, since closing changes the entities while the callers loop. Each pass
    /// asks anew, so islands completed by then are left out.
    /// </summary>
    static List<(Entity, Island)> ListUnfinished() =>
        [.. Game.HomeWorld.Group<Serializable, Without<IsCompleted>>().Enumerate<Island>().ToList().Select(static found => (found.Entity, found.Component1))];

    static bool HasOutdatedSave(string name)
    {
        // Without a save there is nothing outdated. A loaded world belongs to this method, which
        // has to dispose of it.
        if (Game.LoadIslandFromSave(name) is not { } world)
            return false;
        var isOutdated = !world.IsFullJsonSupport();
        world.Dispose();
        return isOutdated;
    }
}
