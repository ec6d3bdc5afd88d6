namespace VazuZududuv;

// Not built yet.
/// <summary>The wheel that some obstacles spin.</summary>
public class RouletteWindow : WindowBehaviour
{
    public void Open(Entity obstacle) => obstacle.Remove<Select>();
}
