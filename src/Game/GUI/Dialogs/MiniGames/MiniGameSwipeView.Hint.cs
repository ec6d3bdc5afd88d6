using System.Numerics;

namespace VazuZududuv;

// Until the first move a hand shows one, again and again.
public partial class MiniGameSwipeView
{
    const float HandSeconds = 1.5f;
    const float HandFadePerFrame = 0.35f;

    /// <summary>The share of its way over which the hand appears, and over which it goes.</summary>
    const float HandFadeShare = 0.2f;

    [Field] Image hand = null!;

    (Vector2 From, Vector2 To) handMatch;
    float handTime, handAlpha;
    bool isHandVisible;

    void StartHint()
    {
        var target = Board.Hint;
        (handTime, handAlpha, isHandVisible) = (0, 0, target != null);
        handMatch = (ModelToView(Board.Head), ModelToView(target ?? Board.Head));
    }

    void ShowHint()
    {
        handAlpha = Math.Clamp(handAlpha + (isHandVisible ? HandFadePerFrame : -HandFadePerFrame), 0, 1);
        handTime = (handTime + Time.Delta / HandSeconds) % 1;
        Utils.SetAlpha(hand, handAlpha * Math.Min(Math.Min(handTime, 1 - handTime) / HandFadeShare, 1));
        if (handAlpha > 0)
            hand.Gui.AnchoredPosition = Vector2.Lerp(handMatch.From, handMatch.To, Utils.Serp2(0, 1, handTime));
    }
}
