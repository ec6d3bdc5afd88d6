using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// What a renderer looks like, in its object's own space: quads of four corners each (lower left, upper left, upper
/// right, lower right), in runs of one texture and material. Kept until the look changes.
/// </summary>
public sealed class QuadList
{
    public readonly record struct Run(Texture? Texture, Material? Material, int Start, int Count);

    readonly List<Vertex> _vertices = [];
    readonly List<Run> _runs = [];

    public ReadOnlySpan<Vertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(_runs);
    public bool IsEmpty => _vertices.Count == 0;

    public void Clear()
    {
        _vertices.Clear();
        _runs.Clear();
    }

    /// <summary>Room for so many quads; the caller fills all their corners. Valid until the next call.</summary>
    public Span<Vertex> Add(Texture? texture, Material? material, int quads)
    {
        var start = _vertices.Count;
        CollectionsMarshal.SetCount(_vertices, start + quads * 4);
        if (_runs.Count > 0 && _runs[^1] is var last && last.Texture == texture && last.Material == material)
            _runs[^1] = last with { Count = last.Count + quads * 4 };
        else
            _runs.Add(new Run(texture, material, start, quads * 4));
        return CollectionsMarshal.AsSpan(_vertices)[start..];
    }

    /// <summary>An upright quad.</summary>
    public void Add(Texture? texture, Material? material, Rect place, Rect uv, uint color, uint extra = 0)
    {
        var corners = Add(texture, material, 1);
        corners[0] = new Vertex(place.Min, uv.Min, color, extra);
        corners[1] = new Vertex(new Vector2(place.X, place.Top), new Vector2(uv.X, uv.Top), color, extra);
        corners[2] = new Vertex(place.Max, uv.Max, color, extra);
        corners[3] = new Vertex(new Vector2(place.Right, place.Y), new Vector2(uv.Right, uv.Y), color, extra);
    }
}
