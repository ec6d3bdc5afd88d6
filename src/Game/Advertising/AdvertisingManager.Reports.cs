using System.Globalization;
using System.Text.Json;

namespace VazuZududuv;

// What the statistics hear of ads.
public sealed partial class AdvertisingManager
{
    /// <summary>The ad that was loaded last, and the one that ended last.</summary>
    AdInfo? startAdInfo, endAdInfo;

    /// <summary>How many resources were reported for the last ad. One without any is reported by itself.</summary>
    int rewardEventsCount;

    /// <summary>What the ad service calls the placement.</summary>
    public static string GetPlacement(AdvertisingPlacementType placementType) => placementType switch
    {
        AdvertisingPlacementType.Bank => "daily_reward",
        AdvertisingPlacementType.MainScreen => "alarm_button",
        AdvertisingPlacementType.MapEnergy => "amphora_base",
        AdvertisingPlacementType.MapCrystals => "chest_base",
        AdvertisingPlacementType.Altar => "altar_button",
        AdvertisingPlacementType.MapStaticEnergy => "amphora_island",
        AdvertisingPlacementType.MapStaticCrystals => "chest_island",
        AdvertisingPlacementType.DailyQuest => "daily_quest",
        AdvertisingPlacementType.PandoraBox => "pandora_box",
        AdvertisingPlacementType.Match3 => "add_match3",
        _ => JsonNamingPolicy.SnakeCaseLower.ConvertName($"{placementType}"),
    };

    /// <summary>Reports what a place has given for an ad.</summary>
    public void RewardEvent(ItemsSet? items)
    {
        foreach (var item in (items ?? []).Values)
            RewardEvent(item);
    }

    public void RewardEvent(ResourceMeta? item)
    {
        if (item == null)
            return;
        ReportEnd(item.Name, item.Count);
        rewardEventsCount++;
    }

    static void ReportRequest() => Report("adv_request", ("type", ""));

    void ReportStart(string? placementName) => Report("adv_start", Describe(startAdInfo, placementName));

    void ReportEnd(string? rewardType, int amount) =>
        Report("adv_end", [.. Describe(endAdInfo, endAdInfo?.Placement), ("reward_type", rewardType), ("reward_amount", amount)]);

    static void ReportDisplayError(AdNotice notice) => Report("adv_error", [.. Describe(notice.Info, notice.Info?.Placement), CodeOf(notice)]);

    static void ReportLoadError(AdNotice notice) => Report("adv_error", ("type", "REWARDED"), CodeOf(notice));

    /// <summary>In the books an ad is a resource that is gained and at once spent on the placement.</summary>
    static void ReportExchange(AdvertisingPlacementType type)
    {
        Analytics.LogAccrual("Advertising", 1, "ad", IncomeSource.Advertising);
        Analytics.LogResourceExchange("Advertising", Game.CurrentWorldType == WorldType.Island ? $"{type}_{Game.CurrentWorld.Name}" : $"{type}", 1, "Advertising", 1);
    }

    static (string, Analytics.Source)[] Describe(AdInfo? ad, string? placementName) =>
        [("type", ad?.Format), ("network", ad?.Network), ("placement", placementName), ("revenue", ad?.Revenue ?? 0)];

    static (string, Analytics.Source) CodeOf(AdNotice notice) => ("error_code", notice.Error?.Code.ToString(CultureInfo.InvariantCulture));

    static void Report(string id, params ReadOnlySpan<(string, Analytics.Source)> values)
    {
        // The service goes on loading ads during a reload, when there is no player to tell of.
        if (Loading.IsReloading)
            return;
        var known = Game.Settings.Resources;
        Analytics.Event(id, [.. values, ("hard_balance", Resource.GetValue(known.Hard)), ("energy_balance", Resource.GetValue(known.Energy)), ("island", Game.GetCurrentWorldName())]);
    }
}
