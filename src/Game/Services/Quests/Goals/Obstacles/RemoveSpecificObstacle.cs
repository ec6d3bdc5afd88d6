namespace VazuZududuv.Goals;

/// <summary>Asks for the obstacles with a tag to be cleared. Those that went before the quest began count.</summary>
public class RemoveSpecificObstacle : Goal<ObstacleFullRemoveEvent>
{
    [Field] string _tag = "";

    /// <summary>Lends its picture.</summary>
    [Field] Guid _obstacle;

    public override GoalType Type => GoalType.RemoveSpecificObstacle;

    IEnumerable<RemovedObstacle> Removed =>
        Game.CurrentWorld.Group().Enumerate<RemovedObstacle>().Select(static found => found.Component1).Where(record => record.Tag == _tag);

    protected override void OnBegin()
    {
        if (!IsAnyLeft(except: Entity.Null))
        {
            Log.Warning(Tagged.NotFound(_tag));
            Game.CallNextFrame(Complete);
        }
        else if (CurrentValue == 0)
        {
            // One that is just going has its record already, and will have its event too.
            var gone = Removed.Count() - Tagged.All(_tag).Count(static entity => entity.Has<RewardPaid>());
            Game.CallNextFrame(() => RaiseTo(gone));
        }
    }

    protected override int CheckEvent(Entity eventEntity, ObstacleFullRemoveEvent e) =>
        e.Tag == _tag ? Marked(IsAnyLeft(except: e.Obstacle) ? 1 : Missing) : 0;

    bool IsAnyLeft(Entity except) => Tagged.All(_tag).Any(entity => entity != except && !entity.Has<Destroy>());

    public override void SetIcon(EntityImage icon)
    {
        if (_obstacle != Guid.Empty)
            icon.Init(_obstacle);
        else if (Tagged.TryGetFirst(_tag, out var obstacle))
            icon.Init(obstacle);
        else if (Removed.FirstOrDefault() is { Tag: not null } record)
            icon.Init(record.Settings);
        else
            icon.Init(Icons.RevealObjectIcon);
    }

    public override void ShowHints() => ShowClosestObjectHint(entity => !entity.Has<NotInteract>() && Tagged.Has(entity, _tag));
}
