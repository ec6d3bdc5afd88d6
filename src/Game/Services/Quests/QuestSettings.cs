using Newtonsoft.Json;
using VazuZududuv.Actions;

namespace VazuZududuv;

/// <summary>A story quest's definition. Its fields are the keys of an element of the design data "quests".</summary>
public class QuestSettings : Internal.QuestSettings, IQuestData
{
    [Lasting] public static readonly BeginStage BeginStage = new();
    [Lasting] public static readonly CompletedStage CompletedStage = new();

    [Field] public string id = "";

    /// <summary>The first group's quests are for everybody.</summary>
    public AbGroupType groupType;

    [JsonProperty] List<IQuestAction> _questRequirements = [];
    [JsonProperty] int _requiredLevel;
    [JsonProperty] string _worldName = Game.HomeIslandName;
    [JsonProperty] readonly List<Goals.Goal> goals = [];
    [JsonProperty] readonly List<IQuestAction> actionsStart = [];
    [JsonProperty] readonly List<BaseCondition> autoCompleteConditions = [];
    [JsonProperty] readonly List<IQuestAction> actionsAfterComplate = [];
    [JsonProperty] readonly List<ResourceSet> _rewardItems = [];

    /// <summary>Without it the quest starts after <see cref="CustomDelay"/> seconds.</summary>
    public bool DefaultDelay = true;
    public float CustomDelay = 3;

    /// <summary>A tooltip that opens by itself also points at the first goal that is left.</summary>
    public bool ShowTarget = true;

    /// <summary>The start dialogue waits for a tap on the quest.</summary>
    public bool NeedConfirm;

    /// <summary>Without it the quest never runs, and counts as completed.</summary>
    public bool Enabled = true;
    public bool ShowSkipButton = true;
    public bool ShowTooltip = true;

    /// <summary>The quest ends at once when the island with these settings is over.</summary>
    public SerializableGuid CloseIsland;

    /// <summary>The character whose face stands for the quest. Without one it is whoever has the most to say about it.</summary>
    public Guid Giver;

    /// <summary>Made anew with each runtime.</summary>
    [JsonIgnore] public ItemsSet RewardItemsSet = [];

    public string ID { get => id; set => id = value; }
    public string Name => id;
    public Guid AssetGuid => Guid;
    public AbGroupType GroupType => groupType;
    public List<IQuestAction> QuestRequirements { get => _questRequirements; set => _questRequirements = value; }
    public int RequiredLevel { get => _requiredLevel; set => _requiredLevel = value; }
    public string WorldName { get => _worldName; set => _worldName = value; }
    public IReadOnlyList<Goals.Goal> Goals => goals;
    public IReadOnlyList<IQuestAction> ActionsStart => actionsStart;
    public IReadOnlyList<IQuestAction> ActionsComplete => actionsAfterComplate;
    public IReadOnlyList<BaseCondition> AutoCompleteConditions => autoCompleteConditions;
    public IReadOnlyList<ResourceSet> RewardItems => _rewardItems;

    public override bool IsActionsVisible => false;

    /// <summary>Null when the quest has no giver and nobody speaks.</summary>
    public Guid? FindFace() =>
        Giver != Guid.Empty ? Giver
        : actionsStart.OfType<PhraseAction>().GroupBy(static phrase => phrase.character)
            .MaxBy(lines => (lines.Count(), actionsAfterComplate.OfType<PhraseAction>().Count(phrase => phrase.character == lines.Key)))?.Key;

    public bool IsAutoComplete()
    {
        foreach (var condition in autoCompleteConditions)
            if (condition.IsTrue())
                return true;
        return false;
    }

    protected override void OnAfterCreateRuntime(List<IQuestRuntime> actions)
    {
        if (actionsStart.Count > 0)
            actions.Add(BeginStage);
        actions.Add(new Goals.GoalGroup(goals));
        actions.Add(CompletedStage);
        RewardItemsSet = CreateReward(_rewardItems);
    }
}
