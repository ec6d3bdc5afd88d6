namespace VazuZududuv;

// Not built yet.
/// <summary>The friends of the match game.</summary>
public class FriendsDialog : WindowBehaviour
{
    [Field] public PopularityGui popularityGui = null!;
}
