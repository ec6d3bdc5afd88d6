namespace VazuZududuv;

/// <summary>A widget that is called back whenever the <typeparamref name="T"/> of one entity is set.</summary>
public class EntityListener<T> : Behaviour, IPoolRecycleHandler where T : struct, IComponent
{
    Entity entity;

    public Entity ListenEntity
    {
        get => entity;
        set
        {
            Unregister();
            entity = value;
            Register();
        }
    }

    static ComponentType Component => ComponentType.Get<T>();

    void Register() => EntityListener.Register(entity, Component, Component.ChangedEvent, OnChanged);

    void Unregister() => EntityListener.UnRegister(entity, Component, Component.ChangedEvent, OnChanged);

    public virtual void OnPoolRecycled() => ListenEntity = Entity.Null;

    protected override void OnDestroyed() => ListenEntity = Entity.Null;

    /// <summary>Shows the entity's present value. Call it after binding: the first change may be long in coming.</summary>
    protected void OnChanged(Entity changed)
    {
        if (changed.Match(out T value))
            OnChanged(value);
    }

    protected virtual void OnChanged(T value) { }
}
