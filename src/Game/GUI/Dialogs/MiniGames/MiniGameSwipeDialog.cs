namespace VazuZududuv;

// Not built yet.
/// <summary>The game that some stages are won with. It has no board yet, so such a stage begins at once.</summary>
public class MiniGameSwipeDialog : WindowBehaviour
{
    /// <param name="level">The number of the board, counted from 1.</param>
    public static void Open(Entity entity, int level)
    {
        entity.Remove<Select>();
        UpgradeWindow.LevelUp(entity);
    }
}
