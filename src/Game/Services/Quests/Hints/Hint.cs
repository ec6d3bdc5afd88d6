namespace VazuZududuv;

// Not built yet.
/// <summary>Shows the player where to go next.</summary>
public class Hint
{
    public virtual bool IsActive => false;

    public virtual void Update() { }

    public virtual void Hide() { }
}
