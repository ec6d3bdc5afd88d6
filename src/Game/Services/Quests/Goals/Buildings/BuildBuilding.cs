namespace VazuZududuv.Goals;

/// <summary>Asks for finished buildings of one kind. Those that were put away count.</summary>
public class BuildBuilding : ObjectCountGoal
{
    public Guid building;

    public override GoalType Type => GoalType.BuildBuilding;

    protected override Guid Kind => building;

    protected override bool Counts(Entity entity) => IsBuilt(entity);

    public override void ShowHints()
    {
        if (IsAtHome)
            base.ShowHints();
        else
            ShowWayHome();
    }
}
