namespace Engine;

public enum AdFormat { Rewarded, Interstitial, Banner }

public enum AdEvent { Loaded, LoadFailed, Displayed, DisplayFailed, Rewarded, Clicked, Closed, InfoChanged, Collapsed, LeftApplication, Expanded }

/// <summary>What comes with an <see cref="AdEvent"/>. One that failed to load has no ad to describe.</summary>
public sealed record AdNotice(AdInfo? Info, AdError? Error = null, string? Reward = null);

/// <param name="Placement">Known once the ad is shown.</param>
/// <param name="Revenue">In US dollars; not every ad tells it.</param>
public sealed record AdInfo(string Format, string Network, string? Placement, double? Revenue);

public sealed record AdError(int Code, string Message)
{
    public static readonly AdError NotInstalled = new(1, "The films are not installed");
    public static readonly AdError NoFill = new(2, "There is no ad to be had");
    public static readonly AdError NotLoaded = new(3, "No ad is loaded");
}
