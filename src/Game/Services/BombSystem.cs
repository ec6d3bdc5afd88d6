namespace VazuZududuv;

/// <summary>Sets off bombs.</summary>
public static class BombSystem
{
    public static void Update() { }
}
