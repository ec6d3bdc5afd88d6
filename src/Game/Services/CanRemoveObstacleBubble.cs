namespace VazuZududuv;

// Not built yet.
/// <summary>Offers to remove the obstacle that was touched. Obstacles can't be removed yet.</summary>
public static class CanRemoveObstacleBubble
{
    public static void Update() { }
}
