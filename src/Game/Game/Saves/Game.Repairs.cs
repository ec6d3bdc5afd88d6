namespace VazuZududuv;

// What a save lacks when it comes from an older build or begins a new game.
public sealed partial class Game
{
    /// <summary>How many records of cleared obstacles without a tag a save keeps of each kind.</summary>
    public const int MostRecordsAlike = 25;

    /// <summary>Settings that no longer exist. What was made from them goes with them.</summary>
    [Lasting] static readonly HashSet<Guid> removedAssets = [new("27ef04524e180430d8cc81b533a29f28"), new("8614ab65-96a2-c894-ab3e-356af2b12dcd")];

    /// <summary>Completes the home world before the services look at it.</summary>
    public static void AfterLoad()
    {
        RemoveDuplicatedResources();
        RemoveSpareRecords();
        RepairObjects();
        LoadSettings(CurrentWorld);
        RenewFirstMap();
        InitializeSingleton(HomeWorld);
        CreateResources();
        foreach (var (entity, _) in HomeWorld.Group<Without<Level>>().Enumerate<BuildingBalance>())
            entity.Add(new Level(1));
        StorageSystem.UpdateCapacity();
        foreach (var (entity, _) in HomeWorld.Group<InStorage>().Enumerate<BuildingBalance>())
            entity.Set(new DisableView());

        InitializeAbGroup();
        InitializePlayer();
        InitializeClocks();
        if (!_isNew)
            MigrateOldSave();
        _log?.Clear();
    }

    /// <summary>Of several amounts of one resource the player keeps the largest.</summary>
    static void RemoveDuplicatedResources()
    {
        var largest = new Dictionary<Guid, (Entity Entity, int Value)>();
        var removed = new List<Entity>();
        foreach (var (entity, resource, settings) in HomeWorld.Group().Enumerate<Resource, Settings>())
        {
            var isKnown = largest.TryGetValue(settings.Value, out var known);
            if (isKnown)
                removed.Add(known.Value < resource.Value ? known.Entity : entity);
            if (!isKnown || known.Value < resource.Value)
                largest[settings.Value] = (entity, resource.Value);
        }
        if (removed.Count == 0)
            return;
        foreach (var entity in removed)
            entity.SafeDestroy(immediately: true);
        Analytics.Exception("Duplicated resources removed");
    }

    /// <summary>
    /// Weeds grow again for ever, and each one that is cleared leaves a record: by level 40 they would be nine tenths of the save.
    /// Quests and stars ask only for those with a tag.
    /// </summary>
    static void RemoveSpareRecords()
    {
        var kinds = HomeWorld.Group().Enumerate<RemovedObstacle>().Where(static found => found.Component1.Tag == "").GroupBy(static found => found.Component1.Settings);
        foreach (var (entity, _) in kinds.SelectMany(static kind => kind.Skip(MostRecordsAlike)).ToList())
            entity.Destroy();
    }

    /// <summary>Puts a missing port back, without which the player could never leave the home island.</summary>
    public static void RepairObjects()
    {
        var port = Settings.FieldEntities.Port;
        if (CurrentWorldType != WorldType.Home || port == default || CurrentWorld.MultipleObjects[port].Count > 0)
            return;
        var original = LoadIslandFromBalance(HomeIslandName);
        foreach (var entity in original.MultipleObjects[port])
            CurrentWorld.CreateEntity(entity);
        original.Dispose();
    }

    /// <summary>
    /// The first map of the home island had another coast and no tags, by which the story finds things. Nothing could be
    /// cleared on it, so such an island is laid out anew. Its buildings stay as they are, and go back to their sites.
    /// </summary>
    static void RenewFirstMap()
    {
        if (_isNew || HomeWorld.Group<ObjectTag>().HasEntities() || HomeWorld.Group<QuestDone>().HasEntities())
            return;
        var map = LoadIslandFromBalance(HomeIslandName);
        if (map.Group<ObjectTag>().HasEntities())
        {
            foreach (var (entity, _) in HomeWorld.Group<Without<BuildingBalance>>().Enumerate<Position>().ToList())
                entity.SafeDestroy(immediately: true);
            var buildings = HomeWorld.Group<With<BuildingBalance, Position>>().Enumerate<Settings>().ToList();
            foreach (var (entity, key, site) in map.Group().Enumerate<Settings, Position>())
                if (buildings.FindIndex(building => building.Component1.Value == key.Value) is >= 0 and var index)
                {
                    buildings[index].Entity.Set(site);
                    if (entity.Match(out ObjectTag tag))
                        buildings[index].Entity.Set(tag);
                    buildings.RemoveAt(index);
                }
                else
                    HomeWorld.CreateEntity(entity);
            LoadSettings(HomeWorld);
        }
        map.Dispose();
    }

