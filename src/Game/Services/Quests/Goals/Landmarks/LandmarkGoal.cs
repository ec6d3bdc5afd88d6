namespace VazuZududuv.Goals;

/// <summary>
/// A goal about certain objects of the island's map. Shortly after it begins it counts those that are done already, and it
/// completes itself when the island has none at all.
/// </summary>
public abstract class LandmarkGoal<T> : Goal<T> where T : struct, IComponent
{
    const float FirstLookDelay = 0.5f;

    /// <summary>Runs down with the goal's steps, so the look ends with its quest, and waits while the player is elsewhere.</summary>
    float _untilFirstLook;
    bool _exists;

    public override GoalType Type => GoalType.RestoreFullObject;

    protected virtual float FirstCountDelay => FirstLookDelay;
    protected abstract string NotFoundWarning { get; }
    protected abstract IEnumerable<Entity> Objects { get; }

    protected abstract bool IsGood(Entity entity);

    protected int CountGood() => Objects.Count(IsGood);

    protected override void OnBegin()
    {
        _exists = Objects.Any();
        _untilFirstLook = _exists ? FirstCountDelay : FirstLookDelay;
        if (!_exists)
            Log.Warning(NotFoundWarning);
    }

    public override void Update()
    {
        base.Update();
        if (_untilFirstLook > 0 && (_untilFirstLook -= Time.Delta) <= 0)
            RaiseTo(_exists ? CountGood() : NeedValue);
    }
}
