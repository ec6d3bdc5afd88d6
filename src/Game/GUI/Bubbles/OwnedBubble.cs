namespace VazuZududuv;

/// <summary>
/// A bubble that its entity holds as a component. It goes when the entity lets go of it or is gone, and never stays on the
/// entity once the pool has it. What belongs to a newer bubble of the entity it leaves alone.
/// </summary>
/// <typeparam name="T">The bubble's own class.</typeparam>
public abstract class OwnedBubble<T> : AnchoredBubble where T : OwnedBubble<T>
{
    bool IsHeld => Entity.Has<T>() && Entity.Match(out T held) && held == this;

    public virtual void UpdatePosition() => SetPosition(default);

    /// <summary>Takes the bubble off its entity, if it is still there.</summary>
    protected void Release()
    {
        if (!IsHeld)
            return;
        Entity.Remove<T>();
        OnReleased();
    }

    protected sealed override void OnFrame()
    {
        if (!IsHeld)
            Hide();
        OnUpdate();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Release();
    }

    protected virtual void OnReleased() { }

    protected virtual void OnUpdate() { }
}
