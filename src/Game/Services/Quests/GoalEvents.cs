namespace VazuZududuv;

// What the player did, told to the goals of quests. Each stands for one frame on an entity of its own beside Event.
// Resources and objects are named by the identity of their settings.

/// <summary>The entity is a goal event and goes at the end of the frame.</summary>
public struct Event : IComponent;

public struct EventNextFrame : IComponent;

/// <summary>An object reached a new level.</summary>
public struct UpgradeEvent(Guid settings, Entity upgradedEntity, int level, string tag) : IComponent
{
    public Guid Settings = settings;
    public Entity UpgradedEntity = upgradedEntity;
    public int Level = level;
    public string Tag = tag;
}

/// <summary>An object reached its last level, or a finished one took an obstacle's place.</summary>
public struct UpgradeFullEvent(Guid settings, string tag) : IComponent
{
    public Guid Settings = settings;
    public string Tag = tag;
}

/// <summary>A construction or an upgrade was finished.</summary>
public struct BuildUpgradeEvent : IComponent;

public struct ReachabilityUpdated : IComponent;

/// <summary>A merchant left and paid for the deals.</summary>
public struct MerchantDealCompleted(MerchantType type) : IComponent
{
    public MerchantType Type = type;
}

public struct PandoraBoxOpened : IComponent;
public struct Match3Played : IComponent;

public struct ResourceExchanged(Guid resource) : IComponent
{
    public Guid Resource = resource;
}

public struct AnimalFed(Guid animal) : IComponent
{
    public Guid Animal = animal;
}

public struct MovedEvent : IComponent;

/// <summary>The player gained a resource in whatever way.</summary>
public struct CollectEvent(Guid settings, int count) : IComponent
{
    public Guid Settings = settings;
    public int Count = count;
}

/// <summary>How much of a resource there is after a purchase.</summary>
public struct MaxResourceEvent(Guid settings, int count) : IComponent
{
    public Guid Settings = settings;
    public int Count = count;
}

public struct ProductionCollectEvent(Guid settings, int count) : IComponent
{
    public Guid Settings = settings;
    public int Count = count;
}

public struct BuildingProductionCollectEvent(Guid buildingSettings, int count) : IComponent
{
    public Guid BuildingSettings = buildingSettings;
    public int Count = count;
}

public struct GardenHarvestEvent(Guid settings, int count) : IComponent
{
    public Guid Settings = settings;
    public int Count = count;
}

public struct SpendEvent(Guid settings, int count) : IComponent
{
    public Guid Settings = settings;
    public int Count = count;
}

/// <summary>Bought for hard currency.</summary>
public struct BuyEvent(Guid settings, int count) : IComponent
{
    public Guid Settings = settings;
    public int Count = count;
}

public struct StartDealEvent : IComponent;
public struct FinishDealEvent : IComponent;
public struct LearnEvent : IComponent;
public struct RegionOpened : IComponent;
public struct OcupedEvent : IComponent;

/// <summary>One step of an obstacle's removal was done.</summary>
public struct ObstacleRemoveEvent(Guid settings, Entity obstacle, string tag) : IComponent
{
    public Guid Settings = settings;
    public Entity Obstacle = obstacle;
    public string Tag = tag;
}

/// <summary>An obstacle is gone, or something else took its place.</summary>
public struct ObstacleFullRemoveEvent(Guid settings, Entity obstacle, string tag) : IComponent
{
    public Guid Settings = settings;
    public Entity Obstacle = obstacle;
    public string Tag = tag;
}

public struct QuestCompleteEvent(Guid quest, string id) : IComponent
{
    public Guid Quest = quest;
    public string Id = id;
}

public struct GameEntered : IComponent;
