/*
 * Turns a sprite, or a plain colour without one, into quads added to a QuadList. Image makes a pen
 * for each description and calls one of the entry methods for slices, tiles or a turn. Slices and
 * tiles go through Add, which clips each piece and crops its texture alike, while a turn builds
 * triangles through Corner. The target rectangle needs a width and height above 0, because Add
 * divides by them.
 */
using System.Numerics;

namespace Engine;

/// <summary>Lays a sprite over a rectangle, in the ways an image can.</summary>
readonly ref struct ImagePen(QuadList quads, Sprite? sprite, Material? material, uint color, Rect whole)
{
    /// <summary>A tile smaller than this would mean thousands of them.</summary>
    const float SmallestTile = 4;

    readonly Rect _uv = sprite?.Uv ?? new Rect(0, 0, 1, 1);
    readonly Rect _place = sprite?.PlaceIn(whole) ?? whole;

    /// <summary>Keeps the borders (left, bottom, right, top) in their size, as long as there is room for them.</summary>
    public void AddSlices(Vector4 border, Rect shown)
    {
        if (border == Vector4.Zero)
        {
            Add(_place, _uv, shown);
            return;
        }
        // Borders come only with a sprite, whose size turns their widths into fractions of the
        // texture.
        var size = sprite!.Size;
        Span<float> x = stackalloc float[4], y = stackalloc float[4], u = stackalloc float[4], v = stackalloc float[4];
        Cut(whole.X, whole.Right, border.X, border.Z, x);
        Cut(whole.Y, whole.Top, border.Y, border.W, y);
        Cut(_uv.X, _uv.Right, border.X / size.X * _uv.Width, border.Z / size.X * _uv.Width, u);
        Cut(_uv.Y, _uv.Top, border.Y / size.Y * _uv.Height, border.W / size.Y * _uv.Height, v);
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
                Add(new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]),
                    new Rect(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]), whole.Intersect(shown));
    }

    public void AddTiles(Vector2 size)
    {
        if (size.X < SmallestTile || size.Y < SmallestTile)
        {
            Add(_place, _uv, whole);
            return;
        }
        // Starts at the lower left; Add cuts what sticks out, so tiles of 32 in a width of 100
        // show 32, 32, 32 and 4.
        for (var y = whole.Y; y < whole.Top; y += size.Y)
            for (var x = whole.X; x < whole.Right; x += size.X)
                Add(sprite!.PlaceIn(new Rect(x, y, size.X, size.Y)), _uv, whole);
    }

    /// <summary>The part that a clock's hand has passed since it stood upright.</summary>
    public void AddTurn(float amount, bool clockwise)
    {
        var from = 0f;
        // Pieces end at the rectangle's corners, so that each outer side is straight: 0.5 gives 0
        // to 0.125, to 0.375, to 0.5.
        for (var corner = 0.125f; from < amount; corner += 0.25f)
        {
            var to = Math.Min(corner, amount);
            // Mirroring also swaps the ends, which keeps the winding the same both ways.
            var (first, second) = clockwise ? (from, to) : (1 - to, 1 - from);
            var corners = quads.Add(sprite?.Texture, material, 1);
            corners[0] = Corner(new Vector2(0.5f));
            corners[1] = Corner(OnEdge(first));
            // The doubled corner makes the quad a triangle.
            corners[2] = corners[3] = Corner(OnEdge(second));
            from = to;
        }
    }

    static Vector2 OnEdge(float turn)
    {
        var (sine, cosine) = MathF.SinCos(turn * MathF.Tau);
        // Dividing by the larger part moves the point from the circle out to the square: 0.125
        // gives (1, 1).
        return new Vector2(0.5f) + new Vector2(sine, cosine) / Math.Max(Math.Abs(sine), Math.Abs(cosine)) / 2;
    }

    Vertex Corner(Vector2 fraction) =>
        new(_place.Min + fraction * _place.Size, _uv.Min + fraction * _uv.Size, color, Vertex.PackExtra(fraction.X, fraction.Y));

    static void Cut(float start, float end, float first, float last, Span<float> cuts)
    {
        // Borders of 20 and 40 in a room of 30 are halved, with cuts at 0, 10, 10 and 30. Without
        // borders the division gives infinity, and Min makes it 1.
        var squeeze = Math.Min(1, (end - start) / (first + last));
        (cuts[0], cuts[3]) = (start, end);
        cuts[1] = start + first * squeeze;
        cuts[2] = Math.Max(cuts[1], end - last * squeeze);
    }

    /// <summary>Adds the shown part of one piece.</summary>
    void Add(Rect place, Rect uv, Rect shown)
    {
        var part = place.Intersect(shown);
        // Drops the empty pieces of missing borders and keeps zero sizes out of the division
        // below.
        if (part.Width <= 0 || part.Height <= 0)
            return;
        var scale = uv.Size / place.Size;
        var (low, high) = (uv.Min + (part.Min - place.Min) * scale, uv.Min + (part.Max - place.Min) * scale);
        // Measured against the whole, so the fractions run on from piece to piece.
        var (from, to) = ((part.Min - whole.Min) / whole.Size, (part.Max - whole.Min) / whole.Size);
        var corners = quads.Add(sprite?.Texture, material, 1);
        corners[0] = new Vertex(part.Min, low, color, Vertex.PackExtra(from.X, from.Y));
        corners[1] = new Vertex(new Vector2(part.X, part.Top), new Vector2(low.X, high.Y), color, Vertex.PackExtra(from.X, to.Y));
        corners[2] = new Vertex(part.Max, high, color, Vertex.PackExtra(to.X, to.Y));
        corners[3] = new Vertex(new Vector2(part.Right, part.Y), new Vector2(high.X, low.Y), color, Vertex.PackExtra(to.X, from.Y));
    }
}
