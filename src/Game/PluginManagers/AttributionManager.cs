/*
 * Passes levels, purchases, packs and ad revenue on to Attribution.Progress, while
 * Attribution.Installs gets its start and the user id from here. Level and custom events go
 * through Send, which adds the player's standard figures; purchases, packs and ads build their own
 * values. Dollars from sales and ads are summed in the Ltv of the ZuviAnalyticsData that the home
 * world holds.
 */
using System.Globalization;

namespace VazuZududuv;

/// <summary>Reports milestones and revenue to those who count where players come from, and keeps the player's lifetime value.</summary>
public static class AttributionManager
{
    [Lasting]
    static readonly Dictionary<string, string> PacksMap = new()
    {
        ["pack1"] = "mn_beginner",
        ["pack2"] = "mn_advanced",
        ["pack2_1"] = "mn_advanced",
        ["pack3"] = "mn_experienced",
        ["pack3_1"] = "mn_experienced",
        ["pack4"] = "mn_professional",
        ["pack4_1"] = "mn_professional",
        ["pack5"] = "mn_kovane",
        ["pack5_1"] = "mn_kovane",
    };

    /// <summary>In the first scene, before the game's data is read.</summary>
    public static void Start() => Attribution.Progress.Start();

    /// <summary>After the first answer of the server.</summary>
    public static void Initialize() => Attribution.Installs.Start();

    public static void SetCustomerUserId(string supportId) => Attribution.Installs.SetUserId(supportId);

    /// <summary>
    /// One level makes two events: the first carries the number as an attribute, the second has it
    /// in its name.
    /// </summary>
    public static void SendLevelAchievedEvent(int levelNumber)
    {
        Send("sng_level_achieved", ("sng_attr_level", levelNumber));
        SendXpLevelUpEvent(levelNumber);
    }

    /// <summary>
    /// Padded to three digits: level 7 gives "mn_level_007", level 1000 gives "mn_level_1000".
    /// </summary>
    public static void SendXpLevelUpEvent(int levelNumber) => SendCustomEvent($"mn_level_{levelNumber:000}");

    public static void SendCustomEvent(string eventName) => Send(eventName);

    /// <param name="price">In US dollars.</param>
    public static void SendIAPEvent(Product product, float price, bool restored)
    {
        Game.SavePlaytime();
        AddToLtv(price);
        GameAnalytics.InAppPurchase(Store.Name, product, "iap");
        (string, object?)[] session = Game.HomeWorld.Singleton.Match(out ZuviAnalyticsData data) ? [("session", data.TotalSessions)] : [];
        // The value "r" is product.Price, not the dollar price that was added to the lifetime
        // value. The session is left out when the world has no ZuviAnalyticsData.
        Attribution.Progress.Purchase(
            "mn_iap", product, restored, [("r", product.Price.ToString(CultureInfo.InvariantCulture)), .. session, ("is_revenue_event", true)]);
    }

    public static void SendPurchasedPackEvent(string packName)
    {
        Game.SavePlaytime();
        // A pack that isn't in the map sends nothing.
        if (PacksMap.TryGetValue(packName, out var eventName))
            Attribution.Progress.Event(eventName, ("is_revenue_event", false));
    }

    /// <summary>On the main thread.</summary>
    public static void SendImpressionDataEvent(AdImpression impressionData)
    {
        Game.SavePlaytime();
        // An impression without revenue is only noted in the ad log; it reaches neither the
        // attribution service nor the lifetime value.
        if (impressionData.Revenue is not { } revenue)
        {
            AdLogger.OnAttributionCallSkipped(impressionData.AuctionId);
            return;
        }
        // A failing report is logged and goes no further, so the revenue below still counts
        // towards the lifetime value.
        try
        {
            Attribution.Progress.AdRevenue(ServiceSettings.Current.AdPlatform, "USD", revenue, impressionData);
            AdLogger.OnAttributionCallSuccess(impressionData.AdNetwork, revenue, impressionData.AuctionId);
        }
        catch (Exception exception)
        {
            AdLogger.OnAttributionCallFailed(exception.Message);
        }
        AddToLtv((float)revenue);
    }

    static void AddToLtv(float dollars)
    {
        // Without this data there is no sum to add to, and the amount is passed over.
        if (!Game.HomeWorld.Singleton.Match(out ZuviAnalyticsData data))
            return;
        data.Ltv += dollars;
        Game.HomeWorld.Singleton.Set(data);
        Log.Info($"LTV: {data.Ltv}");
    }

    static void Send(string eventName, params (string, object?)[] values)
    {
        // Must stay ahead of GetStandardEventData, which reads the total playtime for the same
        // event.
        Game.SavePlaytime();
        Attribution.Progress.Event(eventName, [.. values, .. GetStandardEventData(), ("is_revenue_event", false)]);
    }

    /// <summary>
    /// The empty array adds nothing when it is spread into an event, so Send works without the
    /// data, too.
    /// </summary>
    static (string, object?)[] GetStandardEventData() => Game.HomeWorld.Singleton.Match(out ZuviAnalyticsData data)
        ? [("interstitial_views", data.InterstitialViews), ("rewarded_views", data.RewardedViews), ("ltv", data.Ltv), ("time", data.TotalPlaytime), ("session", data.TotalSessions)]
        : [];
}
