namespace VazuZududuv;

// Not built yet.
/// <summary>Chooses the player's picture.</summary>
public class AvatarDialog : WindowBehaviour
{
    /// <summary>Counts pictures that the player hasn't seen.</summary>
    public static void RefreshAvatarNew() { }

    public void Open() => Enqueue(WindowPriority.Low);
}
