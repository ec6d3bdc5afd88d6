namespace VazuZududuv;

// Not built yet.
/// <summary>One friend of the match game.</summary>
public class FriendDialog : WindowBehaviour
{
    [Field] public PopularityGui popularityGui = null!;
    [Field] public Image image2 = null!;

    public int FriendPoints { get; private set; }

    public void Refresh(int friendPoints) => FriendPoints = friendPoints;
}
