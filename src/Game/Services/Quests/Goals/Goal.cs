namespace VazuZududuv.Goals;

// Not built yet.
/// <summary>One thing that a quest asks for.</summary>
public abstract class Goal
{
    public int CurrentValue { get; set; }

    public virtual int NeedValue => 1;

    public abstract void SetIcon(EntityImage image);

    public virtual float GetScale() => 1;

    public abstract void ShowHints();
}
