namespace VazuZududuv;

// Not built yet.
/// <summary>Changes objects when something else on the field was removed or upgraded.</summary>
public static class ChangingStageSystem
{
    public enum EventType { Remove, Upgrade }

    public static void Update() { }

    public static void OnWorldLoaded() { }
}
