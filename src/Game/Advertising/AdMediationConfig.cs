namespace VazuZududuv;

/// <summary>What the ad service knows the game and its ad units by.</summary>
public static class AdMediationConfig
{
    public static string AppKey => ServiceSettings.Current.AdAppKey;
    public static string RewardedVideoAdUnitId => ServiceSettings.Current.RewardedAdUnitId;

    // The game shows neither banners nor interstitials, so they have no units.
    public static string BannerAdUnitId => "";
    public static string InterstitalAdUnitId => "-";
}
