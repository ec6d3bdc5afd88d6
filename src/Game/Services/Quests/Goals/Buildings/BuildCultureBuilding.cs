namespace VazuZududuv.Goals;

/// <summary>Asks for finished buildings of one kind that stand on the field.</summary>
public class BuildCultureBuilding : ObjectCountGoal
{
    public Guid building;

    protected override Guid Kind => building;

    protected override bool Counts(Entity entity) => IsBuilt(entity) && !entity.Has<InStorage>();
}
