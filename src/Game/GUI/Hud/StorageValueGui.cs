/*
 * Writes size and capacity, of the whole storage or of the dishes as Type says, and passes the
 * same pair to one listener. Enabling reads the home world's singleton and writes at once; a later
 * change starts two counts, whose steps go through Write to UpdateValues. Both counts share the
 * fields that hold the numbers now shown.
 */
using System.Globalization;

namespace VazuZududuv;

public enum StorageCapacityType { Common, Dishes }

/// <summary>Writes how full the storage is into a label, and counts along when that changes.</summary>
public class StorageValueGui : EntityListener<GlobalStorage>
{
    [Lasting] static readonly RunningNumber<StorageValueGui> _sizeAnimation = new(static gui => gui._sizeValue, static (gui, size) => gui.Write(size, gui._capacityValue));
    /// <summary>
    /// Each count changes its own number and hands on the other as it stands, so the two can run
    /// side by side.
    /// </summary>
    [Lasting] static readonly RunningNumber<StorageValueGui> _capacityAnimation = new(static gui => gui._capacityValue, static (gui, capacity) => gui.Write(gui._sizeValue, capacity));

    [Field] public StorageCapacityType Type;

    /// <summary>The one on the same object when left out.</summary>
    [Field] Label? _text;

    Action<int, int>? _onValueChanged;
    int _sizeValue;
    int _capacityValue;

    /// <summary>The one listener gets size and capacity whenever they are written.</summary>
    public void SubscribeOnChanged(Action<int, int> onChanged) => _onValueChanged = onChanged;

    protected override void OnCreated() => _text ??= Object.Get<Label>();

    protected override void OnEnabled()
    {
        ListenEntity = Game.HomeWorld.Singleton;
        // A count left from before would overwrite what is read next.
        Animation.StopAnimations(Object);
        if (ListenEntity.Match(out GlobalStorage storage))
            (_sizeValue, _capacityValue) = Read(storage);
        UpdateValues();
    }

    /// <summary>
    /// From 40 / 50 to 45 / 60 both numbers climb together, and the listener hears the steps
    /// between, not just the end.
    /// </summary>
    protected override void OnChanged(GlobalStorage storage)
    {
        var (size, capacity) = Read(storage);
        _sizeAnimation.RunTo(this, size);
        _capacityAnimation.RunTo(this, capacity);
    }

    public void UpdateValues()
    {
        _text!.Text = string.Create(CultureInfo.InvariantCulture, $"{_sizeValue} / {_capacityValue}");
        _onValueChanged?.Invoke(_sizeValue, _capacityValue);
    }

    (int Size, int Capacity) Read(GlobalStorage storage) => Type == StorageCapacityType.Dishes ? (storage.DishesSize, storage.DishesCapacity) : (storage.Size, storage.Capacity);

    void Write(int size, int capacity)
    {
        (_sizeValue, _capacityValue) = (size, capacity);
        UpdateValues();
    }
}
