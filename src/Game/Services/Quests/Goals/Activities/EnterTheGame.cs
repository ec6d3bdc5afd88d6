namespace VazuZududuv.Goals;

/// <summary>Asks for the game to be started a number of times. The quest's start time is that of the last one counted.</summary>
public class EnterTheGame(int count) : GoalCount(count)
{
    const long SecondsBetweenEntries = 900;

    public EnterTheGame() : this(1) { }

    protected override void OnBegin()
    {
        var now = TimeUtils.ConvertToTimestamp(Game.Now);
        var isFirst = !Entity.Match(out StartTimestamp lastEntry);
        if (!isFirst && now <= lastEntry.Value + SecondsBetweenEntries)
            return;
        Entity.Set(new StartTimestamp(now));
        SetCurrentValue(isFirst ? 1 : CurrentValue + 1);
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.DailyQuestEnterGameIcon);

    public override void ShowHints() { }
}
