namespace VazuZududuv.Goals;

/// <summary>Asks for a visit. Those from before the quest's start don't count.</summary>
public abstract class VisitGoal : Goal
{
    [Field] long _questTimeStamp = -1;

    protected override void OnBegin()
    {
        if (!Entity.Match(out StartTimestamp start))
        {
            Log.Error("NO StartTimestamp  " + GetType().Name);
            Entity.Add(start = new StartTimestamp(TimeUtils.ConvertToTimestamp(Game.Now)));
        }
        _questTimeStamp = start.Value;
        Game.Save();
    }

    protected bool IsSinceStart(long visit) => visit >= _questTimeStamp;
}
