namespace VazuZududuv;

/// <summary>How the daily quests are put together.</summary>
public class DailyQuestSystemDescription : NamedDescription
{
    public int StartLevel = 5;
    public List<DailyQuestDescription> Quests = [];
    public List<DailyQuestChestDescription> Chests = [];
    public int QuestsAmount = 9;
}

public enum DailyQuestGroup { Harvest, Feed, Energy, Production, NoGroup = 100 }

public class DailyQuestDescription
{
    public DailyQuestGroup Group;
    public DailyQuestType Type;
    public int GenerationWeight;
    public int RewardPoints = 1;
    public List<int> RequiredAmount = [];
}

public class DailyQuestChestDescription
{
    public int RequiredPoints;
    public List<ItemsSet> Reward = [];
}

/// <summary>The side quests of an event island: their currency and what it opens.</summary>
public class SideQuestDescription : NamedDescription
{
    public List<DailyQuestChestDescription> Chests = [];
    public ResourceMeta Currency = new();
}
