namespace VazuZududuv;

// Not built yet.
/// <summary>Reminders for the player while the game is closed. Nothing on a desktop can post them yet.</summary>
public class Notifications : SingletonBehaviour<Notifications>
{
    const string energyID = "showNotificationEnergy";
    const string eventID = "showNotificationEvent";
    const string goldPassID = "showNotificationGoldPass";
    const string presentID = "showNotificationPresent";

    public static bool IsSystemEnabled => false;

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

    /// <summary>Opens the place where the system lets the player allow them.</summary>
    public static void OpenSettings() => Game.Gui?.ShowPopupMessageWithKey("errors/NotAvailable");

    public void Initialize() { }

    /// <summary>The reminder through which the player came.</summary>
    public static string? GetOpenNotificationID() => null;

    static bool IsEnabled(string key) => Preferences.GetInt(key, 1) > 0;

    static void SetEnabled(string key, bool isEnabled) => Preferences.Set(key, isEnabled ? 1 : 0);
}
