namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that an island begins anew, and what makes up for it.</summary>
public class IslandVersionDialog : WindowBehaviour
{
    public void Show(ItemsSet reward, Island island) => Enqueue(WindowPriority.OnTop);
}
