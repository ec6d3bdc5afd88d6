/*
 * Maps the elapsed share of a tween to the share of the way it has covered. Evaluate picks the
 * formula by kind; the simple ones stand there, while the bounce, the spring and the two-sided
 * back curve have helpers. Only the spring uses the duration, as its period is in seconds. Results
 * can leave the range from 0 to 1 for the back and elastic kinds.
 */
namespace Engine;

public enum EaseKind
{
    /// <summary>
    /// Being the value 0, this is also the kind of a default Ease.
    /// </summary>
    Linear,
    SineIn, SineOut, SineInOut,
    QuadIn, QuadOut, QuadInOut,
    CubicIn, CubicOut, CubicInOut,
    ExpoIn, ExpoOut, ExpoInOut,
    CircIn, CircOut,
    BackIn, BackOut, BackInOut,
    BounceOut,
    ElasticOut,
}

/// <summary>
/// How a tween goes from 0 to 1. Back swings out by its amplitude and elastic by it too, once per period seconds; 0 is the
/// usual amount of both.
/// </summary>
public readonly record struct Ease(EaseKind Kind, float Amplitude = 0, float Period = 0)
{
    public static implicit operator Ease(EaseKind kind) => new(kind);

    public static Ease Elastic(float amplitude, float period) => new(EaseKind.ElasticOut, amplitude, period);

    /// <summary>The eased share of the way for a share <paramref name="t"/> of a duration in seconds.</summary>
    public float Evaluate(float t, float duration) => Kind switch
    {
        EaseKind.Linear => t,
        EaseKind.SineIn => 1 - MathF.Cos(t * MathF.PI / 2),
        EaseKind.SineOut => MathF.Sin(t * MathF.PI / 2),
        EaseKind.SineInOut => (1 - MathF.Cos(t * MathF.PI)) / 2,
        EaseKind.QuadIn => t * t,
        EaseKind.QuadOut => t * (2 - t),
        EaseKind.QuadInOut => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t),
        EaseKind.CubicIn => t * t * t,
        EaseKind.CubicOut => 1 - Cube(1 - t),
        EaseKind.CubicInOut => t < 0.5f ? 4 * Cube(t) : 1 - 4 * Cube(1 - t),
        EaseKind.ExpoIn => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        EaseKind.ExpoOut => t >= 1 ? 1 : 1 - MathF.Pow(2, -10 * t),
        EaseKind.ExpoInOut => t is <= 0 or >= 1 ? t : t < 0.5f ? MathF.Pow(2, 20 * t - 10) / 2 : 1 - MathF.Pow(2, 10 - 20 * t) / 2,
        EaseKind.CircIn => 1 - MathF.Sqrt(1 - t * t),
        EaseKind.CircOut => MathF.Sqrt(1 - (t - 1) * (t - 1)),
        EaseKind.BackIn => t * t * ((Overshoot + 1) * t - Overshoot),
        EaseKind.BackOut => 1 - (1 - t) * (1 - t) * ((Overshoot + 1) * (1 - t) - Overshoot),
        EaseKind.BackInOut => BackInOut(t, Overshoot * 1.525f),
        EaseKind.BounceOut => Bounce(t),
        EaseKind.ElasticOut => Spring(t, duration),
        _ => t,
    };

    /// <summary>
    /// A factor in the formulas, not the distance itself: 1.70158 makes BackIn dip to about -0.1.
    /// </summary>
    float Overshoot => Amplitude > 0 ? Amplitude : 1.70158f;

    static float Cube(float value) => value * value * value;

    /// <summary>
    /// Both halves give 0.5 at t = 0.5 whatever s is, so they join without a jump.
    /// </summary>
    static float BackInOut(float t, float s) => t < 0.5f
        ? 2 * t * t * ((s + 1) * 2 * t - s)
        : 1 - 2 * (1 - t) * (1 - t) * ((s + 1) * 2 * (1 - t) - s);

    /// <summary>
    /// Four parabolas that meet at 1, where the bounces hit; between the hits the curve falls to
    /// 0.75, 0.9375 and 0.984375.
    /// </summary>
    static float Bounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t - 1.5f / 2.75f) * (t - 1.5f / 2.75f) + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t - 2.25f / 2.75f) * (t - 2.25f / 2.75f) + 0.9375f,
        _ => 7.5625f * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f,
    };

    float Spring(float t, float duration)
    {
        // The formula still swings a little at t = 1, so the end is returned exactly.
        if (t <= 0 || t >= 1)
            return t;
        var period = Period > 0 ? Period : duration * 0.3f;
        // Below 1 the curve couldn't start at 0, and Asin would get more than 1 and give NaN.
        var amplitude = MathF.Max(Amplitude, 1);
        // Shifts the sine so that the curve starts at 0: for amplitude 1 by a quarter of the
        // period.
        var shift = period / MathF.Tau * MathF.Asin(1 / amplitude);
        // The swing fades by half with each tenth of the duration and settles round 1.
        return amplitude * MathF.Pow(2, -10 * t) * MathF.Sin((t * duration - shift) * MathF.Tau / period) + 1;
    }
}
