namespace VazuZududuv;

// Not built yet.
/// <summary>Collects what a touched object has ready. Nothing is produced yet.</summary>
public static class CollectResourceSystem
{
    public static void Update() { }
}
