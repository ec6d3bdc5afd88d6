namespace VazuZududuv.Goals;

/// <summary>Asks for buildings of one kind to reach a level.</summary>
public class UpgradeBuilding : ObjectCountGoal
{
    public Guid building;
    public int level = 2;

    public override GoalType Type => GoalType.UpgradeBuilding;

    protected override Guid Kind => building;
    protected override int WantedLevel => level;

    // The level of a building site is only the number of its stage.
    protected override bool Counts(Entity entity) => HasLevel(entity, level) && !entity.Has<BuildStage>();
}
