/*
 * Keeps the shown bubble as a component on its object, and on hiding removes it only if the object
 * still holds this one.
 */
namespace VazuZududuv;

/// <summary>Shows an object's countdown for a moment.</summary>
public class TimerBubble : BaseBubble
{
    public void Show(Entity entity)
    {
        BaseShow(entity);
        SetAutoCLosing();
        entity.Set(this);
    }

    protected override void OnHide()
    {
        if (Entity.Match(out TimerBubble held) && held == this)
            Entity.Remove<TimerBubble>();
    }
}
