namespace VazuZududuv.Goals;

/// <summary>Asks for the objects with a tag to be mended to the end.</summary>
public class RestoreFullSpecificObject : RestoreGoal<UpgradeFullEvent>
{
    [Field] string _tag = "";

    /// <summary>Lends its picture where the object itself isn't.</summary>
    [Field] Guid _restoreObject;

    protected override string NotFoundWarning => Tagged.NotFound(_tag);
    protected override IEnumerable<Entity> Objects => Tagged.All(_tag);

    protected override bool IsGood(Entity entity) => !entity.Has<ObstacleReplace>() && IsAtLastLevel(entity);

    protected override int CheckEvent(Entity eventEntity, UpgradeFullEvent e) => e.Tag == _tag ? 1 : 0;

    public override void SetIcon(EntityImage icon)
    {
        if (Tagged.TryGetFirst(_tag, out var entity))
            icon.Init(entity, FieldObjectLevel.GetLevelsFromEntity(entity)?.Count ?? 1);
        else if (_restoreObject != Guid.Empty)
            icon.Init(_restoreObject);
    }
}
