/*
 * Turns a resource's balance record into components on its settings entity. SettingsWorld calls
 * OnCreate after making the entity; some components are set for each resource, others only when
 * the record's values call for them.
 */
namespace VazuZududuv;

/// <summary>A kind of resource.</summary>
public class ResourceSettings : SettingsObject<IResourceSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance)
    {
        var description = balance.GetDescription<ResourceDescription>(Guid);
        entity.Set(new Unique());
        // ResourcesSettings finds resources by this component, so one without it would be missing
        // from the lookup by id.
        entity.Set(new ResourceInitializer(description.InitialCount));
        entity.Set(new PlayerLevelRequirement(description.UnlockLevel));
        // An empty list with Time 0 means no production. Either part is enough: no items but Time
        // 30 still adds the component.
        if (description.RequiredItems is not { Count: 0 } || description.Time != 0)
            entity.Set(new ProductionComponent(description.RequiredItems, description.GetTime()));
        AddStorageTag(entity, description.Storage);
        if (description.OccupyStorage)
            entity.Set(new OccupyStorage());
        // Both conditions must hold: a resource that can be bought at Price 0 gets no exchange.
        if (description is { CanBuy: true, Price: > 0 })
            entity.Set(new ExchangeForHardCurrency(description.GetHardCurrencyPrice()));
    }

    /// <summary>
    /// Adds at most one tag. A new StorageType needs a case here, or the exception stops the
    /// building of SettingsWorld.
    /// </summary>
    static void AddStorageTag(Entity entity, StorageType storage)
    {
        switch (storage)
        {
            case StorageType.Basic: entity.Set(new BasicResourceTag()); break;
            case StorageType.Food: entity.Set(new FoodResourceTag()); break;
            case StorageType.Storehouse: entity.Set(new StorehouseResourceTag()); break;
            case StorageType.Rare: entity.Set(new RareResourceTag()); break;
            case StorageType.Event: entity.Set(new EventResourceTag()); break;
            case StorageType.Dishes: entity.Set(new DishesResourceTag()); break;
            case StorageType.None: break;
            default: throw new ArgumentOutOfRangeException(nameof(storage), storage, null);
        }
    }
}
