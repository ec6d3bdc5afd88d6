namespace VazuZududuv.Actions;

/// <summary>A scripted step of a quest, a dialogue or a tutorial.</summary>
public abstract class Action : IQuestSettings, IQuestAction, IQuestData
{
    /// <summary>The quest or tutorial that the step runs for.</summary>
    public Entity Entity { get; private set; }

    public virtual bool IsStarted { get; set; }
    public virtual bool IsCompleted { get; protected set; }
    public virtual Guid Guid => Guid.Empty;

    public virtual bool CanStart() => true;

    public virtual void Begin(Entity entity)
    {
        (Entity, IsCompleted) = (entity, false);
        OnBegin();
    }

    public virtual void Update() => OnUpdate();

    public virtual void End() => OnEnd();

    public void Complete() => IsCompleted = true;

    protected virtual void OnBegin() { }

    protected virtual void OnEnd() { }

    protected virtual void OnUpdate() { }
}
