namespace VazuZududuv;

// Not built yet.
/// <summary>The story quests. None is told yet: nothing is open, and a quest counts as done once it has its record.</summary>
public class Quests
{
    public QuestDialogQueue QuestDialogQueue { get; } = new();

    public void Initialize() { }

    public void CheckQuestsToStart() { }

    public void OnUpdate() { }

    public void OnWorldLoaded() { }

    /// <summary>True for the empty identity, which stands for "no quest needed".</summary>
    public bool IsQuestCompleted(Guid quest)
    {
        if (quest == Guid.Empty)
            return true;
        if (Game.HomeWorld is { } home)
            foreach (var (_, done) in home.Group<QuestDone>().Enumerate<QuestDone>())
                if (done.Guid == quest)
                    return true;
        return false;
    }

    public bool IsQuestStartedOrComplated(Guid quest) => IsQuestCompleted(quest);

    /// <summary>Everything else waits until the player has finished the story at hand.</summary>
    public bool IsLocked() => false;

    /// <summary>The object waits for a quest.</summary>
    public bool IsLocked(Entity entity) => entity.Match(out QuestRequirement requirement) && !IsQuestCompleted(requirement.Quest);

    public QuestSettings? GetQuestSettings(Guid quest) => null;

    public string GetQuestWorldName(Guid quest) => Game.HomeIslandName;

    /// <summary>Points at the open quest that leads to this one.</summary>
    public void HighlightQuestRequirement(Guid quest) { }

    public void StartQuest(Guid quest) { }

    public void Close(Entity entity) { }

    public void SetQuestDone(Guid quest)
    {
        if (quest != Guid.Empty && !IsQuestCompleted(quest))
            Game.HomeWorld?.CreateEntity().Add(new QuestDone(quest));
    }

    public int GetQuestsCountByWorldName(string worldName) => 0;

    public int GetCompleteQuestsCount(string worldName) => 0;
}
