namespace VazuZududuv.Goals;

/// <summary>Asks for a number of obstacles of one kind to be cleared. The island's last one does for all that are missing.</summary>
public class RemoveObstacle(Guid obstacle, int count, bool checkObstacle) : Goal<ObstacleRemoveEvent>(count)
{
    [Field] Guid _obstacle = obstacle;

    public RemoveObstacle() : this(Guid.Empty, 1, checkObstacle: true) { }

    public override GoalType Type => GoalType.RemoveObstacle;
    public override string Description => Strings.Get("quest_goals/remove_obstacle");

    protected override void OnBegin()
    {
        if (!IsAnyLeft(except: Entity.Null))
            Complete();
    }

    protected override int CheckEvent(Entity eventEntity, ObstacleRemoveEvent e) =>
        e.Settings != _obstacle ? 0 : IsAnyLeft(except: e.Obstacle) ? Marked(1) : Missing;

    /// <summary>One that is cleared and only waits for its dust to settle will never be counted again.</summary>
    bool IsAnyLeft(Entity except)
    {
        if (!checkObstacle || Game.Settings.TryGet((Settings)_obstacle, out Entity kind) && ObstacleReplace.GrowsBack(kind))
            return true;
        foreach (var entity in Game.CurrentWorld.MultipleObjects[_obstacle])
            if (entity != except && entity.Has<Obstacle>() && !entity.Has<RewardPaid>())
                return true;
        return false;
    }

    public override void SetIcon(EntityImage icon) => icon.Init(_obstacle);

    public override void ShowHints()
    {
        if (HintsHelper.GetClosestFieldObject(IsWanted, false, Guid.Empty).IsExists)
            ShowClosestObjectHint(IsWanted);
        else
            ShowButtonHint(Game.FieldView!.Gui!.MapButton);
    }

    bool IsWanted(Entity entity) => IsOfKind(entity, _obstacle);
}
