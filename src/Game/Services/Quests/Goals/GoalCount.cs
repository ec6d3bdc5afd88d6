namespace VazuZududuv.Goals;

/// <summary>A goal that asks for a number of something.</summary>
public abstract class GoalCount : Goal
{
    public int count;

    protected GoalCount(int count = 1) => this.count = count;

    public override int NeedValue => count;
}