    /// <summary>What the design data wants elsewhere after each start gets another place in its part of the home island.</summary>
    public static void ReplaceGeneratedObjects()
    {
        if (FieldView is not { } field || CurrentWorldType != WorldType.Home)
            return;
        foreach (var (_, generation) in BalanceManager.GenerateObjectBalance)
            if (generation is { ReplaceEveryLaunch: true, GeneratedObjectName: { } id } && Settings.TryGet(id, out Entity settings) && settings.Match(out Settings key))
                foreach (var entity in HomeWorld.MultipleObjects[key])
                    if (entity.Match(out Size size) && field.TryGetRandomFreePosition(entity, generation.Zone, size, out var cell))
                    {
                        field.RemoveFromField(entity);
                        entity.Set(new Position(cell));
                        field.AddEntity(entity);
                    }
    }

    /// <summary>Gives each entity what its settings entity has and it lacks.</summary>
    public static void LoadSettings(Flow.World world)
    {
        // Adding components moves entities about, so they are listed first.
        foreach (var (entity, key) in world.Group().Enumerate<Settings>().ToList())
            if (!Settings.TryGet(key, out Entity settings))
            {
                if (removedAssets.Contains(key.Value))
                    entity.Destroy(imidiatly: true);
            }
            else
            {
                entity.AddMissing(settings);
                if (entity.Has<SizeFlipped>() && settings.Match(out Size size))
                    entity.Set(new Size(size.y, size.x));
            }
    }

    /// <summary>Makes sure that the world has the entity that carries what belongs to all of it.</summary>
    public static void InitializeSingleton(World world)
    {
        if (!world.Singleton.IsNull)
            return;
        var singleton = world.CreateEntity();
        singleton.Add(new GlobalSingleton());
        singleton.Add(new Serializable(nameof(Collections.Types.Profile)));
    }

    /// <summary>Each resource that the player has never had begins with what new players get.</summary>
    static void CreateResources()
    {
        foreach (var (settings, initializer, key) in Settings.Group().Enumerate<ResourceInitializer, Settings>())
        {
            if (HomeWorld.UniqueObjects.TryGet(key, out Entity _))
                continue;
            var entity = HomeWorld.CreateEntity(settings);
            entity.Remove<ResourceInitializer>();
            entity.Add(new Resource(initializer.InitialCount, key.Value, encrypted: true));
            if (key.Value != Settings.Resources.InternalFriendPoint)
                entity.Add(new Serializable(nameof(Collections.Types.Resources)));
        }
        foreach (var (entity, resource) in HomeWorld.Group<Without<Offer>>().Enumerate<Resource>().ToList())
            entity.Set(new ResourceView(resource.Value));
    }

    static void InitializeAbGroup()
    {
        if (Analytics.TryGetForceAbGroup(out var forced))
        {
            AssignAbGroup(new AbGroup(forced));
            Analytics.ResetForceAbGroup();
        }
        if (!HomeWorld.Singleton.Has<AbGroup>())
            AssignAbGroup(new AbGroup(AbGroupType.A));
    }

    /// <summary>Puts the player into one of the halves that get different design data.</summary>
    public static void AssignAbGroup(AbGroup abGroup)
    {
        HomeWorld.Singleton.Set(abGroup);
        Analytics.SetCustomProperty("AbGroup", abGroup.Group.ToString());
        Save();
    }

