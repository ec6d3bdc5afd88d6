namespace VazuZududuv.Goals;

/// <summary>Asks for decorations of one kind to reach a level.</summary>
public class UpgradeDecor : ObjectCountGoal
{
    public Guid decor;
    public int level = 2;

    public override GoalType Type => GoalType.UpgradeDecor;

    protected override Guid Kind => decor;
    protected override int WantedLevel => level;

    protected override bool Counts(Entity entity) => HasLevel(entity, level);
}
