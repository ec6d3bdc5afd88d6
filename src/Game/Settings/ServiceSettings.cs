namespace VazuZududuv;

/// <summary>What outside services know the game by.</summary>
public class ServiceSettings : DataAsset
{
    public static ServiceSettings Current => AddressableResources.LoadAsset<ServiceSettings>("Settings/services") ?? new ServiceSettings();

    [Field] public string AnalyticsKey { get; set; } = "";

    /// <summary>What the attribution service calls the one that the ads come from.</summary>
    [Field] public string AdPlatform { get; set; } = "";

    /// <summary>Without a channel there is no help desk. The key signs a player's login there.</summary>
    [Field] public string HelpDeskChannel { get; set; } = "";
    [Field] public string HelpDeskKey { get; set; } = "";
    [Field] public string HelpDeskKeyId { get; set; } = "";

    [Field] public string AdAppKey { get; set; } = "";
    [Field] public string RewardedAdUnitId { get; set; } = "";
}
