namespace VazuZududuv;

// Not built yet.
/// <summary>The chart of all islands.</summary>
public class MapWindow : WindowBehaviour
{
    /// <summary>The chart shows this island when it is next opened.</summary>
    public static void MarkToOpen(string? islandId, Hint? hint) { }

    public void Open() => Enqueue(WindowPriority.Low);
}
