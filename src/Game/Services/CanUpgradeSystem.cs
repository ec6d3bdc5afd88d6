namespace VazuZududuv;

// Not built yet.
/// <summary>Marks buildings that can be upgraded.</summary>
public static class CanUpgradeSystem
{
    public static void Update() { }
}
