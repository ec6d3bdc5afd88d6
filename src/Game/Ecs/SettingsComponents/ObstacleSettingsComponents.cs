namespace VazuZududuv;

public enum ObstacleType { Other, Plant, Stone, Tree, Amphora, Chest, Present, Shell, Construction }

public struct Obstacle : IFieldObjectSettings
{
    [Field] public ObstacleType Type;

    /// <summary>No hero has to go there.</summary>
    [Field] public bool FastRemove;
}

/// <summary>What an obstacle turns into.</summary>
public struct ObstacleReplace : IFieldObjectSettings
{
    [Field] public Settings Object;

    /// <summary>An obstacle of that kind only rests when it is cleared, and is back afterwards.</summary>
    public static bool GrowsBack(Entity obstacle) =>
        obstacle.Match(out ObstacleReplace replace) && Game.Settings.TryGet(replace.Object, out Entity successor) && successor.Has<GenerateResourceBalance>();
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

/// <summary>An obstacle that brings forth resources, or grows into its successor when it doesn't.</summary>
public struct GenerateResourceBalance : IFieldObjectSettings
{
    [Field] public bool EnableGeneration;

    /// <summary>Seconds: the rest after it has borne, or how long it takes to grow into its successor.</summary>
    [Field] public int Cooldown;
}

/// <summary>No bomb takes it.</summary>
public struct NotRemove : IFieldObjectSettings;

public struct RemoveOnHomeIsland : IFieldObjectSettings;
public struct ShowBubble : IComponent;

/// <summary>The obstacle's bubble shows a present, whatever the obstacle costs.</summary>
public struct ShowBubbleReturnPresent : IComponent;
