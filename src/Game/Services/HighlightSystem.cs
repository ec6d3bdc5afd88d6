namespace VazuZududuv;

// Not built yet.
/// <summary>Lights up objects that the player should see.</summary>
public static class HighlightSystem
{
    public static void Update() { }
}
