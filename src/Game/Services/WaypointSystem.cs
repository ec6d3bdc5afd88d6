namespace VazuZududuv;

// Not built yet.
/// <summary>Draws the way to a hint's object.</summary>
public static class WaypointSystem
{
    public static void Update() { }
}
