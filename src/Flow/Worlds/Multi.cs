namespace Flow;

/// <summary>The list of <typeparamref name="T"/> on an entity. It holds no elements itself and never goes stale.</summary>
public readonly struct Multi<T>(Entity entity) : IComponent where T : IMultiComponent
{
    public Entity Entity { get; } = entity;
    public int Count => throw new NotImplementedException();
}
