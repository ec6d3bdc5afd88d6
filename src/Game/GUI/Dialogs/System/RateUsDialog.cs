namespace VazuZududuv;

// Not built yet.
/// <summary>Asks how the player likes the game.</summary>
public class RateUsDialog : WindowBehaviour
{
    public void Open() => Enqueue(WindowPriority.Low);
}
