namespace VazuZududuv;

// Not built yet.
/// <summary>Reminders for the player while the game is closed. Nothing on a desktop can post them yet.</summary>
public class Notifications : SingletonBehaviour<Notifications>
{
    public static bool IsSystemEnabled => false;

    public void Initialize() { }

    /// <summary>The reminder through which the player came.</summary>
    public static string? GetOpenNotificationID() => null;
}
