using System.Numerics;

namespace Engine;

/// <summary>A touchable shape in the world, on the object that shows the picture.</summary>
public abstract class Collider : Behaviour
{
    internal static readonly List<Collider> Running = [];

    /// <summary>The shape's upright bounds in the world.</summary>
    public abstract Rect Bounds { get; }

    /// <summary>Whether the point, in the object's own space, lies in the shape.</summary>
    protected abstract bool ContainsLocal(Vector2 point);

    public bool Contains(Vector2 worldPoint) => Bounds.Contains(worldPoint) && ContainsLocal(Object.WorldToLocal(worldPoint));

    protected override void OnEnabled() => Running.Add(this);
    protected override void OnDisabled() => Running.Remove(this);
}

public sealed class BoxCollider : Collider
{
    [Field] public Vector2 Center { get; set; }
    [Field] public Vector2 Size { get; set; } = new(1);

    Rect Box => new(Center.X - Size.X / 2, Center.Y - Size.Y / 2, Size.X, Size.Y);

    public override Rect Bounds => Box.Transform(Object.LocalToWorld);
    protected override bool ContainsLocal(Vector2 point) => Box.Contains(point);
}

public sealed class CircleCollider : Collider
{
    [Field] public Vector2 Center { get; set; }
    [Field] public float Radius { get; set; } = 0.5f;

    public override Rect Bounds => new Rect(Center.X - Radius, Center.Y - Radius, Radius * 2, Radius * 2).Transform(Object.LocalToWorld);
    protected override bool ContainsLocal(Vector2 point) => Vector2.DistanceSquared(point, Center) <= Radius * Radius;
}

/// <summary>A closed outline; the corners are written as "x y x y ...".</summary>
public sealed class PolygonCollider : Collider
{
    [Field] public float[] Points { get; set; } = [];

    public override Rect Bounds
    {
        get
        {
            if (Points.Length < 2)
                return new Rect(Object.Position.X, Object.Position.Y, 0, 0);
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            for (var i = 0; i + 1 < Points.Length; i += 2)
            {
                var point = new Vector2(Points[i], Points[i + 1]);
                (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
            }
            return Rect.FromCorners(min, max).Transform(Object.LocalToWorld);
        }
    }

    protected override bool ContainsLocal(Vector2 point)
    {
        var inside = false;
        for (int i = 0, j = Points.Length - 2; i + 1 < Points.Length; j = i, i += 2)
        {
            var (a, b) = (new Vector2(Points[i], Points[i + 1]), new Vector2(Points[j], Points[j + 1]));
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }
}

/// <summary>The shape of the picture that the object shows, whichever that is at the moment.</summary>
public sealed class SpriteCollider : Collider
{
    SpriteRenderer? Picture => Object.Get<SpriteRenderer>();

    public override Rect Bounds => Picture?.Bounds ?? new Rect(Object.Position.X, Object.Position.Y, 0, 0);

    protected override bool ContainsLocal(Vector2 point) => Picture?.Covers(point) == true;
}
