namespace VazuZududuv;

/// <summary>Warns on the storage's button when room is getting short, and again when there is none. A <see cref="StorageValueGui"/> on its object tells it.</summary>
public sealed class StorageButton : Behaviour
{
    const float _showCapacityPercent = 0.9f;
    const float _showFullPercent = 0.99f;

    [Field] SceneObject _fullNotifier = null!;
    [Field] SceneObject _capacityTransform = null!;

    protected override void OnCreated() => Object.Get<StorageValueGui>()!.SubscribeOnChanged(OnStorageValueChanged);

    public void OnStorageValueChanged(int size, int capacity)
    {
        var ratio = (float)size / capacity;
        _capacityTransform.Active = ratio >= _showCapacityPercent;
        _fullNotifier.Active = ratio >= _showFullPercent;
    }
}
