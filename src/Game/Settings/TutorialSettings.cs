namespace VazuZududuv;

/// <summary>One lesson. The lessons of an island come in the order of their files' names.</summary>
public class TutorialSettings : SettingsObject
{
    /// <summary>Empty for a lesson that a feature starts by itself.</summary>
    [Field] string _islandName = "";
    [Field] List<IQuestRuntime> _actions = [];
    [Field] List<BaseCondition> conditions = [];
    [Field] List<BaseCondition> autoCompleteConditions = [];

    /// <summary>One that is switched off is passed over.</summary>
    [Field] public bool Enabled { get; set; } = true;

    /// <summary>Its place in its island's sequence, counted from 1; 0 outside of any.</summary>
    public int Number { get; set; }

    public string IslandName => _islandName;
    public IReadOnlyList<IQuestRuntime> Actions => _actions;
    public IReadOnlyList<BaseCondition> Conditions => conditions;

    public bool IsWhole => _actions.Count > 0 && _actions.TrueForAll(static step => step is Tutorial.Tutorial { IsWhole: true });

    public bool CanStartTutorial()
    {
        foreach (var condition in conditions)
            if (!condition.IsTrue())
                return false;
        return true;
    }

    public bool IsAutoComplete() => autoCompleteConditions.Exists(static condition => condition.IsTrue());

    public void Start()
    {
        var (entity, lesson) = (Game.CurrentWorld.CreateEntity(), new TutorialComponent(Actions, Number));
        entity.Add(new QuestStageRuntime(-1));
        entity.Add(lesson);
        lesson.OnStart();
    }

    /// <summary>No lesson hides a part of the interface: the HUD's buttons wait for their quests.</summary>
    public void HideComponent() { }

    /// <summary>Nothing was hidden, so nothing has to come back.</summary>
    public void Skip() { }
}
