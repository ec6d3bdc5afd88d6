namespace VazuZududuv.Goals;

/// <summary>A goal that counts the goal events of one type. It sees only those of frames in which it is stepped.</summary>
public abstract class Goal<T>(int count = 1) : GoalCount(count) where T : struct, IComponent
{
    /// <summary>This frame's events. A pass's quests are stepped twice in a frame, and must count each event once.</summary>
    readonly List<Entity> _seen = [];

    /// <summary>How much the event adds to the progress; 0 when it is about something else.</summary>
    protected abstract int CheckEvent(Entity eventEntity, T e);

    public override void Update()
    {
        _seen.RemoveAll(static entity => !entity.IsValid());
        var counted = _seen.Count;
        foreach (var (entity, _) in Game.CurrentWorld.Group().Enumerate<T>())
            if (!_seen.Contains(entity))
                _seen.Add(entity);

        for (var i = counted; i < _seen.Count; i++)
            if (_seen[i].Match(out T e) && CheckEvent(_seen[i], e) is not 0 and var gain)
                SetCurrentValue(CurrentValue + gain);
    }
}
