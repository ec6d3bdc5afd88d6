namespace Engine;

/// <summary>
/// Stands in for a service that learns how a game is played. What it is told goes into the <see cref="ServiceLog"/>. Nobody
/// configures it from afar, and the only message that it ever pushes is the link that the program was started with.
/// </summary>
public static class ProductAnalytics
{
    const string Service = "analytics";

    static IConfigListener? _configListener;
    static IReadOnlyDictionary<string, string> _defaults = new Dictionary<string, string>(), _config = _defaults;

    public interface IConfigListener
    {
        void OnReceived(bool succeeded) { }

        void OnPrepareToChange() { }

        void OnChanged(bool succeeded);
    }

    public interface IPushListener
    {
        void OnPushServiceRegistrationSuccessful(string deviceId) { }

        void OnPushServiceRegistrationFailed(string error) { }

        void OnPushNotificationReceived(bool isDeepLink, string action);

        void OnPushNotificationOpened(string action) { }
    }

    /// <param name="key">What a real service would know the game by. The stand-in neither needs nor notes it.</param>
    /// <param name="defaults">The remote configuration, as long as none has come.</param>
    public static void Initialize(string key, string userId, int level, string version, IReadOnlyDictionary<string, string> defaults, IConfigListener listener, Action onComplete)
    {
        (_defaults, _config, _configListener) = (defaults, defaults, listener);
        ServiceLog.Write(Service, "$start", ("user", userId), ("level", level), ("version", version));
        onComplete();
    }

    public static void StartPush(IPushListener listener)
    {
        if (LaunchLink.TakeAction() is { } action)
            listener.OnPushNotificationReceived(isDeepLink: true, action);
    }

    /// <summary>A remote configuration arrives.</summary>
    public static void Receive(IReadOnlyDictionary<string, string> config)
    {
        _configListener?.OnReceived(succeeded: true);
        _configListener?.OnPrepareToChange();
        _config = config;
        _configListener?.OnChanged(succeeded: true);
    }

    public static string GetConfig(string name) => _config.GetValueOrDefault(name) ?? _defaults.GetValueOrDefault(name, "");

    public static void CustomEvent(string name, IEnumerable<(string Key, object? Value)> values) => ServiceLog.Write(Service, name, values);

    // The service's own records begin with a sign that no event of the game has.

    public static void SetProperty(string name, string value) => ServiceLog.Write(Service, "$property", (name, value));

    /// <param name="step">-1 for the start, -2 for the end.</param>
    public static void Tutorial(int step) => ServiceLog.Write(Service, "$tutorial", ("step", step));

    public static void LevelUp(int level, IReadOnlyDictionary<string, long> balances) => ServiceLog.Write(Service, "$level_up", ("level", level), ("balances", balances));

    public static void CurrencyAccrual(string currency, int amount, string source, bool isBought) =>
        ServiceLog.Write(Service, "$accrual", ("currency", currency), ("amount", amount), ("source", source), ("type", isBought ? "bought" : "earned"));

    public static void VirtualCurrencyPayment(string itemId, string itemType, int amount, IReadOnlyDictionary<string, int> prices) =>
        ServiceLog.Write(Service, "$payment", ("item_id", itemId), ("item_type", itemType), ("amount", amount), ("prices", prices));

    public static void RealCurrencyPayment(string orderId, double price, string productId, string currency) =>
        ServiceLog.Write(Service, "$purchase", ("order_id", orderId), ("price", price), ("product_id", productId), ("currency", currency));

    public static void AdImpression(string network, double revenue, string placement, string unit) =>
        ServiceLog.Write(Service, "$ad_impression", ("network", network), ("revenue", revenue), ("placement", placement), ("unit", unit));
}
