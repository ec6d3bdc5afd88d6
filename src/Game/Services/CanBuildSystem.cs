namespace VazuZududuv;

// Not built yet.
/// <summary>Marks buildings whose next stage can be built.</summary>
public static class CanBuildSystem
{
    public static void Update() { }
}
