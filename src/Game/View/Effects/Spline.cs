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
}

/// <summary>Holds a curve in a scene.</summary>
public sealed class SplineEditor : Behaviour
{
    [Field] public Spline Spline { get; private set; } = new();
}
