namespace VazuZududuv;

// Not built yet.
/// <summary>Shows what the player has put by.</summary>
public class StorageDialog : WindowBehaviour
{
    public void Open(bool hintForUpgrade) => Enqueue(WindowPriority.Low);
}
