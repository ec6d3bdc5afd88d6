namespace VazuZududuv;

/// <summary>An island: the player's own, one of the story, or another player's.</summary>
public partial class World : Flow.World
{
    readonly SingletonContainer<GlobalSingleton> _singleton = new();
    readonly SingletonContainer<Passability> _passability = new();
    readonly SingletonContainer<Select> _fieldSelect = new(Filter.Create<With<Position, Size>>());
    readonly SingletonContainer<MerchantShipTag> _merchantShip = new();
    bool _blockSave;

    public World(string name)
    {
        Name = name;
        AddContainer(_singleton);
        AddContainer(_passability);
        AddContainer(_fieldSelect);
        AddContainer(UniqueObjects);
        AddContainer(BuildingInfos);
        AddContainer(Quests);
        AddContainer(DailyQuests);
        AddContainer(DoneQuests);
        AddContainer(BankItems);
        AddContainer(Offers);
        AddContainer(AdvertisingPlacements);
        AddContainer(MultipleObjects);
        AddContainer(ConstructorObjects);
        AddContainer(StorageObjects);
        AddContainer(_merchantShip);
        AddContainer(MerchantTiaDictionary);
        AddContainer(Islands);
        AddContainer(Buildings);
        AddContainer(RemovedObstacles);
    }

    /// <summary>"save" for the player's own world and for a visited one, else the island's name.</summary>
    public string Name { get; }

    /// <summary>The public id of the player whose island is visited; null for the player's own worlds.</summary>
    public string? HostId { get; set; }

    /// <summary>What there is one of in a world, such as each resource, by its settings.</summary>
    public DictionaryContainer<Settings> UniqueObjects { get; } = new(Filter.Create<Unique>());

    /// <summary>Everything else, by its settings. The following three are parts of it.</summary>
    public MultiDictionaryContainer<Settings> MultipleObjects { get; } = new(Filter.Create<Without<Unique>>());
    public MultiDictionaryContainer<Settings> Buildings { get; } = new(Filter.Create<BuildingBalance>());
    public MultiDictionaryContainer<Settings> StorageObjects { get; } = new(Filter.Create<With<InStorage, BuildingBalance>>());
    public MultiDictionaryContainer<Settings> ConstructorObjects { get; } = new(Filter.Create<InConstructor>());

    public DictionaryContainer<BuildingInfo> BuildingInfos { get; } = new();
    public DictionaryContainer<Quest> Quests { get; } = new();
    public DictionaryContainer<DailyQuest> DailyQuests { get; } = new();
    public DictionaryContainer<QuestDone> DoneQuests { get; } = new();
    public DictionaryContainer<BankItem> BankItems { get; } = new();
    public MultiDictionaryContainer<Offer> Offers { get; } = new();
    public DictionaryContainer<AdvertisingPlacement> AdvertisingPlacements { get; } = new();
    public DictionaryContainer<Island> Islands { get; } = new();
    public DictionaryContainer<RemovedObstacle> RemovedObstacles { get; } = new();
    public DictionaryContainer<MerchantTiaTag> MerchantTiaDictionary { get; } = new();

    // Each the null entity while there is none.

    /// <summary>The entity that carries what belongs to the whole world.</summary>
    public Entity Singleton => _singleton.Entity;
    public Entity Passability => _passability.Entity;
    public Entity MerchantShip => _merchantShip.Entity;
    public Entity MerchantTia => MerchantTiaDictionary.TryGet(default, out Entity tia) ? tia : default;

    /// <summary>What has to end when the world is left.</summary>
    public CompositeDisposable WorldDisposable { get; } = new();

    /// <summary>The world is not to be written to disk. Another player's never is: it would take the place of one's own.</summary>
    public bool BlockSave => _blockSave || Name == Game.HomeIslandName && !IsHome;

    /// <summary>The player's own world. A visited one only bears its name.</summary>
    bool IsHome => this == Game.HomeWorld;

    /// <summary>Keeps this world from being written to disk for the rest of its life.</summary>
    public void SetBlockSave() => _blockSave = true;

