namespace VazuZududuv;

public enum StorageType { Basic, Food, Storehouse, Rare, Event, Dishes, None = 100 }

public enum ResourceCategory { Common, Capacity, Temp }

public class ResourceDescription : BalanceDescription
{
    /// <summary>Seconds that one takes to produce.</summary>
    public int Time;

    /// <summary>The player level from which it can be produced or asked for.</summary>
    public int UnlockLevel;
    public ItemsSet UnlockResources = [];

    /// <summary>What a new player has.</summary>
    public int InitialCount;
    public bool CanBuy = true;

    /// <summary>What one piece costs in hard currency.</summary>
    public float Price = 1;
    public StorageType Storage = StorageType.Basic;
    public bool OccupyStorage = true;
    public ResourceCategory Category = ResourceCategory.Common;

    /// <summary>Where hints send the player for it.</summary>
    public string ResourceLocation = "";

    /// <summary>Comes on top when a production of this is collected.</summary>
    public ItemsSet? ProductionReward;
    public bool HideWhenAbsent;
    public bool UseForDailyQuests;
    public bool LogAnalytics;
    public ItemsSet? RequiredItems;

    public int GetTime() => Time;

    public float GetHardCurrencyPrice() => Price;

    /// <summary>The clan may be asked for it.</summary>
    public bool IsClanResource => Storage is StorageType.Basic or StorageType.Storehouse;
}
