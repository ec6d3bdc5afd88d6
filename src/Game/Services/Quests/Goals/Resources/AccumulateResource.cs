namespace VazuZududuv.Goals;

/// <summary>Asks for an amount to be held at one time. Until then the progress goes up and down with the stock.</summary>
public class AccumulateResource() : ResourceGoal<MaxResourceEvent>(Guid.Empty, 1)
{
    /// <summary>What is bought for a payment is spent at once, so only its event tells that it was there.</summary>
    bool _maxValueReached;

    public override GoalType Type => GoalType.AccumulateResource;

    protected override void OnBegin()
    {
        _maxValueReached = false;
        if (BelongsHere && !Hints.Resource.HasResourceOnMap(_resource))
            Complete();
    }

    protected override int CheckEvent(Entity eventEntity, MaxResourceEvent e)
    {
        _maxValueReached |= e.Settings == _resource && e.Count >= NeedValue;
        return 0;
    }

    public override void Update()
    {
        base.Update();
        var held = _maxValueReached ? NeedValue : Resource.GetValue(_resource);
        if (held > CurrentValue)
            Mark();
        SetCurrentValue(held);
    }

    public override void ShowHints() => ShowResourceHint(_resource);
}
