/*
 * Sets quests directly instead of playing them: ids choose which start, and goals jump to the
 * value they need.
 */
namespace TestScenes;

public static partial class States
{
    /// <summary>These quests have just started, and all others count as done.</summary>
    public static State QuestsStarted(params string[] ids) => new($"{string.Join(", ", ids)} started", () =>
    {
        // Goes through the definitions, so an id that matches none is passed over without an
        // error.
        foreach (var quest in Game.Quests.Definitions)
            if (ids.Contains(quest.ID))
                Game.Quests.StartQuest(quest.Guid);
            else
                Game.Quests.SetQuestDone(quest.Guid);
        Game.Gui!.UpdateBlock();
    });

    public static void ReachGoals(string id)
    {
        foreach (var goal in QuestOf(id).Goals)
            goal.SetCurrentValue(goal.NeedValue);
    }

    /// <summary>
    /// Gives Entity.Null when the current world holds no entity for the quest.
    /// </summary>
    public static Entity QuestEntity(string id) =>
        Game.CurrentWorld.Quests.TryGet(QuestOf(id).Guid, out Entity entity) ? entity : Entity.Null;
}
