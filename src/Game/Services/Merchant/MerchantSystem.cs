namespace VazuZududuv;

// Not built yet.
/// <summary>The merchants that come by with deals. None comes yet.</summary>
public class MerchantSystem
{
    public Entity MerchantShip;
    public Entity MerchantTia;

    /// <summary>What holds for a player's level. The last entry serves all higher ones; null before the merchant comes at all.</summary>
    public static MerchantDealDescription? GetDescriptionByLevel(MerchantType type, int level) =>
        Game.BalanceManager.MerchantsBalance.GetDescription(type == MerchantType.Ship ? "ship" : "tia") is { Levels.Count: > 0 } merchant && level >= merchant.StartLevel
            ? merchant.Levels[Math.Min(level - merchant.StartLevel, merchant.Levels.Count - 1)]
            : null;

    /// <summary>The merchant may pay with it, at his highest level at least. Nobody does before the ship has first come.</summary>
    public bool RewardContainsResource(Guid resourceToFind, MerchantType merchantType) =>
        MerchantShip.Has<Merchant>() && GetDescriptionByLevel(merchantType, int.MaxValue) is { } top
        && (top.PossibleReward.Values.Any(reward => reward.Guid == resourceToFind)
            || top.RewardsSlots.SelectMany(static slot => slot.FixedRewardByBuildingLevel.Values).Any(amounts => amounts.Exists(reward => reward.Guid == resourceToFind && reward.Count > 0)));

    public void OnLevelUp() { }

    public void GenerateMerchant(MerchantType type) { }

    public void CloseMerchant(MerchantType type, bool cooldown) { }
}
