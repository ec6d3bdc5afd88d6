/*
 * Counts tagged objects that have reached _level, by UpgradeEvent while the goal is stepped and by
 * LandmarkGoal's first look for those done before.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for the objects with a tag to be mended up to a level.</summary>
public class RestoreSpecificObject : RestoreGoal<UpgradeEvent>
{
    [Field] string _tag = "";
    [Field] int _level = 1;

    public override GoalType Type => GoalType.RestoreObject;

    protected override string NotFoundWarning => Tagged.NotFound(_tag);
    protected override IEnumerable<Entity> Objects => Tagged.All(_tag);

    /// <summary>
    /// An ActionObject passes whatever its level. Anything else needs a Level component, so one
    /// without it fails even for a _level of 0.
    /// </summary>
    protected override bool IsGood(Entity entity) => entity.Has<ActionObject>() || HasLevel(entity, _level);

    protected override int CheckEvent(Entity eventEntity, UpgradeEvent e) => e.Tag == _tag && e.Level >= _level ? 1 : 0;

    public override void SetIcon(EntityImage icon)
    {
        if (Tagged.TryGetFirst(_tag, out var entity))
            icon.Init(entity, _level);
    }
}
