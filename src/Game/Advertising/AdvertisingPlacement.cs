using Flow;
using Newtonsoft.Json;

namespace VazuZududuv;

public enum AdvertisingPlacementType
{
    Bank, MainScreen, MapEnergy, MapCrystals, Altar, MapStaticEnergy, MapStaticCrystals, DailyQuest, PandoraBox, Match3,
    MiniGameSwipe, BuyEnergyPanel, X2,
}

/// <summary>A place in the game that shows rewarded ads.</summary>
public record struct AdvertisingPlacement(AdvertisingPlacementType PlacementType) : IComponent, ISerializable
{
    public PlacementMeta? Meta = new() { AdvertisingPlacementType = PlacementType };
    public AdvertisingPlacementType PlacementType = PlacementType;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Meta, "Meta");
        serializer.Serialize(ref PlacementType, "PlacementType");
    }
}

/// <summary>How often a placement was watched. Times are seconds of server time.</summary>
public sealed class PlacementMeta
{
    public AdvertisingPlacementType AdvertisingPlacementType;
    public long TimeOfFirstAdvToday;
    public long TimeOfLastAdv;
    public int CooldownStep;
    public int AdvCountInCurrentStep;

    [JsonProperty(NullValueHandling = NullValueHandling.Include)]
    public ItemsSet? Reward;
}
