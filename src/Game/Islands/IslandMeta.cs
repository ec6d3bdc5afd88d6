using Newtonsoft.Json;

namespace VazuZududuv;

public enum IslandState { WaitForCondition, Active, Finished, Closed }

/// <summary>How an island stands. One object per island, shared by all copies of its <see cref="Island"/>.</summary>
public sealed class IslandMeta
{
    public IslandState State;
    public long CompetitionID;

    /// <summary>Started, and not visited since.</summary>
    public bool IsNew;

    /// <summary>Start and end in seconds of server time; 0 while it hasn't ended.</summary>
    public long StartTime;
    public long EndTime;

    [JsonIgnore]
    public bool IsVisited;

    public int Stars;
    public int EnergySpent;
    public int EnergyEarned;
    public int CrystalSpent;
    public int QuestsComplated;

    public void ResetStatistics()
    {
        (StartTime, EndTime, IsVisited) = (0, 0, false);
        (EnergySpent, EnergyEarned, CrystalSpent, QuestsComplated) = (0, 0, 0, 0);
    }
}
