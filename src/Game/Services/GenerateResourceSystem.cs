namespace VazuZududuv;

// Not built yet.
/// <summary>Lets resources appear on the field.</summary>
public static class GenerateResourceSystem
{
    public static void Update() { }
}
