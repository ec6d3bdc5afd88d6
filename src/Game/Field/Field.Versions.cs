using System.Text.Json;

namespace VazuZududuv;

// Saved islands catch up with their maps, which change from release to release, and are mended on the way.
public partial class Field
{
    /// <summary>Applies every newer version of the island's map, one after the other.</summary>
    void UpdateVersion(SceneObject? laidOutObjects)
    {
        var world = Game.CurrentWorld;
        var isNew = !world.Singleton.Match(out MapVersion version);
        if (isNew)
            world.Singleton.Set(version = 1);

        for (; TryReadVersion(world.Name, version + 1, out var removed, out var added); world.Singleton.Set(version))
        {
            // An island that is being played begins anew instead, once the player has read about it.
            if (!isNew && Game.CurrentWorldType == WorldType.Island && Game.IslandsController.TryGetIsland(world.Name, out var island))
            {
                if (Game.Gui is { } gui)
                    SingletonWindowBehaviour.GetInstance<IslandVersionDialog>(gui.systemDialogsContainer)
                        .Show(Game.IslandsController.GetIslandBalance(world.Name)?.ResetReward ?? [], island);
                break;
            }
            ApplyVersion(world, removed, added);
            version = version + 1;
        }

        ApplyVersionContainers(laidOutObjects);
        world.Group<BuildingBalance, Without<Level>>().ForeachDeprecated(static entity => entity.Set(new Level(1)));
        world.Group<DecorBalance, GenerateEnergyBalance, Without<Level>>().ForeachDeprecated(static entity => entity.Set(new Level(1)));
    }

    void ApplyVersion(World world, List<string> removed, JsonElement? added)
    {
        RemoveVersionObjects(world, removed);
        if (added is { } objects)
            AddVersionObjects(world, objects);
        Game.LoadSettings(world);
    }

    static void AddVersionObjects(World world, JsonElement save) => Flow.World.DeserializeWithNewGuid(save, world, Collections.Names);

    /// <summary>
    /// What a version takes away and what it adds; false when there is no such version. A broken one isn't there yet:
    /// half of it would leave the island between two maps.
    /// </summary>
    static bool TryReadVersion(string name, int version, out List<string> removed, out JsonElement? added)
    {
        (removed, added) = ([], null);
        var toRemove = BalanceManager.ReadMapTextAsset($"{name}_version{version}Destroy");
        var toAdd = BalanceManager.ReadMapTextAsset($"{name}_version{version}");
        if (toRemove == null && toAdd == null)
            return false;
        if (toRemove != null && !TryParse(toRemove, static json => json.EnumerateArray().Select(item => item.GetString() ?? "").ToList(), out removed))
            return false;
        if (toAdd != null)
        {
            if (!TryParse(toAdd, ReadSave, out var objects))
                return false;
            added = objects;
        }
        return true;
    }

    /// <summary>Whether a text has what stands on an island. In the save that is made of it, a broken one would stay for good.</summary>
    public static bool IsMap(string text) => TryParse(text, ReadSave, out _);

    /// <summary>Throws for a text that doesn't have the shape of a save: collections of entities under "objects".</summary>
    static JsonElement ReadSave(JsonElement json)
    {
        foreach (var collection in json.GetProperty("objects").EnumerateObject())
            if (collection.Value.EnumerateArray().Any(static entity => entity.ValueKind != JsonValueKind.Object))
                throw new FormatException($"The collection {collection.Name} holds something else than entities.");
        return json.Clone();
    }

    /// <param name="names">Tags, or the Guid of a kind with the cell of the one that is meant: "guid: x; y".</param>
    void RemoveVersionObjects(World world, List<string> names)
    {
        if (names.Count == 0)
            return;
        var places = new HashSet<(Guid, Cell)>();
        var tags = new HashSet<string>();
        foreach (var name in names)
            if (TryReadPlace(name, out var place))
                places.Add(place);
            else
                tags.Add(name);

        world.Group<Settings>().ForeachDeprecated<Settings, Position>((entity, settings, position) =>
        {
            if (places.Contains((settings, position)))
                DestroyWithChildren(entity, immediately: true);
        });
        world.Group<ObjectTag>().ForeachDeprecated<ObjectTag>((entity, tag) =>
        {
            if (tags.Contains(tag.Tag))
                DestroyWithChildren(entity, immediately: true);
        });
    }

    static bool TryReadPlace(string name, out (Guid, Cell) place)
    {
        place = default;
        var (colon, semicolon) = (name.IndexOf(':'), name.IndexOf(';'));
        if (colon <= 0 || semicolon < colon || !Guid.TryParse(name.AsSpan(0, colon).Trim(), out var guid)
            || !int.TryParse(name.AsSpan(colon + 1, semicolon - colon - 1), out var x) || !int.TryParse(name.AsSpan(semicolon + 1), out var y))
            return false;
        place = (guid, new Cell(x, y));
        return true;
    }

    /// <summary>Of several obstacles of one kind on one cell the first stays.</summary>
    void RemoveDuplicateObstacles()
    {
        var found = new HashSet<(string, Cell)>();
        var reported = new HashSet<(string, Cell)>();
        Game.CurrentWorld.Group<Obstacle>().ForeachDeprecated<ID, Position>((entity, id, position) =>
        {
            if (found.Add((id, position)))
                return;
            DestroyEntity(entity, immediately: false);
            if (reported.Add((id, position)))
                Log.Warning($"Duplicates of {id} has been removed");
        });
    }

    /// <summary>What can still be restored has a list of what was paid for it.</summary>
    void InitializeRestoreObjects() =>
        _world?.Group<Without<Upgrading>, Without<UpgradeCompletedGoal>>().ForeachDeprecated<RestorableObjectBalance, Level>((entity, balance, level) =>
        {
            if (level.Value < balance.LevelsCount)
                entity.Set(new UpgradeCompletedGoal([]));
        });

    /// <summary>Puts in an obstacle's place what it turns into. The null entity when it turns into nothing.</summary>
    public Entity ReplaceObstacle(Entity entity)
    {
        if (!entity.Match(out Settings settings, out ObstacleReplace replace, out Position position, out Size size)
            || !Game.Settings.TryGet(replace.Object, out Entity replacement))
            return default;

        var tag = entity.Match(out ObjectTag found) ? found.Tag : "";
        if (replacement.Has<NotInteract>())
            Events.Push(new ObstacleFullRemoveEvent(settings, entity, tag));
        var created = Game.CurrentWorld.Replace(entity, replacement, this);
        if (entity.Match(out GenerateResourceBalance generation) && generation.EnableGeneration)
            created.Set(new Timer(generation.Cooldown));
        else if (created.Match(out GenerateResourceBalance rest) && rest is { EnableGeneration: false, Cooldown: > 0 })
            created.Set(new Timer(rest.Cooldown));
        UpdateReachable(false, position, size);
        if (!created.Has<ObstacleReplace>())
            Events.Push(new UpgradeFullEvent(settings, tag));
        Hints.Resource.ShowHint(entity);
        return created;
    }
}
