namespace VazuZududuv.Goals;

/// <summary>Asks for seconds of play. They are counted a minute at a time, or every second would be a save.</summary>
public class PlayDurationGoal(int count) : GoalCount(count)
{
    const int Minute = 60;

    double _duration;

    public PlayDurationGoal() : this(1) { }

    protected override void OnBegin() => _duration = CurrentValue;

    public override void Update()
    {
        _duration += Time.Delta;
        RaiseTo((int)_duration / Minute * Minute);
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.DailyQuestPlayDurationIcon);

    public override void ShowHints() { }
}
