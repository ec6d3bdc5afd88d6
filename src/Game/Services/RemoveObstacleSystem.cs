namespace VazuZududuv;

// Not built yet.
/// <summary>Has obstacles cleared away. Nobody clears any yet.</summary>
public static class RemoveObstacleSystem
{
    public static void Update() { }

    /// <summary>Takes the price of the obstacle's removal.</summary>
    public static void RemoveObstacleNeedResource(Entity entity) { }
}
