namespace VazuZududuv;

// Not built yet.
/// <summary>Tells how a competition stands.</summary>
public class LeagueUpdateDialog : Behaviour
{
    /// <summary>Reports the event island to the leagues when all its quests are done.</summary>
    public static void CheckUpgrade() { }

    public static void Open(int league, Action onClosed) => onClosed();
}
