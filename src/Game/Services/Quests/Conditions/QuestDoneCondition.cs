namespace VazuZududuv;

/// <summary>A quest of the current world has reached its end, closed or not.</summary>
public class QuestDoneCondition : BaseCondition
{
    [Field] public SerializableGuid quest;

    public override bool IsTrue() => Game.CurrentWorld.Quests.TryGet((Guid)quest, out Entity entity) && entity.Has<IsCompleted>();
}
