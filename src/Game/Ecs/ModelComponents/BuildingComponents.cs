namespace VazuZududuv;

/// <summary>
/// The level of an object, counted from 1. While it is being constructed: the number of the construction stage.
/// </summary>
public struct Level(int value) : IComponent, ISerializable
{
    public int Value = value;

    public readonly int LevelIndex => Value - 1;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Value);
        if (serializer.IsReading)
            Value = Math.Max(Value, 1);
    }

    public static implicit operator int(Level level) => level.Value;
    public static implicit operator Level(int value) => new(value);
}

/// <summary>Still under construction: its levels are the construction stages.</summary>
public struct BuildStage : IComponent;

/// <summary>A construction stage is under way; the object's <see cref="Timer"/> says how long.</summary>
public struct BuildSession : IComponent;

/// <summary>
/// An upgrade is under way; the object's <see cref="Timer"/> says how long. A countdown that it interrupted goes on
/// afterwards.
/// </summary>
public struct Upgrading(TimeSpan afterUpgradeTimerPassed, TimeSpan afterUpgradeTimerLength) : IComponent, ISerializable
{
    public TimeSpan AfterUpgradeTimerPassed = afterUpgradeTimerPassed;
    public TimeSpan AfterUpgradeTimerLength = afterUpgradeTimerLength;

    public void Serialize(World.Serializer serializer)
    {
        if (!serializer.IsReading && AfterUpgradeTimerLength <= TimeSpan.Zero)
            return;
        serializer.Serialize(ref AfterUpgradeTimerPassed, "AfterUpgradeTimerPassed");
        serializer.Serialize(ref AfterUpgradeTimerLength, "AfterUpgradeTimerLength");
    }

    public struct Added : IEventAdded<Upgrading>;
    public struct Removed : IEventRemoved<Upgrading>;
}

/// <summary>The building shows its work. Only old saves bring it.</summary>
public struct Dealing(int index) : IComponent, ISerializable
{
    public int Index = index;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Index);

    public static implicit operator int(Dealing dealing) => dealing.Index;
    public static implicit operator Dealing(int index) => new(index);

    public struct Added : IEventAdded<Dealing>;
    public struct Removed : IEventRemoved<Dealing>;
}

/// <summary>
/// The requirements of the next stage or level that the player has already met, by their place. An empty list opens the
/// requirements.
/// </summary>
public struct UpgradeCompletedGoal(List<int> indexes) : IComponent, ISerializable
{
    public List<int> Indexes = indexes;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Indexes);
}

public struct InConstructor : IComponent
{
    public struct Added : IEventAdded<InConstructor>;
    public struct Removed : IEventRemoved<InConstructor>;
}

/// <summary>Kept in the player's storage instead of standing on the field.</summary>
public struct InStorage : IComponent;

public record struct BuildingInfo(Guid Value) : IComponent, ISerializable
{
    public Guid Value = Value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);
}

/// <summary>Old saves carry it; nothing reads it any more.</summary>
public struct Draft(int index, int count) : IMultiComponent, ISerializable
{
    public int Index = index;
    public int Count = count;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Index, "index");
        serializer.Serialize(ref Count, "count");
    }
}

/// <summary>Old saves carry it; nothing reads it any more.</summary>
public struct Slot(int value) : IComponent, ISerializable
{
    public int Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);
}

/// <summary>Old saves carry it; nothing reads it any more.</summary>
public struct FieldSold : IComponent;

/// <summary>The production buildings whose first production was finished at once, as a gift.</summary>
public struct UsedProductionBuildings(HashSet<string> ids) : IComponent, ISerializable
{
    public HashSet<string> ids = ids;

    public void Serialize(World.Serializer serializer) => serializer.SerializeOrNew(ref ids, "UsedBuildingIds");
}

/// <summary>The player may place more of this shop entry than stand on the field.</summary>
public struct NewShopBuilding(Guid guid) : IComponent, ISerializable
{
    public Guid Guid = guid;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Guid);
}

/// <summary>Why a shop entry can't be bought.</summary>
public struct LockInShopReason(string reasonText) : IComponent
{
    public string ReasonText = reasonText;
}

/// <summary>The shared storage of the home island, with room for dishes of its own.</summary>
public struct GlobalStorage(int capacity, int size, int dishesCapacity, int dishesSize) : IComponent, ISerializable
{
    public int Capacity = capacity;
    public int Size = size;
    public int DishesSize = dishesSize;
    public int DishesCapacity = dishesCapacity;

    public readonly int GetRemainingSize(bool isDish) => isDish ? DishesCapacity - DishesSize : Capacity - Size;
    public readonly bool IsFull(bool isDish) => GetRemainingSize(isDish) <= 0;
    public readonly bool CanAdd(int value, bool isDish) => !IsFull(isDish) && value <= GetRemainingSize(isDish);

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Capacity, "capacity");
        serializer.Serialize(ref Size, "size");
        serializer.Serialize(ref DishesCapacity, "dishes_capacity");
        serializer.Serialize(ref DishesSize, "dishes_size");
    }

    public struct Changed : IEventChanged<GlobalStorage>;
}
