namespace VazuZududuv;

/// <summary>Lets the garden grow. Nothing is sown yet.</summary>
public static class GardenFieldSystem
{
    public static void Update() { }
}
