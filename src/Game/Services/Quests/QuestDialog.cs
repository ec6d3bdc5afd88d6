namespace VazuZududuv;

// Not built yet.
/// <summary>What is said before or after a quest.</summary>
public class QuestDialog(IReadOnlyList<IQuestAction> questActions, Entity entity)
{
    public IReadOnlyList<IQuestAction> Actions => questActions;
    public Entity Entity => entity;
}
