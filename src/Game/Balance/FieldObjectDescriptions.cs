namespace VazuZududuv;

/// <summary>A level or a construction stage of an object on the field.</summary>
public class FieldObjectLevel
{
    public enum MiniGameType { None, Swipe }

    [Lasting] static readonly ItemsSet NoResources = [];

    [Newtonsoft.Json.JsonProperty("NeedResources")]
    readonly ItemsSet _needResources = [];

    /// <summary>The mini game that the player has to win to pass this stage, if any.</summary>
    public MiniGameType MiniGame;
    public int MiniGameLevel;

    /// <summary>What the step costs; empty where a mini game is played instead.</summary>
    [Newtonsoft.Json.JsonIgnore]
    public ItemsSet NeedResources => MiniGame == MiniGameType.None ? _needResources : NoResources;
    public ItemsSet RevenueResources = [];

    [Newtonsoft.Json.JsonProperty("ConstructionTime")]
    public int ConstructionTimeSec;

    /// <summary>The player level that it needs.</summary>
    public int NeedLevelForUpgrade = 1;

    /// <summary>The player level that can't be left without it; 0 for none.</summary>
    public int RequirementForLevelUp;
    public Guid RequiredQuest;

    /// <summary>The steps that count for an object on the field now; null for what has none.</summary>
    public static IReadOnlyList<FieldObjectLevel>? GetLevelsFromEntity(Entity entity) =>
        entity.Match(out BuildingBalance building) ? entity.Has<BuildStage>() ? building.BuildLevels : building.Levels
        : entity.Match(out RestorableObjectBalance restorable) ? restorable.Levels
        : entity.Match(out DecorBalance decor) ? decor.Levels
        : null;
}

public class BuildingLevel : FieldObjectLevel
{
    /// <summary>The storage that the level adds.</summary>
    public ItemsSet CapacityContribution = [];

    [Newtonsoft.Json.JsonProperty("ProductionBoost")]
    public float ProductionBoostValue = 1;
}

public enum ProductionType { None, Queue, Garden, Exchanger }

public class BuildingDescription : BalanceDescription
{
    public List<BuildingLevel> Levels = [];

    /// <summary>The construction stages before the building stands.</summary>
    public List<FieldObjectLevel> BuildLevels = [];

    /// <summary>The player level that can't be left without the building; 0 for none.</summary>
    public int creationRequirementForLevelUp;
    public ProductionType ProductionType;
    public ItemsSet ProductionItems = [];

    /// <summary>The resource that hastens the building. Empty: hard currency.</summary>
    public Guid HastingResource;

    /// <summary>How many the player may have, by player level.</summary>
    public Dictionary<int, int> CountOnLevel = [];

    /// <summary>What an exchanger takes and what it gives for it.</summary>
    public List<(ResourceMeta Item1, ResourceMeta Item2)> ExchangeItems = [];
}

public class DecorDescription : BalanceDescription
{
    public List<FieldObjectLevel> Levels = [];
    public ItemsSet Cost = [];

    /// <summary>How many the player may have, by player level.</summary>
    public Dictionary<int, int> CountsOnLevel = [];

    /// <summary>The island that unlocks it.</summary>
    public Guid IslandForUnlock;
}

public class RestorableDescription : BalanceDescription
{
    public List<FieldObjectLevel> Levels = [];
    public bool ShowBubbleIfReady;
    public bool ShowArrow = true;
    public bool FreeToRestore;
}

/// <summary>One state of a stateful object: the quest that belongs to it.</summary>
public class StatefulObjectLevel
{
    public Guid Quest;
}

public class StatefulDescription : NamedDescription
{
    public List<StatefulObjectLevel> Levels = [];
}

public class AnimalDescription : NamedDescription
{
    public ResourceMeta? ProductionItem;

    /// <summary>What comes on top when it is fed.</summary>
    public ItemsSet RevenueResources = [];
    public Dictionary<int, int> CountOnLevel = [];
    public Guid Quest;
}

/// <summary>A kind of object that appears on the field by itself, round after round.</summary>
public class GenerateDescription : NamedDescription
{
    public ZoneType Zone;
    [Key(KeyKind.Id)] public string? GeneratedObjectName;

    /// <summary>Seconds between two rounds.</summary>
    public int GenerationTime;

    /// <summary>No more than this many stand at a time.</summary>
    public int MaxCount;

    /// <summary>How many come in a round.</summary>
    public int Count;
    public int Level;
    public float GenerationChance;
    public bool ReplaceEveryLaunch;
    public bool IsSave = true;
}

public enum PetType { Home, Island, Event }

public class PetDescription : BalanceDescription
{
    public PetType Type;
    public int IslandStars;

    /// <summary>The pet's share of what removed obstacles give.</summary>
    public float EnergyFactor = 1;

    /// <summary>Minutes.</summary>
    public float CoolDown = 1440;
    public int MaxEnergy = 100;
    public ResourceMeta FoodResource = new();
}

public class PandoraBoxDescription : NamedDescription
{
    /// <summary>What each further game costs.</summary>
    public List<int> CostGame = [];
    public List<PandoraBoxLevel> Levels = [];
    public List<PandoraBoxChestDescription> Chests = [];

    public int MaxGame => CostGame.Count;
}

public class PandoraBoxLevel
{
    public int RewardMultiplier;
}

public class PandoraBoxChestDescription
{
    public List<PandoraBoxRewardDescription> Rewards = [];
}

public class PandoraBoxRewardDescription
{
    public Guid Resource;

    /// <summary>The amount by player level.</summary>
    public List<int> CountOnPlayerLevel = [];
}
