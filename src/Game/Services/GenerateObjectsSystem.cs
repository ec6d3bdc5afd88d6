namespace VazuZududuv;

// Not built yet.
/// <summary>Lets new obstacles grow. The ones of the map are all there is yet.</summary>
public static class GenerateObjectsSystem
{
    public static void Update() { }

    public static void OnWorldLoaded() { }
}
