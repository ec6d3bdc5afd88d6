namespace VazuZududuv;

// Not built yet.
/// <summary>What the search for a hint's target has found.</summary>
public class HintNavigation
{
    public bool IsExists;
    public Entity Entity;
}
