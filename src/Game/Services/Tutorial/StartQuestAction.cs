/*
 * Starts its quest unless that was started before, and completes at once.
 */
namespace VazuZududuv.Tutorial;

public class StartQuestAction : Tutorial
{
    [Field] Guid quest;

    protected override void OnBegin()
    {
        if (!Game.Quests.IsQuestStartedOrComplated(quest))
            Game.Quests.StartQuest(quest);
        Complete();
    }
}
