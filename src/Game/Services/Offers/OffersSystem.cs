namespace VazuZududuv;

// Not built yet.
/// <summary>Special offers. Without a store there are none.</summary>
public static class OffersSystem
{
    public static void Initialize() { }

    public static void OnBaseLoaded() { }

    public static void Process(World world) { }
}
