/*
 * Animates a three-part ring over an entity and fades it into the pool on Hide. Show restarts the
 * parts through Grow, staggered by the given duration, then places the ring above the footprint.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The ring that grows from the bottom up, in three parts, while the player holds an object.</summary>
public class HoldGui : Behaviour, IGuiBehaviour, IViewComponent
{
    const float FadeSeconds = 0.2f;

    [Field] Image _bottomPart = null!;
    [Field] Image _middlePart = null!;
    [Field] Image _topPart = null!;

    CanvasGroup _canvas = null!;

    public CanvasTarget Target { get; private set; } = null!;

    protected override void OnCreated() => (_canvas, Target) = (Object.GetOrAdd<CanvasGroup>(), Object.GetOrAdd<CanvasTarget>());

    /// <param name="duration">Seconds until the ring is full.</param>
    public void Show(Entity entity, float duration)
    {
        // The duration spaces only the starts: with 3 seconds they fall at 0, 1 and 2, and each
        // part then grows for its own fixed time.
        Grow(_bottomPart, 0, 0.4f, amplitude: 6);
        Grow(_middlePart, duration / 3, 0.4f, amplitude: 6);
        Grow(_topPart, 2 * duration / 3, 0.35f, amplitude: 5);
        // Hide leaves the canvas at alpha 0, so a reused ring would stay invisible without this.
        _canvas.Alpha = 1;

        if (entity.Match(out PrefabView view, out Size size))
            Target.SetTarget(new TargetTransform(view.Object), new Vector3(CanvasTarget.AboveFootprint(size), 0));
    }

    public void Hide() => _canvas.DOAlpha(0).Recycle();

    static void Grow(Image part, float delay, float seconds, float amplitude)
    {
        // The fade runs on the image and the scaling on its object, so both are stopped before a
        // restart.
        Tween.StopAll(part);
        Tween.StopAll(part.Object);
        part.Color = part.Color.WithAlpha(0);
        part.Object.LocalScale = new Vector3(0.8f, 0.3f, 1);
        part.FadeTo(1, FadeSeconds).Ease(EaseKind.ExpoOut).Delay(delay);
        part.Object.ScaleTo(1, seconds).Ease(Engine.Ease.Elastic(amplitude, period: 2)).Delay(delay);
    }
}
