namespace VazuZududuv.Goals;

/// <summary>Asks for a number of obstacles of several kinds together to be cleared, whether or not so many are left.</summary>
public class RemoveGroupObstacle : Goal<ObstacleRemoveEvent>
{
    [Field] ObstacleGroupObjects _obstacles = new();

    public override GoalType Type => GoalType.RemoveGroupObstacle;

    IEnumerable<Guid> Kinds => _obstacles.SettingsObjects.Select(static settings => settings.Guid);

    protected override int CheckEvent(Entity eventEntity, ObstacleRemoveEvent e) => Kinds.Contains(e.Settings) ? Marked(1) : 0;

    public override void SetIcon(EntityImage icon) => icon.Init(Kinds.FirstOrDefault());

    public override void ShowHints() => ShowFieldObjectHint(entity => entity.Match(out Settings kind) && Kinds.Contains(kind.Value));
}