    static void InitializePlayer()
    {
        var singleton = HomeWorld.Singleton;
        if (!singleton.Has<PurchasingData>())
            singleton.Add(new PurchasingData());
        if (!singleton.Has<OffersHistory>())
            singleton.Add(new OffersHistory { OffersFinishTime = [], PreviousOffers = [] });
        if (!singleton.Has<PlayerLevel>())
        {
            singleton.Add(new PlayerLevel(1));
            Analytics.LevelUp(1);
        }
        if (!singleton.Has<Avatar>())
            singleton.Add(new Avatar(Settings.Avatars.DefaultAvatar, Settings.Avatars.DefaultFrame, 0, 0));
        if (!singleton.Has<PlayerName>())
        {
            singleton.Add(new PlayerName("Player" + Dice.Roll(1000, 9999)));
            UploadUserInfo();
            IsNewPlayer = true;
        }
        singleton.Match(out ZuviAnalyticsData data);
        data.TotalSessions++;
        singleton.Set(data);
    }

    /// <summary>The game's time goes on from where the save left it, by as much as has passed since.</summary>
    static void InitializeClocks()
    {
        if (HomeWorld.Singleton.Match(out GameTime time))
            GameTime = time;
        else
            HomeWorld.Singleton.Add(GameTime);
        Now = GetInGameTime();
        lastUploadSeconds = lastSaveSeconds = Time.SinceStartup;
    }

    static void MigrateOldSave()
    {
        if (LastSaveVersion < BuildSettings.GetOldVersionInt(1, 14))
            foreach (var (entity, island) in HomeWorld.Group().Enumerate<Island>().ToList())
                if (island.Meta is not { Stars: > 0 }
                    && (IslandsController.IsIslandDone(entity, accountDeprecated: true) || IslandsController.IsIslandReadyToFinish(entity)))
                    IslandsController.SetStars(entity);

        // Resources had no levels of their own once.
        if (LastSaveVersion < BuildSettings.GetVersionInt(1, 32, 1) && HomeWorld.Singleton.Match(out PlayerLevel level))
            foreach (var (_, _, key) in HomeWorld.Group().Enumerate<Resource, Settings>().ToList())
                if (BalanceManager.TryGetDescription<ResourceDescription>(key.Value, out var description) && description.UnlockLevel <= level)
                    Resource.Unlock(key.Value);
    }

    // ---- buildings without which no game can go on

    /// <summary>Puts necessary buildings that are gone back into the storage.</summary>
    void CheckNecessaryBuildings()
    {
        if (IsException || !HomeWorld.Loaded)
            return;
        foreach (var building in Settings.Assets.NecessaryBuildings)
        {
            if (!Settings.TryGet((Settings)building.Guid, out Entity settings))
                continue;
            if (HomeWorld.Buildings.TryGet(building.Guid, out Entity entity))
            {
                if (!entity.Has<Position>() && !entity.Has<InStorage>())
                    entity.Add(new InStorage());
                if (!entity.Has<Level>())
                    entity.Add(new Level(1));
            }
            else
            {
                entity = HomeWorld.CreateEntity(settings);
                entity.Remove<Position>();
                Store(entity, Collections.Types.Buildings);
            }
        }
    }

    /// <summary>Puts a new building or decoration where the player finds it and can place it.</summary>
    static void Store(Entity entity, Collections.Types collection)
    {
        entity.Set(new InStorage());
        entity.Set(new DisableView());
        entity.Set(new Level(1));
        entity.Set(new Serializable(collection.ToString()));
    }

    /// <summary>False, after a word to the player, when the home world lacks what its save must not lack.</summary>
    /// <param name="checkComponents">The buildings must also be somewhere and have a level.</param>
    public static bool ValidateNecessaryBuildings(World world, string worldName, bool checkComponents)
    {
        if (worldName != HomeIslandName)
            return true;
        foreach (var building in Settings.Assets.NecessaryBuildings)
        {
            if (!Settings.TryGet((Settings)building.Guid, out Entity _))
                continue;
            if (!world.Buildings.TryGet(building.Guid, out Entity entity))
                return Refuse("[1]");
            if (checkComponents && (!entity.Has<Level>() || !entity.Has<Position>() && !entity.Has<InStorage>()))
                return Refuse("[2]");
        }
        return true;

        static bool Refuse(string reason)
        {
            ShowErrorMessage(Strings.Errors.Error, Strings.Errors.LoadingError + reason, reload: true);
            return false;
        }
    }
}
