namespace VazuZududuv;

// Not built yet.
/// <summary>Shows a special offer.</summary>
public class OffersDialog : WindowBehaviour
{
    public void Open(Entity offer) => Enqueue(WindowPriority.Low);
}
