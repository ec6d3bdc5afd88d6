namespace VazuZududuv;

// Not built yet.
/// <summary>Asks how the player likes the game.</summary>
public class RateUsDialog : WindowBehaviour
{
    /// <summary>The player has answered.</summary>
    public static bool Complated => false;

    public void Open() => Enqueue(WindowPriority.Low);
}
