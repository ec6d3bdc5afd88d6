using VazuZududuv.Actions;

namespace VazuZududuv;

public partial class Quests
{
    /// <summary>Null for a quest that this player doesn't get.</summary>
    public QuestSettings? GetQuestSettings(Guid quest) => quests.GetValueOrDefault(quest);

    public string GetQuestWorldName(Guid quest) => GetQuestSettings(quest)?.WorldName ?? "";

    public int GetQuestsCountByWorldName(string worldName) => Count(worldName, onlyCompleted: false);

    public int GetCompleteQuestsCount(string worldName) => Count(worldName, onlyCompleted: true);

    int Count(string worldName, bool onlyCompleted)
    {
        var count = 0;
        foreach (var (quest, settings) in quests)
            if (settings.WorldName == worldName && (!onlyCompleted || IsQuestCompleted(quest)))
                count++;
        return count;
    }

    /// <summary>True for the empty identity, which stands for "no quest needed".</summary>
    public bool IsQuestCompleted(Guid quest) => quest == Guid.Empty || Game.HomeWorld.DoneQuests.ContainsKey(quest) || _disabledQuests.ContainsKey(quest);

    /// <summary>The quest was played to its end in the world that is shown, which may be another player's home.</summary>
    /// <param name="andTold">Its last lines have been heard as well.</param>
    public static bool HasEndedHere(Guid quest, bool andTold = false) =>
        Game.CurrentWorldType == WorldType.Guest ? Game.CurrentWorld.DoneQuests.ContainsKey(quest)
        : Game.CurrentWorld is { } world && world.Quests.TryGet(quest, out Entity entity)
        && entity.Match(out IsCompleted completed) && completed.Finalized && !(andTold && entity.Has<DialogNeeded>());

    /// <summary>Empty for a quest that this player doesn't get.</summary>
    public Guid GuidOf(string id) => Definitions.FirstOrDefault(quest => quest.ID == id)?.Guid ?? Guid.Empty;

    /// <summary>The quest is being worked on at home.</summary>
    public bool IsQuestStarted(Guid quest) => Game.HomeWorld.Quests.TryGet(quest, out Entity entity) && IsRunning(entity);

    public bool IsQuestStartedOrComplated(Guid quest)
    {
        var world = Game.CurrentWorld;
        return IsQuestCompleted(quest) || world.DoneQuests.ContainsKey(quest)
            || (world.Quests.TryGet(quest, out Entity entity) || Game.HomeWorld.Quests.TryGet(quest, out entity))
            && (entity.Has<IsOpen>() || entity.Has<IsCompleted>());
    }

    static bool IsRunning(Entity quest) => quest.Has<IsOpen>() && !quest.Has<IsCompleted>();

    /// <summary>The story hasn't begun, and the interface waits for it.</summary>
    public bool IsLocked() => GetQuestSettings(Game.Settings.Quests.FirstQuest) is { } first && !IsQuestStartedOrComplated(first.Guid);

    /// <summary>The object, or its next level, waits for a quest.</summary>
    public bool IsLocked(Entity entity) =>
        entity.Match(out QuestRequirement requirement) && !IsQuestCompleted(requirement.Quest)
        || entity.Match(out Level level) && FieldObjectLevel.GetLevelsFromEntity(entity) is { } levels
        && level.LevelIndex >= 0 && level.LevelIndex < levels.Count && !IsQuestStartedOrComplated(levels[level.LevelIndex].RequiredQuest);

    /// <summary>Opens the tooltip of this quest, or of the open one that leads to it.</summary>
    public void HighlightQuestRequirement(Guid questRequired)
    {
        var visited = new HashSet<Guid>();
        while (visited.Add(questRequired))
        {
            if (Game.CurrentWorld.Quests.TryGet(questRequired, out var entity, out QuestPanelItem item) && IsRunning(entity))
            {
                item.ShowTooltip();
                return;
            }
            if (GetQuestSettings(questRequired)?.QuestRequirements is [RequiredQuest earlier, ..])
                questRequired = earlier.Quest;
        }
    }
}
