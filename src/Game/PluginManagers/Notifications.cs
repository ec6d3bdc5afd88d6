namespace VazuZududuv;

/// <summary>Reminds a player who has turned to something else, of what he wants to be reminded of, and welcomes one who was away for long.</summary>
public partial class Notifications : SingletonBehaviour<Notifications>
{
    public const string serverNotificationGiftHardId = "server_notification_gift_hard";
    public const string serverNotificationGiftEnergyId = "server_notification_gift_energy";

    const string ProductName = "Kovane Island";

    /// <summary>Days without a visit after which there is a present.</summary>
    const int MissedTimeToReward = 29;

    const string energyID = "showNotificationEnergy";
    const string eventID = "showNotificationEvent";
    const string goldPassID = "showNotificationGoldPass";
    const string presentID = "showNotificationPresent";

    /// <summary>They come after one, two, three minutes and so on.</summary>
    static bool isTestMode;

    bool _initialized;

    /// <summary>This desktop can show them.</summary>
    public static bool IsSystemEnabled { get; private set; }

    public static bool IsEnergyEnabled
    {
        get => IsEnabled(energyID);
        set => SetEnabled(energyID, value);
    }

    public static bool IsEventEnabled
    {
        get => IsEnabled(eventID);
        set => SetEnabled(eventID, value);
    }

    public static bool IsGoldPassEnabled
    {
        get => IsEnabled(goldPassID);
        set => SetEnabled(goldPassID, value);
    }

    public static bool IsPresentEnabled
    {
        get => IsEnabled(presentID);
        set => SetEnabled(presentID, value);
    }

    public static int GetNotificationsEnabledCount() =>
        (IsEnergyEnabled ? 1 : 0) + (IsEventEnabled ? 1 : 0) + (IsGoldPassEnabled ? 1 : 0) + (IsPresentEnabled ? 1 : 0);

    /// <summary>A desktop has no place where the player could allow them, so he is told why there are none.</summary>
    public static void OpenSettings() => Game.Gui?.ShowPopupMessageWithKey("notifications/not_on_this_desktop");

    /// <summary>The reminder through which the player came.</summary>
    public static string? GetOpenNotificationID() => Reminders.LastShown;

    public static void SetTestMode() => isTestMode = true;

    /// <param name="wasAwayForLong">There is a present.</param>
    public void Initialize(bool wasAwayForLong)
    {
        if (_initialized)
            return;
        if (wasAwayForLong && Game.Gui != null)
            SingletonWindowBehaviour.GetInstance<ComeBackDialog>().Open();
        CheckSystemEnabled();
        _initialized = true;
    }

    static void CheckSystemEnabled() => IsSystemEnabled = Reminders.Presenter != null;

    /// <summary>The player's last visit to any of his islands is a month ago.</summary>
    public static bool WasAwayForLong()
    {
        if (!Game.HomeWorld.Singleton.Match(out LastVisitingTime home) || home.VisitTimestamp == 0)
            return false;
        var latest = home.VisitTimestamp;
        foreach (var (_, visit) in Game.HomeWorld.Group<Island>().Enumerate<LastVisitingTime>())
            latest = Math.Max(latest, visit.VisitTimestamp);
        return TimeSpan.FromSeconds(TimeUtils.ConvertToTimestamp(Game.Now) - latest).TotalDays > MissedTimeToReward;
    }

    public static void Forget()
    {
        (isTestMode, IsSystemEnabled) = (false, false);
        ResetSchedule();
    }

    static bool IsEnabled(string key) => Preferences.GetInt(key, 1) > 0;

    static void SetEnabled(string key, bool isEnabled) => Preferences.Set(key, isEnabled ? 1 : 0);
}
