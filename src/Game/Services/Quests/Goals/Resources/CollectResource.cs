namespace VazuZududuv.Goals;

/// <summary>Asks for an amount to be gained, in whatever way.</summary>
public class CollectResource(Guid resource, int count) : ResourceGoal<CollectEvent>(resource, count)
{
    /// <summary>What is held of an island's own resource when the goal begins counts too.</summary>
    [Field] bool _countCollected;

    public CollectResource() : this(Guid.Empty, 1) { }

    public override GoalType Type => GoalType.CollectResource;

    protected override void OnBegin()
    {
        if (_resource == Guid.Empty)
        {
            Log.Error("empty");
            return;
        }
        if (!BelongsHere)
            return;
        if (!Hints.Resource.HasResourceOnMap(_resource))
            Complete();
        else if (_countCollected)
            RaiseTo(Math.Min(Resource.GetValue(_resource), NeedValue));
    }

    protected override int CheckEvent(Entity eventEntity, CollectEvent e) => e.Settings == _resource ? Marked(e.Count) : 0;

    public override void ShowHints() => ShowResourceHint(_resource, Resource.GetValue(_resource) + NeedValue - CurrentValue);
}
