namespace VazuZududuv;

// Not built yet.
/// <summary>The clans. Nobody can be met without a server.</summary>
public class ClansDialog : WindowBehaviour
{
    public void Open() => Enqueue(WindowPriority.Low);
}
