/*
 * Play creates the spark images that are still lacking, so later bursts reuse them, and tweens an
 * age from 0 to 1 over Duration. Show works out each spark's place, size and alpha from that age
 * alone. The object is switched off when the tween is done.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Sparks that fly from the middle of its rectangle to the edge, sink a little and go out.</summary>
public sealed class SparkBurst : Behaviour, IGuiBehaviour
{
    [Field] Sprite _spark = null!;
    [Field] Color _color = Color.White;
    [Field] int _count = 10;
    [Field] float _sparkSize = 40;

    readonly List<Image> _sparks = [];

    [Field] public float Duration { get; private set; } = 0.6f;

    public void Play()
    {
        while (_sparks.Count < _count)
        {
            var spark = new SceneObject("Spark", Object).Add<Image>();
            (spark.Sprite, spark.IsRaycastTarget) = (_spark, false);
            spark.Gui.SetSize(new Vector2(_sparkSize));
            _sparks.Add(spark);
        }
        Object.Active = true;
        // Puts the sparks back to their start at once, whenever the tween makes its first step.
        Show(0);
        Tween.StopAll(this);
        Tween.Start(this, Duration, Show).Ease(EaseKind.Linear).Unscaled().WhenDone(() => Object.Active = false);
    }

    void Show(float age)
    {
        // Fast at first, then slowing: at half the age a spark has gone 1 - 0.125 = 0.875 of its
        // way.
        var (reach, way) = (Object.Gui!.Size / 2, 1 - MathF.Pow(1 - age, 3));
        for (var i = 0; i < _sparks.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / _sparks.Count);
            // Neighbours fly to 1, 0.72 and 0.44 of the reach in turn, so they don't form a plain
            // ring.
            _sparks[i].Gui.AnchoredPosition = reach * (new Vector2(cos, sin) * way * (1 - i % 3 * 0.28f) - new Vector2(0, 0.25f * age * age));
            _sparks[i].Object.LocalScale = new Vector3((1 - 0.6f * age) * (1 - i % 3 * 0.22f));
            _sparks[i].Color = _color.WithAlpha(1 - age * age * age);
        }
    }
}
