/*
 * Records the ads watched at one placement: when the day's first and the latest were, how many
 * fell in the current step, and how many steps were passed. OnWatched updates these by the limits
 * that the current cohort has for the placement. PlacementMeta is a class, so copies of the struct
 * share one object.
 */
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
    public const int Day = 24 * 60 * 60;

    public PlacementMeta? Meta = new() { AdvertisingPlacementType = PlacementType };
    public AdvertisingPlacementType PlacementType = PlacementType;

    /// <summary>Counts a watched ad. After so many, as the design data says, the next rest begins.</summary>
    public void OnWatched()
    {
        var now = Game.GetServerTimeStamp();
        // A default struct skips the initializers and so comes without a Meta.
        Meta ??= new PlacementMeta { AdvertisingPlacementType = PlacementType };
        Meta.TimeOfLastAdv = now;
        // The day runs from its first ad, not from midnight. A new Meta has 0 there, so its first
        // ad begins a day.
        if (now - Meta.TimeOfFirstAdvToday >= Day)
            (Meta.TimeOfFirstAdvToday, Meta.CooldownStep, Meta.AdvCountInCurrentStep) = (now, 0, 0);

        // With a limit of 3, three ads bring the count to 3 in step 0; the fourth begins step 1
        // with a count of 1.
        if (Game.AdvertisingManager.GetAdvertisingDescriptionForCurrentCohort(PlacementType) is not { } rules)
            Log.Error("Can't find cohort for advertising: " + PlacementType);
        else if (rules.WatchCountBeforeCooldown == 0 || Meta.AdvCountInCurrentStep < rules.WatchCountBeforeCooldown)
            Meta.AdvCountInCurrentStep++;
        else
            (Meta.CooldownStep, Meta.AdvCountInCurrentStep) = (Meta.CooldownStep + 1, 1);
    }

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
