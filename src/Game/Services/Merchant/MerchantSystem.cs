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

    public void OnLevelUp() { }

    public void GenerateMerchant(MerchantType type) { }

    public void CloseMerchant(MerchantType type, bool cooldown) { }
}
