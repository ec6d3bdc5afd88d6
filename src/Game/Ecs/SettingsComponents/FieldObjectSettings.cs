using System.Numerics;
using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The footprint in cells.</summary>
public struct Size(Cell value) : IFieldObjectSettings
{
    [Field] public Cell Value = value;

    public Size(int x, int y) : this(new Cell(x, y)) { }

    public int x { readonly get => Value.X; set => Value.X = value; }
    public int y { readonly get => Value.Y; set => Value.Y = value; }

    public static implicit operator Cell(Size size) => size.Value;
    public static implicit operator Size(Cell value) => new(value);
}

/// <summary>Where icons and bubbles stand over the middle of the footprint.</summary>
public struct FieldIconOffset(Vector2 offset, Vector2 confirmUIOffset, List<FieldIconOffset.LevelAndOffset> offsetOnLevel)
    : IFieldObjectSettings
{
    [Field] Vector2 _offset = offset;
    [Field] Vector2 _confirmUIOffset = confirmUIOffset;
    [Field] List<LevelAndOffset>? _offsetOnLevel = offsetOnLevel;

    public struct LevelAndOffset : IFieldGroup
    {
        [Field] public int Level;
        [Field] public Vector2 Offset;
    }

    public readonly float X => _offset.X;
    public readonly float Y => _offset.Y;
    public readonly Vector2 ConfirmUIOffset => _confirmUIOffset;

    /// <summary>Takes the place of the offset at its level.</summary>
    public readonly IReadOnlyList<LevelAndOffset> OffsetOnLevel => _offsetOnLevel ?? [];
}

public enum HeroType { Jack, Sophie }

public struct Hero(HeroType heroType) : IComponent
{
    public HeroType HeroType = heroType;
}

public enum ObstacleType { Other, Plant, Stone, Tree, Amphora, Chest, Present, Shell, Construction }

public struct Obstacle : IFieldObjectSettings
{
    [Field] public ObstacleType Type;

    /// <summary>No hero has to go there.</summary>
    [Field] public bool FastRemove;
}

public enum ConcreteType { Cyclope, Ghost, Chicken, Cow, Sheep, Pig, Minotaur }

/// <summary>Which sound answers a tap.</summary>
public struct ObjectType : IFieldObjectSettings
{
    [Field] public ConcreteType Type;
}

public enum InteractionType { Empty, CleaningStatue, UseBomb }

public struct InteractionObject : IFieldObjectSettings
{
    [Field] public InteractionType InteractionType;
}

public struct Road : IFieldObjectSettings
{
    [Field] public int Level;
    [Field] public RoadSettings? Settings;
}

/// <summary>What an obstacle turns into.</summary>
public struct ObstacleReplace : IFieldObjectSettings
{
    [Field] public Settings Object;
}

/// <summary>What the object turns into after its last upgrade.</summary>
public struct ActionObjectReplace : IFieldObjectSettings
{
    [Field] public Settings Object;

    [Field] public SoundSettings Sound;
}

/// <summary>The object goes after its last upgrade.</summary>
public struct ActionObjectDestroy : IFieldObjectSettings
{
    [Field] public SoundSettings Sound;
}

/// <summary>The obstacle goes by spinning the wheel.</summary>
public struct RemoveByRoulette : IFieldObjectSettings
{
    [Field, Key(KeyKind.Record)] public string BalanceName;
}

/// <summary>The obstacle, or what the object generates, costs an ad.</summary>
public struct AdReward : IFieldObjectSettings
{
    [Field] public AdvertisingPlacementType Placement;
}

/// <summary>The picture stage of an obstacle that grows.</summary>
public struct ChangeView : IFieldObjectSettings
{
    [Field] public int Stage;
}

public struct GenerateEnergyBalance : IFieldObjectSettings
{
    [Field, Key(KeyKind.Record)] public string BalanceId;
}

/// <summary>An obstacle that brings forth resources, or grows into its successor when it doesn't.</summary>
public struct GenerateResourceBalance : IFieldObjectSettings
{
    [Field] public bool EnableGeneration;

    /// <summary>Seconds.</summary>
    [Field] public int Cooldown;
}

public struct AltarSettings : IFieldObjectSettings
{
    /// <summary>How many offerings it takes at once.</summary>
    [Field] public int Size;
}

/// <summary>The production queue.</summary>
public struct QueueSettings : IFieldObjectSettings
{
    const int UsualSize = 3;

    /// <summary>Each one of this resource that the player has adds a place. May be empty.</summary>
    [Field] public Guid addQueueResource;
    [Field] public int queueSize;

    public readonly int GetDefaultSize() => queueSize == 0 ? UsualSize : queueSize;

    public readonly int GetSize() =>
        GetDefaultSize() + (Game.GoldPass is { IsActive: true } ? 1 : 0) + (addQueueResource == Guid.Empty ? 0 : Resource.GetValue(addQueueResource));
}

public struct ShopTab : IFieldObjectSettings
{
    public enum Tab { Buildings, Decor, Storage, AdditionalDecor }

    [Field] public Tab Value;
}

public struct TabID : IFieldObjectSettings;
public struct ColorSettings : IComponent;
public struct BattleTile : IComponent;
public struct Auto : IFieldObjectSettings;
public struct ShowNoDeal : IFieldObjectSettings;

// Reaching and walking

/// <summary>Treated as reachable wherever it stands.</summary>
public struct AlwaysReachable : IFieldObjectSettings;

public struct NeverReachable : IComponent;
public struct Walkable : IFieldObjectSettings;

/// <summary>Blocks the way, off the home island even when restored.</summary>
public struct NotWalkable : IFieldObjectSettings;

public struct Fog : IFieldObjectSettings;
public struct VisibleUnderFog : IFieldObjectSettings;

// Kinds of objects

public struct PuzzleObject : IPuzzleSettings;
public struct PortalObject : IFieldObjectSettings;
public struct TiaHouse : IFieldObjectSettings;
public struct Port : IFieldObjectSettings;
public struct Match3Building : IFieldObjectSettings;
public struct LibraryBuilding : IFieldObjectSettings;
public struct GardenFieldSettings : IFieldObjectSettings;
public struct StorageObject : IFieldObjectSettings;

/// <summary>The camera starts here once it can be reached.</summary>
public struct MainBuilding : IFieldObjectSettings;

public struct Character : IComponent;

/// <summary>A fixed object of the island's map.</summary>
public struct StaticMapObject : IFieldObjectSettings;

public struct ActionObject : IComponent;

// What can be done with an object

/// <summary>Stands for something else on the field and does nothing by itself.</summary>
public struct NotInteract : IFieldObjectSettings;

public struct NotInteractChangeStage : IFieldObjectSettings;
public struct ComingSoon : IFieldObjectSettings;
public struct NotMovable : IFieldObjectSettings;

/// <summary>No bomb takes it.</summary>
public struct NotRemove : IFieldObjectSettings;

public struct RemoveOnHomeIsland : IFieldObjectSettings;

/// <summary>Not placed yet, so nothing of it is shown.</summary>
public struct Hidden : IFieldObjectSettings;

public struct ShowBubble : IComponent;

/// <summary>The obstacle's bubble shows a present, whatever the obstacle costs.</summary>
public struct ShowBubbleReturnPresent : IComponent;
