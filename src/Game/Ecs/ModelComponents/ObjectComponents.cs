using System.Numerics;

namespace VazuZududuv;

/// <summary>Carries what a world has once: the player's level, its storage, its offers.</summary>
public struct GlobalSingleton : IComponent;

/// <summary>The name under which quests, hints and tutorials find the object. It passes on to what replaces it.</summary>
public struct ObjectTag(string tag) : IComponent, ISerializable
{
    public string Tag = tag;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Tag);
}

/// <summary>The entity that this one shows: a pet on an island leads to the pet itself.</summary>
public struct Link(Entity entity) : IComponent
{
    public Entity Entity = entity;
}

/// <summary>Counts the steps of a generator or of the obstacle roulette.</summary>
public struct Index(int value) : IComponent, ISerializable, IComparable
{
    public int Value = value;

    public readonly int CompareTo(object? other) => other is Index index ? Value.CompareTo(index.Value) : 1;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);

    public static implicit operator int(Index index) => index.Value;
}

/// <summary>A territory is taken.</summary>
public struct IsOccupied : IComponent
{
    public struct Added : IEventAdded<IsOccupied>;
}

/// <summary>The player has the object selected.</summary>
public struct Select : IComponent
{
    public struct Added : IEventAdded<Select>;
    public struct Removed : IEventRemoved<Select>;
}

public struct Highlight : IComponent
{
    public struct Added : IEventAdded<Highlight>;
    public struct Removed : IEventRemoved<Highlight>;
}

/// <summary>Asks for the finished work of the object to be collected.</summary>
public struct Collect : IComponent;

/// <summary>A view that has done its part may leave.</summary>
public struct Hide : IComponent;

/// <summary>The quest goal for which the object is highlighted.</summary>
public struct HighlightGoal(Guid goal) : IComponent
{
    public Guid Goal = goal;
}

/// <summary>The hint to restore the object has been shown.</summary>
public struct ShowedHint : IComponent;

/// <summary>Lifted in the mode that builds roads piece by piece.</summary>
public struct RoadBuildView : IComponent;

/// <summary>Shown only while the player sells things.</summary>
public struct SellView : IComponent;

/// <summary>Something to show the next time the island is entered: new stars, a new pet.</summary>
public struct ShowRevenue : IComponent;

/// <summary>Asks for a path of markers to an object.</summary>
public struct WaypointSettings(Entity targetEntity, float lifetimeInSeconds, bool isFullPath) : IComponent
{
    public Entity TargetEntity = targetEntity;
    public float LifetimeInSeconds = lifetimeInSeconds;

    /// <summary>Mark the whole path, not only its end.</summary>
    public bool IsFullPath = isFullPath;

    /// <summary>Nobody has asked for it. The view leaves for what is in the way only when the player seems not to know what to do.</summary>
    public bool IsPatient;

    public struct Added : IEventAdded<WaypointSettings>;
}

/// <summary>Competition currency that falls from a point in the world.</summary>
public struct DropCompetitionCurrency(ResourceMeta dropInfo, Vector3 dropPosition) : IComponent
{
    public ResourceMeta DropInfo = dropInfo;
    public Vector3 DropPosition = dropPosition;
}
