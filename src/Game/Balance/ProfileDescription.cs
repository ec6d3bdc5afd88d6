using System.Runtime.InteropServices;

namespace VazuZududuv;

/// <summary>The player's way up: experience, what waiting costs, presents.</summary>
public class ProfileDescription
{
    /// <summary>What each level takes, from the first on. Half of the players may have a table of their own.</summary>
    public List<int> Experience = [];
    public List<int> ExperienceB = [];

    /// <summary>Below this level nobody pays for haste.</summary>
    public int FreeSpeedUpLevel = 1;
    public Dictionary<HasteType, HasteFunction> HasteFunction = new()
    {
        [HasteType.Process] = new HasteFunction(),
        [HasteType.Building] = new HasteFunction(),
    };
    public DefaultProfileParameters Defaults = new();
    public CalendarDescription Calendar = new();
    public LevelUpDescription LevelUpRewardDescription = new();
    public ItemsSet TripleOfferReward = [];
    public ItemsSet WeakUpgradeReward = [];

    AbGroupType _group;

    List<int> Table => _group == AbGroupType.B && ExperienceB.Count > 0 ? ExperienceB : Experience;

    public void SetABGroup(AbGroupType group) => _group = group;

    /// <summary>The experience that the next level takes. At the last level it is more than anyone can have.</summary>
    public int GetXpForLevelUp(int fromLevel) => fromLevel < 1 ? 0 : fromLevel > Table.Count ? int.MaxValue : Table[fromLevel - 1];

    public int GetMaxLevel() => Table.Count;
}

public enum HasteType { Process, Building }

/// <summary>Hard currency for time: the price follows the points and stays at the first below and at the last above them.</summary>
public class HasteFunction
{
    public List<HasteDescriptionEntry> HasteDescription = [];

    public int GetValue(int seconds)
    {
        var points = CollectionsMarshal.AsSpan(HasteDescription);
        if (points.IsEmpty)
            return 0;
        var next = 0;
        while (next < points.Length && points[next].Time < seconds)
            next++;
        if (next == points.Length)
            return (int)points[^1].HardCurrency;
        if (next == 0 || points[next].Time == seconds)
            return (int)points[next].HardCurrency;
        var (from, to) = (points[next - 1], points[next]);
        var share = (float)(seconds - from.Time) / (to.Time - from.Time);
        return (int)(share * (to.HardCurrency - from.HardCurrency) + from.HardCurrency);
    }
}

public struct HasteDescriptionEntry
{
    /// <summary>Seconds.</summary>
    public int Time;
    public float HardCurrency;
}

public class DefaultProfileParameters
{
    public int DeepLinkReward;
}

/// <summary>The presents of the calendar.</summary>
public class CalendarDescription
{
    public int StartLevel;
    public List<CalendarSlotDescription> Slots = [];
}

public enum CalendarSlotType { Small, Medium, Big }

public class CalendarSlotDescription
{
    public ItemsSet Reward = [];
    public CalendarSlotType SlotType;
}

public class LevelUpDescription
{
    public List<ItemsSet> RewardList = [];
}
