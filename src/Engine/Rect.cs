using System.Numerics;

namespace Engine;

/// <summary>An upright rectangle; y grows upwards, so (X, Y) is its lower left corner.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(X + Width, Y + Height);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public float Right => X + Width;
    public float Top => Y + Height;

    public static Rect FromCorners(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X < Right && point.Y < Top;

    public bool Overlaps(Rect other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    /// <summary>The common part; empty (no width or height) when there is none.</summary>
    public Rect Intersect(Rect other)
    {
        var min = Vector2.Max(Min, other.Min);
        var max = Vector2.Min(Max, other.Max);
        return FromCorners(min, Vector2.Max(min, max));
    }

    /// <summary>The smallest upright rectangle round this one after the transformation.</summary>
    public Rect Transform(in Matrix4x4 matrix)
    {
        var a = Vector3.Transform(new Vector3(X, Y, 0), matrix);
        var b = Vector3.Transform(new Vector3(Right, Y, 0), matrix);
        var c = Vector3.Transform(new Vector3(Right, Top, 0), matrix);
        var d = Vector3.Transform(new Vector3(X, Top, 0), matrix);
        var min = Vector3.Min(Vector3.Min(a, b), Vector3.Min(c, d));
        var max = Vector3.Max(Vector3.Max(a, b), Vector3.Max(c, d));
        return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }
}
