namespace VazuZududuv;

/// <summary>Tells that a friend waits on the porch to play.</summary>
public class Match3Bubble : InvitingBubble<Match3Bubble>
{
    public void Show(Entity entity)
    {
        FadeIn(entity);
        UpdatePosition();
    }
}
