using System.Numerics;

namespace Engine;

/// <summary>
/// Cuts quads off at an upright rectangle. The cut is made in the corners and not by the graphics card, so masked
/// pictures still share their draw call with others.
/// </summary>
static class QuadClipper
{
    /// <summary>Four corners, and one more for each side that cuts; an even number, to make quads of them.</summary>
    const int MostCorners = 8;

    /// <summary>The room that the pieces of one quad may need.</summary>
    internal const int MostVertices = 12;

    /// <summary>Writes what is left of a quad, again as quads, and tells how many corners they have.</summary>
    internal static int Clip(ReadOnlySpan<Vertex> quad, in Rect clip, Span<Vertex> result)
    {
        Span<Vertex> corners = stackalloc Vertex[MostCorners + 1];
        Span<Vertex> cut = stackalloc Vertex[MostCorners + 1];
        quad.CopyTo(corners);
        var count = Cut(corners[..4], cut, new Vector3(1, 0, -clip.X));
        count = Cut(cut[..count], corners, new Vector3(-1, 0, clip.Right));
        count = Cut(corners[..count], cut, new Vector3(0, 1, -clip.Y));
        count = Cut(cut[..count], corners, new Vector3(0, -1, clip.Top));
        if (count < 3)
            return 0;

        if (count % 2 == 1)
            corners[count] = corners[count - 1];
        var written = 0;
        for (var i = 1; i < count - 1; i += 2)
        {
            result[written++] = corners[0];
            result[written++] = corners[i];
            result[written++] = corners[i + 1];
            result[written++] = corners[i + 2];
        }
        return written;
    }

    /// <summary>Keeps the part of a polygon on one side of a line: where x, y and 1 times the factors make 0 or more.</summary>
    static int Cut(ReadOnlySpan<Vertex> corners, Span<Vertex> result, Vector3 line)
    {
        var count = 0;
        for (var i = 0; i < corners.Length; i++)
        {
            ref readonly var corner = ref corners[i];
            ref readonly var next = ref corners[(i + 1) % corners.Length];
            var (here, there) = (Side(corner), Side(next));
            if (here >= 0)
                result[count++] = corner;
            if (here < 0 != there < 0)
                result[count++] = Between(corner, next, here / (here - there));
        }
        return count;

        float Side(in Vertex vertex) => Vector3.Dot(new Vector3(vertex.Position, 1), line);
    }

    static Vertex Between(in Vertex a, in Vertex b, float t) => new(
        Vector2.Lerp(a.Position, b.Position, t),
        Vector2.Lerp(a.Uv, b.Uv, t),
        a.Color == b.Color ? a.Color : Mix(a.Color, b.Color, t, 8),
        a.Extra == b.Extra ? a.Extra : Mix(a.Extra, b.Extra, t, 16));

    static uint Mix(uint a, uint b, float t, int bits)
    {
        var result = 0u;
        var mask = (1u << bits) - 1;
        for (var shift = 0; shift < 32; shift += bits)
        {
            float from = a >> shift & mask, to = b >> shift & mask;
            result |= (uint)(from + (to - from) * t + 0.5f) << shift;
        }
        return result;
    }
}
