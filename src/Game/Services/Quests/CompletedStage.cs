namespace VazuZududuv;

/// <summary>The last stage of every quest. It never completes: the quest waits here until it is closed.</summary>
public class CompletedStage : Actions.Action
{
    public override Guid Guid { get; } = new("FA7400C7-82DC-482B-ACCA-79E724611F6C");

    protected override void OnBegin() => Entity.Set(new New());
}
