using System.Numerics;

namespace VazuZududuv;

/// <summary>A cup, pot or jug on the board. Each of its movements first ends the one before.</summary>
public class Match3Piece : Behaviour, IGuiBehaviour
{
    public const float FallDelay = 0.2f;
    public const float FallSeconds = 0.3f;

    /// <summary>The share of a fall after which the piece is all but there, and is seen to land.</summary>
    public const float Landing = 0.6f;

    const float Swell = 1.2f;
    const float SwellSeconds = 0.1f;
    const float SettleSeconds = 0.32f;

    /// <summary>It stands on its lower edge, so that it is squashed against what it lands on.</summary>
    [Field] SceneObject _picture = null!;

    public void Put(Vector2 place)
    {
        Object.Gui!.AnchoredPosition = place;
        Object.LocalScale = _picture.LocalScale = Vector3.One;
    }

    public void Select() => Swelling().Append(Object.ScaleTo(1, 0.4f).Ease(EaseKind.BounceOut));

    public void Remove() => Swelling().Append(Object.ScaleTo(0, 0.2f).Ease(EaseKind.CubicInOut)).WhenDone(() => Pool.RecycleInstance(this));

    TweenSequence Swelling()
    {
        Tween.CompleteAll(Object);
        return TweenSequence.Start(Object).Append(Object.ScaleTo(Swell, SwellSeconds).Ease(EaseKind.CubicInOut));
    }

    /// <summary>The farther it falls, the longer it is drawn on the way and the harder it lands.</summary>
    public void Fall(Vector2 place, int rows)
    {
        Tween.CompleteAll(Object);
        Object.MoveAnchoredTo(place, FallSeconds).Ease(EaseKind.CubicOut).Delay(FallDelay);
        var force = Math.Min(0.12f + 0.035f * rows, 0.26f);
        Tween.Start(Object, FallSeconds * Landing, t => Squash(-0.5f * force * MathF.Sin(t * MathF.PI))).Ease(EaseKind.Linear).Delay(FallDelay);
        Tween.Start(Object, SettleSeconds, t => Squash(force * MathF.Sin(t * MathF.Tau) * (1 - t))).Ease(EaseKind.Linear).Delay(FallDelay + FallSeconds * Landing);
    }

    void Squash(float amount) => _picture.LocalScale = new Vector3(1 + amount, 1 - amount, 1);

    protected override void OnDisabled() => Tween.StopAll(Object);
}
