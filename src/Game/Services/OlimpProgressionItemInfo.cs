namespace VazuZududuv;

/// <summary>The object must exist, have passed a stage of its construction, or have passed an upgrade.</summary>
public enum OlimpProgressionGoal { Create, BuildLevel, UpgradeLevel }

/// <summary>One thing that must be built before a player level is left.</summary>
public class OlimpProgressionItemInfo(Entity entity, OlimpProgressionGoal goal, int indexInList)
{
    /// <summary>The settings of the building or restorable object.</summary>
    public Entity Entity { get; } = entity;
    public OlimpProgressionGoal OlimpProgressionGoal { get; } = goal;

    /// <summary>Which of its stages or upgrades, from 0.</summary>
    public int IndexInList { get; } = indexInList;
    public int MaxAmount { get; private set; }
    public int CurrentAmount { get; private set; }

    public bool IsComplete => CurrentAmount >= MaxAmount;

    /// <summary>The stage or level that the object has afterwards: the first step leads from 1 to 2.</summary>
    public int TargetLevel => OlimpProgressionGoal == OlimpProgressionGoal.Create ? 1 : IndexInList + 2;

    public void SetMaxAmount(int amount) => MaxAmount = amount;

    public void SetCurrentAmount(int amount) => CurrentAmount = amount;
}
