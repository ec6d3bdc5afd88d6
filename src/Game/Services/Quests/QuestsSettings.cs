namespace VazuZududuv;

/// <summary>The quests that code names. Each is the empty Guid while the content names none.</summary>
public class QuestsSettings : DataAsset
{
    [Field] Guid _firstQuest;
    [Field] Guid _lastQuestOfMainTutorial;
    [Field] Guid _lastQuestOfStoryIslands;
    [Field] Guid _jackDisable;

    /// <summary>The interface is blocked until it starts.</summary>
    public Guid FirstQuest => _firstQuest;
    public Guid LastQuestOfMainTutorial => _lastQuestOfMainTutorial;
    public Guid LastQuestOfStoryIslands => _lastQuestOfStoryIslands;

    /// <summary>The quest that wakes Jack.</summary>
    public Guid JackDisable => _jackDisable;
}
