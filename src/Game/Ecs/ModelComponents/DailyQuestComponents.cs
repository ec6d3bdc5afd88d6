/*
 * Holds the state of daily quests and of the rewards placed along a count of points. DailyQuest,
 * DailyQuestChest and EventQuestGift write themselves to the save under string keys, which must
 * stay the same for existing saves to load. DailyQuestRuntime and Gift have no Serialize: one
 * wraps a goal object, the other is built from an EventQuestGift.
 */
namespace VazuZududuv;

public enum DailyQuestType
{
    HarvestAny, HarvestCertain, FeedAny, FeedCertain, EnergyAltar, EnergyAny, ProductionBuilding, ProductionItem, Merchant,
    BuildUpgradeBuilding, GetResource, EnterTheGame, PlayDuration, WatchAds, SpendEnergyIsland, SpendEnergyHome,
    ExchangeResource, OpenPandoraBox,
}

/// <summary>
/// The fields declared below replace the properties that the record would generate, since Serialize
/// passes them by ref. Equality compares all five, so two copies of one quest differ as soon as
/// CurrentValue does.
/// </summary>
public record struct DailyQuest(Guid TargetGuid, int CurrentValue, int NeededValue, DailyQuestType Type, int RewardPoints)
    : IComponent, ISerializable
{
    public Guid TargetGuid = TargetGuid;
    public DailyQuestType Type = Type;
    public int CurrentValue = CurrentValue;
    public int NeededValue = NeededValue;
    public int RewardPoints = RewardPoints;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref TargetGuid, "guid");
        serializer.Serialize(ref CurrentValue, "current_value");
        serializer.Serialize(ref NeededValue, "needed_value");
        serializer.Serialize(ref RewardPoints, "reward_points");
        serializer.Serialize(ref Type, "type");
    }
}

/// <summary>Carries the countdown to the next set of daily quests.</summary>
public struct DailyQuestTag : IComponent;

/// <summary>The goal that counts for a daily quest.</summary>
public struct DailyQuestRuntime(IQuestRuntime goal) : IComponent
{
    public IQuestRuntime Goal = goal;
}

/// <summary>A chest on the way of the daily quests' points.</summary>
public struct DailyQuestChest(ItemsSet reward, int pointsRequired, int index) : IComponent, ISerializable
{
    public ItemsSet Reward = reward;
    public int PointsRequired = pointsRequired;
    public int Index = index;

    public void Serialize(World.Serializer serializer)
    {
        serializer.SerializeOrNew(ref Reward, "reward");
        serializer.Serialize(ref PointsRequired, "required_points");
        serializer.Serialize(ref Index, "index");
    }
}

/// <summary>A gift on the way of an event island's points.</summary>
public struct EventQuestGift(ItemsSet reward, int pointsRequired, int index) : IComponent, ISerializable
{
    public ItemsSet Reward = reward;
    public int PointsRequired = pointsRequired;
    public int Index = index;

    public void Serialize(World.Serializer serializer)
    {
        serializer.SerializeOrNew(ref Reward, "reward");
        serializer.Serialize(ref PointsRequired, "required_points");
        serializer.Serialize(ref Index, "index");
    }
}

/// <summary>An event quest's gift as plain names and counts.</summary>
public struct Gift(EventQuestGift gift) : IComponent
{
    public ObjectsSet Reward = new(gift.Reward);
    public int PointsRequired = gift.PointsRequired;
    public int Index = gift.Index;

    /// <summary>
    /// A name not yet in the set counts from 0: adding 3 and then 2 leaves 5. The method can be
    /// readonly because it changes the set that Reward refers to, not the field, so copies of this
    /// struct see the change too.
    /// </summary>
    public readonly void Add(string name, int count) => Reward[name] = Reward.GetValueOrDefault(name) + count;
}
