namespace VazuZududuv;

/// <summary>Work on an object that ends in something to collect.</summary>
public interface ISession
{
    ResourceMeta Revenue { get; }
    bool IsWait { get; }
    bool IsProgress { get; }
    bool IsDone { get; }
}

/// <summary>One entry of a building's production queue.</summary>
public struct ProductionSession(string resource, int count) : IMultiComponent, ISerializable, ISession
{
    public enum Status { Wait, Progress, Ready }

    Status _status;
    string _resource = resource;
    int _count = count;
    DateTime _startTime;

    /// <summary>The start of the current run; the earliest date while it doesn't run.</summary>
    public readonly DateTime StartTime => _startTime;
    public readonly string Resource => _resource;
    public readonly int Count => _count;
    public readonly ResourceMeta Revenue => ResourcesSettings.CreateResourceMeta(_resource, _count);
    public readonly bool IsWait => _status == Status.Wait;
    public readonly bool IsProgress => _status == Status.Progress;
    public readonly bool IsDone => _status == Status.Ready;

    public void StartProgress() => StartSince(Game.Now);

    public void StartSince(DateTime time)
    {
        _startTime = time;
        _status = Status.Progress;
    }

    public void Done()
    {
        _startTime = DateTime.MinValue;
        _status = Status.Ready;
    }

    /// <summary>The player paid for not having to wait.</summary>
    /// <param name="timeRemain">Seconds.</param>
    public void Haste(string productionEntityId, int timeRemain, int hardSpentAmount)
    {
        Done();
        if (timeRemain > 0)
            Analytics.SendOnHasteAnalyticsEvent(Revenue.Name, productionEntityId, timeRemain, hardSpentAmount);
    }

    public void Serialize(World.Serializer serializer)
    {
        if (serializer.IsReading)
            _count = 1;
        serializer.Serialize(ref _startTime, "start");
        serializer.Serialize(ref _resource, "resource");
        serializer.Serialize(ref _count, "count");
        serializer.Serialize(ref _status, "status");
    }
}

/// <summary>One exchange at an altar.</summary>
public struct AltarSession(ResourceMeta requiredResource, ResourceMeta revenue) : IMultiComponent, ISession
{
    public enum Status { Wait, Progress, Ready }

    Status _status = Status.Progress;

    public ResourceMeta RequiredResource = requiredResource;
    public ResourceMeta Revenue { get; set; } = revenue;

    public readonly bool IsWait => _status == Status.Wait;
    public readonly bool IsProgress => _status == Status.Progress;
    public readonly bool IsDone => _status == Status.Ready;
}

/// <summary>What an object has brought forth by itself and now keeps for the player.</summary>
public struct GenerateSession(ResourceMeta revenue) : IMultiComponent, ISerializable, ISession
{
    public ResourceMeta revenue = revenue;

    public GenerateSession(Guid resource, int count) : this(ResourcesSettings.CreateResourceMeta(resource, count)) { }

    public readonly ResourceMeta Revenue => revenue;
    public readonly bool IsWait => false;
    public readonly bool IsProgress => false;
    public readonly bool IsDone => true;

    public void Serialize(World.Serializer serializer) => ResourceMeta.Serialize(ref revenue, serializer);
}

/// <summary>What grows on a garden field. The stage follows from the field's timer and is not saved.</summary>
public struct GardenFieldSession(string resource) : IComponent, ISerializable
{
    public const int MaxStage = 3;

    string _resource = resource;
    public int Stage;

    public readonly string Resource => _resource;
    public readonly bool IsMaxStage => Stage == MaxStage;

    public void IncreaseStage() => Stage++;
    public void SetMaxStage() => Stage = MaxStage;
    public void ResetStage() => Stage = 0;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref _resource, "resource");
}
