/*
 * Sends gameplay events, payments and faults to the reporting services and takes in the player's
 * A/B group. InitializePlayer starts ProductAnalytics for a user id; when the configuration
 * changes, ConfigListener calls SetABGroup, which gives the group to the loaded home world or else
 * keeps it in forceAbGroup. Event turns its typed values into a parameter list for
 * ProductAnalytics.
 */
namespace VazuZududuv;

/// <summary>The one way by which the game reports how it is played.</summary>
public static partial class Analytics
{
    const string AbGroupKey = "ab_group";

    /// <summary>Stands for a player whom no server has named yet.</summary>
    const string LocalUser = "local";

    /// <summary>The resources whose exchanges are reported.</summary>
    static readonly HashSet<string> _analyticsResources = [];
    static readonly Dictionary<Guid, string> _analyticsResourcesGuids = [];

    static string _cachedId = "";

    /// <summary>A group that has come before there was a world to keep it in.</summary>
    static AbGroupType? forceAbGroup;

    /// <summary>
    /// Computed at each use, so an event carries the balance of the moment at which it is built.
    /// </summary>
    public static (string, Source) HardBalance => ("hard_balance", Resource.GetValue(Game.Settings.Resources.Hard));
    public static (string, Source) EnergyBalance => ("energy_balance", Resource.GetValue(Game.Settings.Resources.Energy));
    public static (string, Source) CurrentWorld => ("island", Game.GetCurrentWorldName());
    /// <summary>
    /// With no IslandsController the name is null, which goes out as an empty text.
    /// </summary>
    public static (string, Source) StoryIsland => ("current_story_island", Game.IslandsController?.activeStoryIsland.Name);
    static string? EventIsland => Game.IslandsController?.activeEventIsland.Name;

    /// <summary>The table is made from the design data: a new player holds nothing yet.</summary>
    public static void Initialize()
    {
        // Both tables are emptied before they are filled, so a second call with other design data
        // leaves no old names behind.
        _analyticsResourcesGuids.Clear();
        foreach (var (name, description) in Game.BalanceManager.ResourcesBalance)
            if (description.LogAnalytics)
                _analyticsResourcesGuids[description.AssetGuid] = name;
        _analyticsResources.Clear();
        // "Advertising" joins the set whatever the design data says, and gets no entry in the Guid
        // table.
        _analyticsResources.UnionWith([.. _analyticsResourcesGuids.Values, "Advertising"]);
    }

    public static void InitializePlayer(string userId, int level)
    {
        // An empty id becomes "local", so _cachedId is never empty after this and
        // IsPlayerInitialized can go by its length. When "42" follows "local", the ids differ and
        // the service is started for the named user; a second "42" returns early.
        userId = userId.Length > 0 ? userId : LocalUser;
        if (_cachedId == userId)
            return;
        // Noted before the attempt, so after an exception another call with the same id returns
        // early, too.
        _cachedId = userId;
        try
        {
            ProductAnalytics.Initialize(
                ServiceSettings.Current.AnalyticsKey, userId, level, Game.Build.GetVersionString(), new Dictionary<string, string> { [AbGroupKey] = "A" }, new ConfigListener(), AfterInitialization);
        }
        catch (Exception exception)
        {
            Log.Error("Analytics could not be initialised, and is not tried again in this run.");
            Log.Error(exception.ToString());
        }
    }

    public static bool IsPlayerInitialized() => _cachedId.Length > 0;

    static void AfterInitialization() => ProductAnalytics.StartPush(new PushListener());

    public static void Event(string id, params ReadOnlySpan<(string Key, Source Value)> values)
    {
        // What comes before the log has started is dropped, not queued.
        if (!ServiceLog.IsStarted)
            return;
        var parameters = new List<(string, object?)>(values.Length);
        foreach (var value in values)
            AddParam(parameters, value);
        ProductAnalytics.CustomEvent(id, parameters);
    }

    /// <summary>
    /// The arms share no common type, so each is boxed as it is: a long stays a long and isn't
    /// widened to double. Text and a value of unknown type go through ToString, so a null text is
    /// sent as "".
    /// </summary>
    static void AddParam(List<(string, object?)> parameters, (string Key, Source Value) pair) => parameters.Add((pair.Key, pair.Value.Type switch
    {
        Source.TypeEnum.Int => pair.Value.Int,
        Source.TypeEnum.Double => pair.Value.Double,
        _ => pair.Value.ToString(),
    }));

    public static void Exception(Exception exception) => CrashReports.LogException(exception);

    public static void Exception(string text) => CrashReports.LogException(text);

    public static void SetCustomProperty(string propertyName, string value) => ProductAnalytics.SetProperty(propertyName, value);

    /// <summary>Dialogs of the loading scene have no balances to tell.</summary>
    public static void DialogOpen(string name, Source reason)
    {
        // An empty reason is reported as "click".
        if (Game.HomeWorld is { Loaded: true })
            Event("screen_show", HardBalance, EnergyBalance, StoryIsland, ("screen_name", name), ("reason", reason.ToString() is { Length: > 0 } text ? text : "click"));
    }

    /// <summary>The store has sold something, for that many US dollars.</summary>
    public static void Payment(string productId, string transactionId, float price)
    {
        // The step through decimal rounds away the noise of the float: 4.99f cast straight to
        // double is 4.98999977..., by way of decimal it is 4.99.
        ProductAnalytics.RealCurrencyPayment(transactionId, (double)(decimal)price, productId, "USD");
        Attribution.Installs.Event("af_purchase",
            ("af_content_id", productId), ("af_currency", "USD"), ("af_revenue", price.ToString(System.Globalization.CultureInfo.InvariantCulture)), ("af_quantity", "1"));
    }

    // ---- the halves that get different design data

    public static bool TryGetForceAbGroup(out AbGroupType abGroup)
    {
        // Without a waiting group the out value is A just as a filler, so callers must go by the
        // returned flag to tell it from a real A.
        abGroup = forceAbGroup ?? AbGroupType.A;
        return forceAbGroup != null;
    }

    public static void ResetForceAbGroup() => forceAbGroup = null;

    static void SetABGroup()
    {
        // Only "b" in either case gives group B; an empty or unknown text gives A.
        forceAbGroup = ProductAnalytics.GetConfig(AbGroupKey).Equals("B", StringComparison.OrdinalIgnoreCase) ? AbGroupType.B : AbGroupType.A;
        if (Game.HomeWorld is not { Loaded: true })
            return;
        // Once the world has the group, the waiting copy is dropped, so that TryGetForceAbGroup
        // doesn't offer it a second time.
        Game.AssignAbGroup(new AbGroup(forceAbGroup.Value));
        ResetForceAbGroup();
    }

    /// <summary>
    /// Emptying _cachedId lets InitializePlayer start the service anew, even for the same user.
    /// </summary>
    public static void Forget()
    {
        (_cachedId, forceAbGroup) = ("", null);
        _analyticsResources.Clear();
        _analyticsResourcesGuids.Clear();
        _loggedQuests.Clear();
        exchangeCacheStack.Clear();
    }

    sealed class ConfigListener : ProductAnalytics.IConfigListener
    {
        public void OnChanged(bool succeeded)
        {
            if (succeeded)
                SetABGroup();
        }
    }

    sealed class PushListener : ProductAnalytics.IPushListener
    {
        public void OnPushNotificationReceived(bool isDeepLink, string action)
        {
            if (isDeepLink)
                Game.DeepLinks.Add(action);
        }
    }
}
