namespace VazuZududuv.Actions;

/// <summary>Names a quest that must be completed first. It is only read, never run.</summary>
public class RequiredQuest : Action
{
    [Field] Guid quest;

    public Guid Quest { get => quest; init => quest = value; }
}
