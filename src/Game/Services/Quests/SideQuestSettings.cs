using Newtonsoft.Json;

namespace VazuZududuv;

/// <summary>A favour's definition. Its fields are the keys of an element of "quests" in an island's side quests.</summary>
public class SideQuestSettings : Internal.QuestSettings, IQuestData
{
    [Field] public string id = "";

    [JsonProperty] string _worldName = Game.HomeIslandName;
    [JsonProperty] string _descriptionKey = "";
    [JsonProperty] readonly List<Goals.Goal> goals = [];
    [JsonProperty] readonly List<ResourceSet> _rewardItems = [];

    /// <summary>Without it the quest is passed over when the file is read.</summary>
    public bool Enabled = true;

    /// <summary>Made anew with each runtime.</summary>
    [JsonIgnore] public ItemsSet RewardItemsSet = [];

    public string ID => id;
    public string WorldName { get => _worldName; set => _worldName = value; }
    public string DescriptionKey { get => _descriptionKey; set => _descriptionKey = value; }
    public IReadOnlyList<Goals.Goal> Goals => goals;

    /// <summary>What is asked, with the number that the first goal needs.</summary>
    public string Description => Strings.Get("quest_goals/" + _descriptionKey, ("count", Strings.Number(goals is [var first, ..] ? first.NeedValue : 0)));

    public override bool IsActionsVisible => false;

    protected override void OnAfterCreateRuntime(List<IQuestRuntime> actions)
    {
        actions.Add(new Goals.GoalGroup(goals));
        actions.Add(QuestSettings.CompletedStage);
        RewardItemsSet = CreateReward();
    }

    public ItemsSet CreateReward() => CreateReward(_rewardItems);
}
