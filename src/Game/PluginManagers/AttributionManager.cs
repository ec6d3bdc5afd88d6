namespace VazuZududuv;

// Not built yet.
/// <summary>Reports milestones to those who count where players come from. They go into a log file of the player's own.</summary>
public static class AttributionManager
{
    public static void Initialize() { }

    /// <summary>Starts the outside service, before the game's data is read.</summary>
    public static void Start() { }

    public static void SetCustomerUserId(string supportId) => ServiceLog.Write("attribution", $"user {supportId}");

    public static void SendLevelAchievedEvent(int level) => SendCustomEvent($"level_{level}");

    public static void SendXpLevelUpEvent(int level) => SendCustomEvent($"xp_level_{level}");

    public static void SendCustomEvent(string name) => ServiceLog.Write("attribution", name);
}
