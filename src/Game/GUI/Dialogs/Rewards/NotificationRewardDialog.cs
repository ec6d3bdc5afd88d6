namespace VazuZududuv;

/// <summary>Hands out the gift that a push message has promised.</summary>
public class NotificationRewardDialog : WindowBehaviour
{
    /// <summary>Opens once for an id that is among <see cref="Game.DeepLinks"/>. Called in every frame.</summary>
    public static void TryOpen(string id)
    {
        // Not built yet.
    }
}
