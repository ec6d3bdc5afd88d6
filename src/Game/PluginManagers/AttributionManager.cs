namespace VazuZududuv;

// Not built yet.
/// <summary>Reports milestones to those who count where players come from. They go into a log file of the player's own.</summary>
public static class AttributionManager
{
    public static void Initialize() { }

    public static void SendLevelAchievedEvent(int level) => SendCustomEvent($"level_{level}");

    public static void SendXpLevelUpEvent(int level) => SendCustomEvent($"xp_level_{level}");

    public static void SendCustomEvent(string name) => ServiceLog.Write("attribution", name);
}
