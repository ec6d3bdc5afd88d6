namespace VazuZududuv;

// Not built yet.
/// <summary>Tells how much of an island is done.</summary>
public class PortalDialog : WindowBehaviour
{
    public void Open(World world) => Enqueue(WindowPriority.Low);
}
