using System.Numerics;

namespace VazuZududuv;

// A hand sweeps over the longest straight run: at once in a new game, and when the player has thought for a while.
public partial class Match3Dialog
{
    const float HintPause = 4;
    const float SweepSecondsPerPiece = 0.75f;
    const float HandFadePerFrame = 0.35f;

    /// <summary>The share of a sweep in which the hand appears, and that in which it goes.</summary>
    const float SweepFade = 0.2f;

    [Field] Image handImage = null!;

    (Vector2 Start, Vector2 End, int Length) handMatch;
    float handTime;
    float handAlpha;
    float hintDelay;
    bool isHandVisible;
    bool isHintMode = true;

    protected override void OnFrame()
    {
        if (!IsOpen)
            return;
        hintDelay -= Time.Delta;
        if (hintDelay < 0 && !isHandVisible && isHintMode && moves > 0)
        {
            var (first, last, length) = Board.LongestRun();
            (handMatch, handTime, isHandVisible) = ((GetModelToView(first), GetModelToView(last), length), 0, true);
        }
        handAlpha = Math.Clamp(handAlpha + (isHandVisible ? HandFadePerFrame : -HandFadePerFrame), 0, 1);
        if (handMatch.Length == 0)
            return;
        handTime = (handTime + Time.Delta / (handMatch.Length * SweepSecondsPerPiece)) % 1;
        handImage.Color = Color.White.WithAlpha(handAlpha * Math.Min(Math.Min(handTime, 1 - handTime) / SweepFade, 1));
        handImage.Gui.AnchoredPosition = Vector2.Lerp(handMatch.Start, handMatch.End, Utils.Serp2(0, 1, handTime));
    }
}
