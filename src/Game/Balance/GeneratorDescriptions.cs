namespace VazuZududuv;

// What the field does by itself, or when something on it changes.

/// <summary>The wheel that stubborn obstacles are argued away with.</summary>
public class RouletteDescription : NamedDescription
{
    public Guid SpinResource;
    public int SpinCost;

    /// <summary>How much it takes to get rid of the obstacle.</summary>
    public int RemoveCost;
    public List<int> PointInSectors = [];
}

public class EnergyGeneratorDescription : NamedDescription
{
    public List<GenerationSettings> Levels = [];
}

public class GenerationSettings
{
    public int Period;
    public int RevenueCount;
    public int GenerateCount;
}

/// <summary>What happens to some objects when something happens to another.</summary>
public class ChangingObjectDescription : NamedDescription
{
    public string? TriggerTag;
    [Key(KeyKind.Id)] public string? TriggerId;
    public ChangingStageSystem.EventType TriggerEvent;
    public List<ReceiverData> Receiver = [];

    public class ReceiverData
    {
        public string? Tag;
        public ChangingStageSystem.EventType Result;
    }
}
