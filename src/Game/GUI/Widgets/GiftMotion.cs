using System.Numerics;

namespace VazuZududuv;

/// <summary>How a present throbs while it waits, and how it goes when it is taken.</summary>
public static class GiftMotion
{
    public static void Rest(Image gift)
    {
        Tween.StopAll(gift);
        Tween.StopAll(gift.Object);
        (gift.Color, gift.Object.LocalScale) = (Color.White, Vector3.One);
    }

    public static void Throb(Image gift, float scale, float seconds)
    {
        Rest(gift);
        gift.Object.ScaleTo(scale, seconds).Ease(EaseKind.QuadInOut).Loops(-1, LoopMode.BackAndForth);
    }

    /// <summary>It swells, then shrinks and fades to nothing.</summary>
    public static void Burst(Image gift, float scale, float swellSeconds, float hideSeconds, Action onGone)
    {
        Tween.StopAll(gift);
        Tween.StopAll(gift.Object);
        TweenSequence.Start(gift.Object)
            .Append(gift.Object.ScaleTo(scale, swellSeconds).Ease(EaseKind.QuadOut))
            .Append(gift.Object.ScaleTo(0, hideSeconds).Ease(EaseKind.QuadInOut))
            .WhenDone(onGone);
        gift.FadeTo(0, hideSeconds).Delay(swellSeconds).Ease(EaseKind.SineOut);
    }
}
