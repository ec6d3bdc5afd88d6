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

    static readonly uint _lowerLeft = Vertex.PackExtra(0, 0);
    static readonly uint _upperLeft = Vertex.PackExtra(0, 1);
    static readonly uint _upperRight = Vertex.PackExtra(1, 1);
    static readonly uint _lowerRight = Vertex.PackExtra(1, 0);

    readonly List<Vertex> _vertices = [];
    readonly List<Run> _runs = [];
    readonly List<Run> _placedRuns = [];
    Vertex[] _placed = [];
    bool _isClipped;

    public Span<Vertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(_runs);
    public bool IsEmpty => _vertices.Count == 0;

    public void Clear()
    {
        _vertices.Clear();
        _runs.Clear();
    }

    /// <summary>For a look that grows while it is watched: it allocates now, and no more up to so many quads.</summary>
    internal void Reserve(int quads)
    {
        _vertices.EnsureCapacity(quads * 4);
        MakeRoom(quads * 4);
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

    /// <summary>An upright quad with the same extra everywhere.</summary>
    public void Add(Texture? texture, Material? material, Rect place, Rect uv, uint color, uint extra)
    {
        var corners = Add(texture, material, 1);
        corners[0] = new Vertex(place.Min, uv.Min, color, extra);
        corners[1] = new Vertex(new Vector2(place.X, place.Top), new Vector2(uv.X, uv.Top), color, extra);
        corners[2] = new Vertex(place.Max, uv.Max, color, extra);
        corners[3] = new Vertex(new Vector2(place.Right, place.Y), new Vector2(uv.Right, uv.Y), color, extra);
    }

    /// <summary>An upright quad that is a whole picture: its extra runs from (0, 0) to (1, 1).</summary>
    public void Add(Texture? texture, Material? material, Rect place, Rect uv, uint color)
    {
        var corners = Add(texture, material, 1);
        corners[0] = new Vertex(place.Min, uv.Min, color, _lowerLeft);
        corners[1] = new Vertex(new Vector2(place.X, place.Top), new Vector2(uv.X, uv.Top), color, _upperLeft);
        corners[2] = new Vertex(place.Max, uv.Max, color, _upperRight);
        corners[3] = new Vertex(new Vector2(place.Right, place.Y), new Vector2(uv.Right, uv.Y), color, _lowerRight);
    }

    // ---- in the world

    /// <summary>The corners where they are drawn, as of the last <see cref="Place"/>.</summary>
    internal Vertex[] Placed => _placed;

    internal ReadOnlySpan<Run> PlacedRuns => CollectionsMarshal.AsSpan(_isClipped ? _placedRuns : _runs);

    /// <summary>The rectangle round all placed corners.</summary>
    internal Rect PlacedBounds { get; private set; }

    /// <summary>Puts the look where the matrix says, faded by an alpha and cut off at a rectangle of the world.</summary>
    internal void Place(in Matrix4x4 matrix, float alpha, Rect? clip)
    {
        _isClipped = false;
        var vertices = Vertices;
        if (vertices.IsEmpty)
        {
            PlacedBounds = default;
            return;
        }
        MakeRoom(vertices.Length);
        var placed = _placed.AsSpan(0, vertices.Length);
        var min = new Vector2(float.PositiveInfinity);
        var max = new Vector2(float.NegativeInfinity);
        var (x, y, origin) = (new Vector2(matrix.M11, matrix.M12), new Vector2(matrix.M21, matrix.M22), new Vector2(matrix.M41, matrix.M42));
        for (var i = 0; i < placed.Length; i++)
        {
            ref readonly var vertex = ref vertices[i];
            var position = x * vertex.Position.X + y * vertex.Position.Y + origin;
            placed[i] = new Vertex(position, vertex.Uv, vertex.Color, vertex.Extra);
            min = Vector2.Min(min, position);
            max = Vector2.Max(max, position);
        }
        PlacedBounds = Rect.FromCorners(min, max);
        if (alpha < 1)
            Fade(placed, alpha);
        if (clip is { } rect && !(rect.X <= min.X && rect.Y <= min.Y && rect.Right >= max.X && rect.Top >= max.Y))
            Clip(rect, vertices.Length);
    }

    void MakeRoom(int count)
    {
        if (_placed.Length < count)
            Array.Resize(ref _placed, _placed.Length == 0 ? count : (int)BitOperations.RoundUpToPowerOf2((uint)count));
    }

    /// <summary>Writes what is left of the placed quads behind them.</summary>
    void Clip(in Rect clip, int count)
    {
        _isClipped = true;
        _placedRuns.Clear();
        PlacedBounds = PlacedBounds.Intersect(clip);
        if (PlacedBounds.Width <= 0 || PlacedBounds.Height <= 0)
            return;

        var end = count;
        foreach (var run in _runs)
        {
            var start = end;
            for (var quad = run.Start; quad < run.Start + run.Count; quad += 4)
            {
                MakeRoom(end + QuadClipper.MostVertices);
                end += QuadClipper.Clip(_placed.AsSpan(quad, 4), clip, _placed.AsSpan(end));
            }
            if (end > start)
                _placedRuns.Add(run with { Start = start, Count = end - start });
        }
    }

    static void Fade(Span<Vertex> vertices, float alpha)
    {
        var factor = (uint)(Math.Max(alpha, 0) * 256 + 0.5f);
        foreach (ref var vertex in vertices)
        {
            // Two channels at a time, each with room for the product.
            var odd = (vertex.Color >> 8 & 0xff00ff) * factor & 0xff00ff00;
            var even = (vertex.Color & 0xff00ff) * factor >> 8 & 0xff00ff;
            vertex.Color = odd | even;
        }
    }
}