    /// <summary>Saves from before 1.16.1 don't hold the whole island.</summary>
    public bool IsFullJsonSupport() => Version >= BuildSettings.GetVersionInt(1, 16, 1);

    public void AfterLoad() => Game.IslandsController.CheckStartCondition();

    /// <summary>The call is dropped when the world is left before.</summary>
    public void CallAfter(float seconds, Action action) => WorldDisposable.Add(Game.CallAfterSecondsOld(seconds, action));

    /// <inheritdoc cref="CallAfter"/>
    public void CallNextFrame(Action action) => WorldDisposable.Add(Game.CallNextFrameOld(action));

    public void OnLeave() => WorldDisposable.Clear();

    // ---- steps

    /// <summary>What goes on at home wherever the player is.</summary>
    protected override void OnIdleUpdate()
    {
        IdleTimerSystem();
        RecoveryResourcesSystem();
        StorageUpgradeSystem();
        IslandSystem();
    }

    /// <summary>The world that is shown.</summary>
    protected override void OnUpdate()
    {
        var isGuest = Game.CurrentWorldType == WorldType.Guest;
        if (Game.FieldView != null)
        {
            if (!isGuest)
                UpdateFieldModel();
            UpdateFieldView(isGuest);
        }
        QuestSystem<Without<EventSideQuest>>();
    }

    protected override void OnPostUpdate()
    {
        if (IsHome)
            PlayerLevelSystem();
        StorageSystem.Update();
        if (IsHome)
        {
            DailyQuestSystem();
            OffersSystem.Process(this);
            QuestSystem<GoldPassQuest>();
        }
        else
            QuestSystem<EventSideQuest>();
    }

    void UpdateFieldModel()
    {
        TimerSystem();
        BuildingSystem();
        UpgradingSystem();
        QueueSessionSystem();
        TimerFrozenSystem();
        BankSystem();
    }

    /// <param name="isGuest">Another player's island can only be looked at.</param>
    void UpdateFieldView(bool isGuest)
    {
        DisableViewSystem();
        PrefabAddViewSystem();
        AnimalViewSystem();
        PetViewSystem();
        BuildingViewSystem();
        DecorViewSystem();
        RestoreObjectViewSystem(isGuest);
        if (!isGuest)
        {
            BombBubbleSystem();
            // It follows the player's own quests, and a visitor is to see how far the host's story has come.
            StatefulObjectSystem();
        }
        SortSystem();
        ConfirmGuiSystem();
        MoveSystem.Update();
        if (!isGuest)
        {
            SelectSystem.Update();
            CanRemoveObstacleBubble.Update();
            RemoveObstacleSystem.Update();
        }
        FogSystem();
        NpcSystem();
        EnemySystem();
        if (!isGuest)
            TiaMerchantViewSystem();
        GardenFieldSystem.Update();
        BuildingsViewSystem();
        RoadsViewSystem();
        AnimalSystem();
        WalkSystem();
        HeroViewSystem();
        if (!isGuest)
            SessionViewSystem();
        CollectResourceSystem.Update();
        if (!isGuest)
            NewBuildingSystem();
        HighlightSystem.Update();
        FogViewSystem();
        QuestViewSystem();
        TutorialSystem();
        if (!isGuest)
        {
            MerchantModelSystem();
            GenerateResourceSystem.Update();
        }
        PrefabRemoveViewSystem();
        if (!isGuest)
            MerchantViewSystem();
        GenerateObjectsSystem.Update();
        if (!isGuest)
        {
            CanUpgradeSystem.Update();
            CanBuildSystem.Update();
            PandoraBoxSystem();
            Match3System();
            LibrarySystem();
            HealthSystem();
            BombSystem.Update();
        }
        WaypointSystem.Update();
        if (!isGuest)
            PortalSystem();
        StaticReplaceSystem();
        CompetitiveCurrencySystem.Update();
        LeaguesSystem.Update();
        ChangingStageSystem.Update();
    }
}
