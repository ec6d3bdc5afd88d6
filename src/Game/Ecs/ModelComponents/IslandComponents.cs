namespace VazuZududuv;

/// <summary>An island of the map. Two are equal when their names are: the name alone serves to look one up.</summary>
public struct Island(IslandMeta? meta, string name, string? requiredIsland, SerializableGuid requiredQuest, bool deprecated)
    : IComponent, ISerializable, IEquatable<Island>
{
    public IslandMeta? Meta = meta;
    public string Name = name;

    // From the design data at every start, never from the save.
    public string? RequiredIsland = requiredIsland;
    public SerializableGuid RequiredQuest = requiredQuest;
    public bool Deprecated = deprecated;

    public Island(string name) : this(null, name, null, default, false) { }

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Meta, "Meta");
        serializer.Serialize(ref Name, "Name");
    }

    public readonly bool Equals(Island other) => Name == other.Name;
    public override readonly bool Equals(object? other) => other is Island island && Equals(island);
    public override readonly int GetHashCode() => Name?.GetHashCode() ?? 0;
}

/// <summary>An island's design record.</summary>
public struct IslandBalance(IslandDescription description) : IComponent
{
    public IslandDescription Description = description;

    public readonly string Name => Description.Name;
}

/// <summary>Running: an island, a quest, a merchant. The event comes when it opens and when it closes.</summary>
public struct IsOpen : IComponent
{
    public struct Changed : IEventAdded<IsOpen>, IEventRemoved<IsOpen>;
}

/// <summary>The island can be visited from the map.</summary>
public struct IsAvailable : IComponent;

public struct ReadyToStart : IComponent;
public struct ReadyToFinish : IComponent;
public struct CanOpen : IComponent;

/// <summary>The island is closed.</summary>
public struct Complete : IComponent;

public struct EventIslandTag : IComponent;
public struct CurrentStoryIsland : IComponent;
public struct CurrentEventIsland : IComponent;

/// <summary>The island runs without a time limit.</summary>
public struct Endless : IComponent;

/// <summary>The design data no longer knows it.</summary>
public struct DeprecatedTag : IComponent;

public struct DeprecatedClosedTag : IComponent;

/// <summary>The map has shown the island open or ready.</summary>
public struct IslandShownInMapDialog : IComponent;

/// <summary>The map has something new.</summary>
public struct MapNotifier : IComponent;

/// <summary>Which run of the recurring event this is.</summary>
public struct EventIteration(int iteration) : IComponent, ISerializable
{
    public int Iteration = iteration;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Iteration, "Iteration");
}

/// <summary>When the local event was completed, in seconds of server time.</summary>
public struct LocalEventCompleted(long finishTimestamp) : IComponent, ISerializable
{
    public long FinishTimestamp = finishTimestamp;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref FinishTimestamp, "FinishTimestamp");
}

/// <summary>When the player was last here, in seconds of server time.</summary>
public struct LastVisitingTime(long visitTimestamp) : IComponent, ISerializable
{
    public long VisitTimestamp = visitTimestamp;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref VisitTimestamp, "VisitTimestamp");
}

/// <summary>When a quest or one of its steps started, in seconds of server time.</summary>
public struct StartTimestamp(long value) : IComponent, ISerializable
{
    public long Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value, "timestamp");
}

/// <summary>Old saves carry it; nothing reads it any more.</summary>
public struct MapPlayerRegion(Guid value) : IComponent, ISerializable
{
    public Guid Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);

    public struct Changed : IEventChanged<MapPlayerRegion>;
}
