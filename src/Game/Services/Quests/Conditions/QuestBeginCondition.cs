namespace VazuZududuv;

/// <summary>A quest of the current world is open, and its start dialogue has played.</summary>
public class QuestBeginCondition : BaseCondition
{
    [Field] public SerializableGuid quest;

    public override bool IsTrue() =>
        Game.CurrentWorld.Quests.TryGet((Guid)quest, out Entity entity) && entity.Has<IsOpen>() && !entity.Has<DialogNeeded>();
}
