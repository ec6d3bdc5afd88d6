/*
 * Flattens a letter's outline into straight edges and measures, for each texel of a rectangle
 * round it, the signed distance to the nearest edge. The constructor does all the flattening, and
 * the edge list stays unchanged after it. Bounds derives the rectangle from that list, and Draw
 * walks it, asks DistanceFrom at each texel and packs the answer into a byte.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>A letter's outline, and the picture that tells for every texel how far the edge is.</summary>
sealed class DistanceField
{
    const int StepsPerCurve = 8;

    readonly record struct Edge(Vector2 From, Vector2 To);

    readonly List<Edge> _edges = [];

    /// <summary>The outline comes with y downwards; the scale makes it texels.</summary>
    public DistanceField(SKPath outline, float scale)
    {
        // DistanceFrom counts crossings to tell inside from outside, so overlapping contours would
        // cancel each other out; simplifying merges them first. Where that gives null, a plain
        // copy is used.
        using var path = outline.Simplify() ?? new SKPath(outline);
        using var steps = path.CreateRawIterator();
        var points = new SKPoint[4];
        var start = Vector2.Zero;
        var at = Vector2.Zero;
        while (steps.Next(points) is var verb and not SKPathVerb.Done)
        {
            switch (verb)
            {
                case SKPathVerb.Move: start = at = Point(0); break;
                case SKPathVerb.Line: LineTo(Point(1)); break;
                case SKPathVerb.Quad: CurveTo(t => Quad(0, t)); break;
                // Windows hands out the same curves in this form.
                case SKPathVerb.Cubic: CurveTo(t => Vector2.Lerp(Quad(0, t), Quad(1, t), t)); break;
                case SKPathVerb.Close: LineTo(start); break;
                default: throw new NotSupportedException($"A letter with a {verb} in its outline.");
            }
        }

        Vector2 Point(int i) => new Vector2(points[i].X, -points[i].Y) * scale;

        // With i = 1 it runs over points 1 to 3, so a cubic is the blend of two of these.
        Vector2 Quad(int i, float t) => Vector2.Lerp(Vector2.Lerp(Point(i), Point(i + 1), t), Vector2.Lerp(Point(i + 1), Point(i + 2), t), t);

        void CurveTo(Func<float, Vector2> curve)
        {
            for (var i = 1; i <= StepsPerCurve; i++)
                LineTo(curve((float)i / StepsPerCurve));
        }

        void LineTo(Vector2 point)
        {
            // An edge without length would make DistanceFrom divide by zero. This happens when a
            // contour is closed where it already ended.
            if (point != at)
                _edges.Add(new Edge(at, point));
            at = point;
        }
    }

    /// <summary>The texels to draw: the outline and the room that its distances need round it.</summary>
    public (int X, int Y, int Width, int Height) Bounds
    {
        get
        {
            const float room = FontGlyph.Outside * FontGlyph.TexelsPerEm;
            // From alone is enough, because in a closed contour each edge's end is the next one's
            // start. There must be at least one edge.
            var min = _edges.Aggregate(new Vector2(float.MaxValue), (corner, edge) => Vector2.Min(corner, edge.From)) - new Vector2(room);
            var max = _edges.Aggregate(new Vector2(float.MinValue), (corner, edge) => Vector2.Max(corner, edge.From)) + new Vector2(room);
            var (left, bottom) = ((int)MathF.Floor(min.X), (int)MathF.Floor(min.Y));
            return (left, bottom, (int)MathF.Ceiling(max.X) - left, (int)MathF.Ceiling(max.Y) - bottom);
        }
    }

    /// <summary>Draws the bounds, lowest row first.</summary>
    public byte[] Draw()
    {
        var bounds = Bounds;
        var picture = new byte[bounds.Width * bounds.Height];
        for (var y = 0; y < bounds.Height; y++)
            for (var x = 0; x < bounds.Width; x++)
            {
                var distance = DistanceFrom(new Vector2(bounds.X + x + 0.5f, bounds.Y + y + 0.5f)) / FontGlyph.TexelsPerEm;
                // A distance of -Outside becomes 0 and one of Inside becomes 1; the edge itself
                // lies at Outside / (Outside + Inside). Adding a half below rounds: 0.5 gives
                // 127.5 + 0.5, stored as 128.
                var value = (distance + FontGlyph.Outside) / (FontGlyph.Outside + FontGlyph.Inside);
                picture[y * bounds.Width + x] = (byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
            }
        return picture;
    }

    /// <summary>To the nearest edge, in texels; inside the letter above 0.</summary>
    float DistanceFrom(Vector2 point)
    {
        var nearest = float.MaxValue;
        var isInside = false;
        foreach (var (from, to) in _edges)
        {
            var edge = to - from;
            var toPoint = point - from;
            var along = Math.Clamp(Vector2.Dot(toPoint, edge) / edge.LengthSquared(), 0, 1);
            nearest = Math.Min(nearest, (toPoint - edge * along).LengthSquared());
            // Counts the edges that a ray to the right crosses; an odd number means inside. From
            // (1, 5), the edge (4, 0) to (4, 10) counts, as -3 < 0. A level edge fails the first
            // test, so edge.Y is not 0 in the division.
            if (from.Y > point.Y != to.Y > point.Y && toPoint.X < edge.X * toPoint.Y / edge.Y)
                isInside = !isInside;
        }
        return isInside ? MathF.Sqrt(nearest) : -MathF.Sqrt(nearest);
    }
}
