namespace Flow;

/// <summary>Curves from 0 to 1 for tweens and for whoever eases by hand.</summary>
public static class Ease
{
    public static float QuadraticIn(float p) => p * p;

    public static float QuadraticOut(float p) => -(p - 2) * p;

    public static float QuadraticInOut(float p) => p < 0.5f ? 2 * p * p : 4 * p - 2 * p * p - 1;

    public static float SineOut(float p) => MathF.Sin(p * MathF.PI / 2);

    public static float SineInOut(float p) => (1 - MathF.Cos(p * MathF.PI)) * 0.5f;

    public static float ExponentialIn(float p) => p == 0 ? 0 : MathF.Pow(2, 10 * (p - 1));
}
