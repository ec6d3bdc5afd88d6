namespace VazuZududuv;

/// <summary>Marks the settings of a resource, with what a new player has of it.</summary>
public struct ResourceInitializer(int initialCount) : IResourceSettings
{
    public int InitialCount = initialCount;
}

public struct ProductionComponent(ItemsSet? requiredItems, int productionTime) : IResourceSettings
{
    public ItemsSet? RequiredItems = requiredItems;

    /// <summary>Seconds.</summary>
    public int ProductionTime = productionTime;
}

public struct ExchangeForHardCurrency(float price) : IResourceSettings
{
    public float Price = price;
}

/// <summary>Minutes in which one unit recovers.</summary>
public struct RecoveryTimeSpan(float value) : IResourceSettings
{
    [Field] public float Value = value;
}

/// <summary>Takes up room in the storage.</summary>
public struct OccupyStorage : IResourceSettings;

public struct PremiumStorageTag : IFieldObjectSettings;
public struct BasicResourceTag : IResourceSettings;
public struct StorehouseResourceTag : IResourceSettings;
public struct FoodResourceTag : IResourceSettings;
public struct RareResourceTag : IResourceSettings;
public struct EventResourceTag : IResourceSettings;
public struct DishesResourceTag : IResourceSettings;
