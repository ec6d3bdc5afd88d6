namespace VazuZududuv;

/// <summary>How an obstacle goes. It decides when the obstacle itself is taken off the field.</summary>
public interface IRemoveEffect
{
    void StartEffect(Entity entity, Action onDestroyEntity);
}

public struct RemoveEffect(IRemoveEffect effect) : IFieldObjectSettings
{
    [Field] IRemoveEffect _effect = effect;

    public readonly void StartEffect(Entity entity, Action onDestroyEntity) => _effect.StartEffect(entity, onDestroyEntity);
}
