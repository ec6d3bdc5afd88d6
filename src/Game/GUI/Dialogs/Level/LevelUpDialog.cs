namespace VazuZududuv;

// Not built yet.
/// <summary>Celebrates a new level.</summary>
public class LevelUpDialog : Behaviour
{
    /// <summary>Seconds until it opens; below 0 none is due.</summary>
    public static float ShowLevelUp = -1;
    public static bool WaitForLevelUp;

    public static void Initialize() => (ShowLevelUp, WaitForLevelUp) = (-1, false);

    public static void Forget() => Initialize();
}
