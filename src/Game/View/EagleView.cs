using System.Numerics;

namespace VazuZududuv;

/// <summary>The eagle that carries an obstacle away. It takes off as soon as it is shown.</summary>
public class EagleView : Behaviour, IViewComponent
{
    const float RiseSeconds = 1.5f;
    const float GlideSeconds = 1.125f;
    const float FadeSeconds = 1.5f;

    static readonly Vector3 Summit = new(-3.38f, 0.72f, 0);
    static readonly Vector3 End = new(-6.18f, -1.34f, 0);

    Vector3 _position;

    public bool IsFlyComplete { get; private set; }

    protected override void OnEnabled()
    {
        (_position, IsFlyComplete) = (Object.LocalPosition, false);
        if (Object.Get<SpriteRenderer>() is not { } picture)
            return;
        Object.MoveLocalTo(Summit, RiseSeconds).WhenDone(() =>
        {
            Object.MoveLocalTo(End, GlideSeconds);
            picture.FadeTo(0, FadeSeconds).WhenDone(() => IsFlyComplete = true);
        });
    }

    /// <summary>Back to where it took off. It stays faded.</summary>
    public void Reset() => (Object.LocalPosition, IsFlyComplete) = (_position, false);
}
