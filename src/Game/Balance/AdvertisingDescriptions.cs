namespace VazuZududuv;

/// <summary>Players who have spent about the same.</summary>
public class CohortDescription : NamedDescription
{
    public float DollarsSpent;

    /// <summary>Seconds after the last payment; 0 for never.</summary>
    public int TimeToBecomePassive;
}

public class AdvertisingPlacementDescription : NamedDescription
{
    public AdvertisingPlacementType PlacementType;
    public List<AdvertisingCohortDescription> CohortsDescription = [];
}

public class AdvertisingCohortDescription
{
    public string? CohortName;

    /// <summary>0 for no limit.</summary>
    public int WatchCountBeforeCooldown;

    /// <summary>Seconds.</summary>
    public List<int> Cooldowns = [];
    public int StartLevel;
    public AdvertisingPlacementState PlacementState = AdvertisingPlacementState.Available;
    public ItemsSet Reward = [];
}
