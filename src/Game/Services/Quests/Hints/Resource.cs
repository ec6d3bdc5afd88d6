namespace VazuZududuv.Hints;

/// <summary>Leads the player to where a resource comes from.</summary>
public class Resource : Hint
{
    /// <summary>Shows the hint that waits for this object to change, if any.</summary>
    public static void ShowHint(Entity entity)
    {
        // Not built yet.
    }
}
