namespace VazuZududuv.Balance;

/// <summary>Numbers of the design data that belong to no larger feature.</summary>
public class Settings
{
    public int ClanStartLevel;

    /// <summary>Hard currency for founding a clan.</summary>
    public int ClanCreateHard;

    /// <summary>How much a clan can be asked for at once, and how long it has to answer.</summary>
    public int ClanRequestCount;
    public TimeSpan ClanRequestLength;

    /// <summary>Hard currency for passing the swipe puzzle without playing.</summary>
    public int MiniGameSwapSkipHard;

    /// <summary>After a purchase the player's average is so much of the old one and so much of the price.</summary>
    public float AveragePriceAverage = 0.4f;
    public float AveragePricePurchase = 0.6f;
    public int LibraryReward = 10;
    public int BuyEnergyAdsReward = 30;
}
