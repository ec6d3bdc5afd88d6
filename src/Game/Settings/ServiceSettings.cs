namespace VazuZududuv;

/// <summary>What outside services know the game by.</summary>
public class ServiceSettings : DataAsset
{
    public static ServiceSettings Current => AddressableResources.LoadAsset<ServiceSettings>("Settings/services") ?? new ServiceSettings();

    [Field] public string AnalyticsKey { get; set; } = "";

    /// <summary>What the attribution service calls the one that the ads come from.</summary>
    [Field] public string AdPlatform { get; set; } = "";
}
