/*
 * Keeps a gift on a step of the course until the step is done: the animated and the instant way of
 * showing that both take it away.
 */
namespace VazuZududuv;

/// <summary>A step of the ship's course on which a gift waits.</summary>
public class MerchantProgressIslandSlot : MerchantProgressSlot
{
    [Field] MerchantGiftGui _gift = null!;

    public void InitializeGift(MerchantRewardGui reward)
    {
        _gift.Object.Active = true;
        _gift.ShowGift(reward);
    }

    public void ShowTimedTooltip() => _gift.ShowTimedTooltip();

    protected override void ShowAnim(SceneObject actionTransform)
    {
        _gift.HideGift();
        // The base animation is left out, so this mark fades in where it stands and doesn't slide
        // from _yOffset.
        FadeIn(actionTransform);
    }

    protected override void InstantShowDone()
    {
        base.InstantShowDone();
        _gift.Object.Active = false;
    }
}
