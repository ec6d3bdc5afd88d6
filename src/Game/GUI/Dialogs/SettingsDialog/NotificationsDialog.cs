namespace VazuZududuv;

// Not built yet.
/// <summary>Lets the player choose what to be reminded of.</summary>
public class NotificationsDialog : WindowBehaviour
{
    public void Open() => Enqueue(WindowPriority.OnTop);
}
