namespace VazuZududuv.Goals;

/// <summary>Asks for building sites of one kind to reach a stage. A finished building is past them all.</summary>
public class RestoreBuilding : ObjectCountGoal
{
    public Guid building;
    public int level = 2;

    public override GoalType Type => GoalType.UpgradeBuilding;

    protected override Guid Kind => building;
    protected override int WantedLevel => level;

    protected override bool Counts(Entity entity) => !entity.Has<BuildStage>() || HasLevel(entity, level);

    public override void SetIcon(EntityImage icon)
    {
        if (Game.CurrentWorld.MultipleObjects.TryGet((Settings)building, out Entity site))
            icon.Init(site, level, buildStage: true);
        else
            icon.Init(building, level, buildStage: true);
    }
}
