namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that an island has a new map. It neither gives the compensation nor lets the island begin anew.</summary>
public class IslandVersionDialog : WindowBehaviour
{
    public void Show(ItemsSet reward, Island island) => Enqueue(WindowPriority.OnTop);
}
