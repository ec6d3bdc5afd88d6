namespace VazuZududuv;

public struct GenerateEnergyBalance : IFieldObjectSettings
{
    [Field, Key(KeyKind.Record)] public string BalanceId;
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

public struct PortalObject : IFieldObjectSettings;
public struct TiaHouse : IFieldObjectSettings;
public struct Port : IFieldObjectSettings;
public struct Match3Building : IFieldObjectSettings;
public struct LibraryBuilding : IFieldObjectSettings;
public struct GardenFieldSettings : IFieldObjectSettings;
public struct StorageObject : IFieldObjectSettings;

/// <summary>The camera starts here once it can be reached.</summary>
public struct MainBuilding : IFieldObjectSettings;
