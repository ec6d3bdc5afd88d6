namespace VazuZududuv;

/// <summary>What the ad service knows the game and its ad units by.</summary>
public static class AdMediationConfig
{
    public static string AppKey => GetAppKey();
    public static string RewardedVideoAdUnitId => GetRewardedVideoAdUnitId();
    public static string BannerAdUnitId => GetBannerAdUnitId();
    public static string InterstitalAdUnitId => GetInterstitialAdUnitId();

    static string GetAppKey() => ServiceSettings.Current.AdAppKey;

    static string GetRewardedVideoAdUnitId() => ServiceSettings.Current.RewardedAdUnitId;

    // The game shows neither banners nor interstitials, so they have no units.
    static string GetBannerAdUnitId() => "";

    static string GetInterstitialAdUnitId() => "-";
}
