namespace VazuZududuv;

// Not built yet.
/// <summary>Sets off bombs.</summary>
public static class BombSystem
{
    public static void Update() { }
}
