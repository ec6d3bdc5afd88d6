namespace VazuZududuv;

/// <summary>The first stage of a quest that opens with a dialogue. It is passed at once.</summary>
public class BeginStage : Actions.Action
{
    public override Guid Guid { get; } = new("E6E894B8-14C5-445F-9DF5-E2157DE69A06");

    protected override void OnBegin() => Complete();
}
