namespace VazuZududuv;

public class MerchantsDescription : NamedDescription
{
    public int StartLevel;

    /// <summary>Hard currency for another wish in place of one.</summary>
    public int SlotResetCost;
    public List<MerchantDealDescription> Levels = [];
    public ItemsSet Weights = [];
}

public class MerchantDealDescription
{
    /// <summary>Minutes that the merchant stays, and stays away.</summary>
    public int Duration;
    public int Cooldown;
    public int SlotsCount;
    public int EasySlotsAmount;
    public List<MerchantReward> RewardsSlots = [];
    public ItemsSet PossibleReward = [];

    /// <summary>What the merchant may wish for.</summary>
    public ItemsSet Requests = [];
}

public enum MerchantRewardType { Small, Medium, Large }

public class MerchantReward
{
    /// <summary>Given after that many deals.</summary>
    public int SlotPosition;
    public Dictionary<string, List<ResourceMeta>> FixedRewardByBuildingLevel = [];
    public int AdditionalRewardCount;
    public MerchantRewardType Type;
}
