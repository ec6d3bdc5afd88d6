using System.Numerics;

namespace VazuZududuv;

/// <summary>A curve that was drawn in a scene: two ends and their handles, then two handles and an end for each further piece.</summary>
public sealed class Spline : IFieldGroup
{
    /// <summary>How the handles on both sides of a point move each other.</summary>
    public enum PointMode { Free, Aligned, Mirrored, Independed }

    [Field] public List<Vector3> points = [new(1, 0, 0), new(2, 0, 0), new(3, 0, 0), new(4, 0, 0)];
    [Field] public List<PointMode> modes = [PointMode.Free, PointMode.Free];
    [Field] public bool loop;

    /// <summary>How long each piece is, and the whole: -1 while nobody has measured it.</summary>
    [Field] public List<float> lengths = [];
    [Field] public float length = -1;

    /// <summary>"0 0; 0 1; 2 1; 2 0": ends and handles in their order. Null when they make no whole pieces.</summary>
    public static Spline? Parse(string text)
    {
        var points = new List<Vector3>();
        foreach (var numbers in text.Split(';', StringSplitOptions.TrimEntries))
            if (FieldText.Numbers(numbers) is [var x, var y])
                points.Add(new Vector3(x, y, 0));
            else
                return null;
        if (points.Count < 4 || points.Count % 3 != 1)
            return null;
        return new Spline { points = points, modes = [.. Enumerable.Repeat(PointMode.Free, points.Count / 3 + 1)], loop = points[0] == points[^1] };
    }

    /// <summary>The point that lies about so far along. A loop goes on round, another curve ends.</summary>
    public Vector3 At(float distance)
    {
        if (length < 0)
            Measure();
        distance = loop ? distance - length * MathF.Floor(distance / length) : Math.Clamp(distance, 0, length);
        var piece = 0;
        while (piece < lengths.Count - 1 && distance > lengths[piece])
            distance -= lengths[piece++];
        return On(piece, distance / lengths[piece]);
    }

    void Measure()
    {
        const int steps = 16;
        lengths = [.. Enumerable.Range(0, points.Count / 3).Select(piece =>
            Enumerable.Range(0, steps).Sum(step => Vector3.Distance(On(piece, (float)step / steps), On(piece, (step + 1f) / steps))))];
        length = lengths.Sum();
    }

    Vector3 On(int piece, float share)
    {
        var (first, rest) = (piece * 3, 1 - share);
        return rest * rest * (rest * points[first] + 3 * share * points[first + 1]) + share * share * (3 * rest * points[first + 2] + share * points[first + 3]);
    }
}

/// <summary>Holds a curve in a scene.</summary>
public sealed class SplineEditor : Behaviour
{
    [Field] public Spline Spline { get; private set; } = new();
}
