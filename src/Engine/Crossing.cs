using System.Numerics;

namespace Engine;

/// <summary>Where two lines meet, with the place on each of them: 0 at its first point, 1 at the second.</summary>
public readonly record struct Crossing(Vector2 Point, float OnFirst, float OnSecond)
{
    /// <summary>Null for lines that are as good as parallel.</summary>
    public static Crossing? Of(Vector2 a, Vector2 b, Vector2 c, Vector2 d, double parallel = 0.001)
    {
        var (first, second, between) = (b - a, d - c, a - c);
        var determinant = (double)first.X * second.Y - (double)first.Y * second.X;
        if (Math.Abs(determinant) <= parallel)
            return null;
        var onFirst = (float)(((double)between.Y * second.X - (double)between.X * second.Y) / determinant);
        var onSecond = (float)(((double)first.X * between.Y - (double)first.Y * between.X) / determinant);
        return new Crossing(a + first * onFirst, onFirst, onSecond);
    }
}
