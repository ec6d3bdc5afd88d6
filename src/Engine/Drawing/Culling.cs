using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>
/// Leaves out of a picture what would not be seen in it: the clear corners of sprites, and whatever lies behind their
/// solid parts. Quads come in from front to back, and what is left of them goes to the <see cref="Painter"/>. The
/// picture stays the same, but a software renderer, or a weak card, has far fewer pixels to colour.
/// </summary>
static class Culling
{
    /// <summary>The picture is looked at in square cells: a row of them is one number, with a bit for each.</summary>
    const int MostCells = 128;

    /// <summary>In pixels. Smaller cells would make more quads than they save.</summary>
    const int LeastSide = 16;

    /// <summary>Pixels over which the smaller versions of a texture smear its edges.</summary>
    const float Smear = 3;

    /// <summary>Corners that go to the painter; those without a source lie in <see cref="_cut"/>.</summary>
    readonly record struct Piece(QuadList.Run Run, Vertex[]? Source, Rect Bounds);

    /// <summary>The cells that something solid in front has filled.</summary>
    static readonly UInt128[] _covered = new UInt128[MostCells];

    /// <summary>The cells in which the quad at hand is seen.</summary>
    static readonly UInt128[] _seen = new UInt128[MostCells];

    /// <summary>For each column, it and all to its right. Looking them up is far quicker than shifting so long a number.</summary>
    static readonly UInt128[] _from = [.. Enumerable.Range(0, MostCells).Select(column => UInt128.MaxValue << column), UInt128.Zero];

    static readonly List<Piece> _pieces = [];
    static Vertex[] _cut = new Vertex[4096];
    static int _cutCount;

    // From the world to cells.
    static Vector2 _scale, _offset;
    static Vector128<int> _lastEnds;
    static Vector2 _smear;
    static bool _isOn;

    /// <summary>Off, everything is drawn whole: for comparing the pictures.</summary>
    internal static bool IsEnabled { get; set; } = true;

    /// <summary>Starts a picture of so many pixels, with the rows of its camera.</summary>
    internal static void Begin(Vector3 viewX, Vector3 viewY, int width, int height)
    {
        // Software renderers colour blocks of four by four pixels.
        var side = Math.Max((Math.Max(width, height) + MostCells * 4 - 1) / (MostCells * 4) * 4, LeastSide);
        var cells = new Vector2(width, height) / side;
        var (columns, rows) = ((int)MathF.Ceiling(cells.X), (int)MathF.Ceiling(cells.Y));
        _lastEnds = Vector128.Create(columns, rows, columns, rows);
        _scale = new Vector2(viewX.X, viewY.Y) * cells / 2;
        _offset = new Vector2(viewX.Z + 1, viewY.Z + 1) * cells / 2;
        _smear = new Vector2(Smear / side);

        // A camera that is turned sees no upright quads.
        _isOn = IsEnabled && viewX is { X: > 0, Y: 0 } && viewY is { X: 0, Y: > 0 };
        Array.Clear(_covered);
        _cutCount = 0;
    }

    /// <summary>Adds a look that lies behind all that came before.</summary>
    internal static void AddBehind(QuadList quads)
    {
        if (_isOn && IsCovered(BlockOf(quads.PlacedBounds)))
            return;
        var runs = quads.PlacedRuns;
        for (var i = runs.Length - 1; i >= 0; i--)
        {
            // Many quads with a shader of their own are mostly letters, too small to be worth the look.
            var run = runs[i];
            if (!_isOn || run is { Material.Shader.KeepsAlpha: false, Count: > 4 })
                _pieces.Add(new Piece(run, quads.Placed, quads.PlacedBounds));
            else
                for (var start = run.Start + run.Count - 4; start >= run.Start; start -= 4)
                    AddQuad(run with { Start = start, Count = 4 }, quads.Placed);
        }
    }

    /// <summary>Hands what is seen to the painter.</summary>
    internal static void End()
    {
        var pieces = CollectionsMarshal.AsSpan(_pieces);
        for (var i = pieces.Length - 1; i >= 0; i--)
        {
            var (run, source, bounds) = pieces[i];
            Painter.Add(run.Texture, run.Material, source ?? _cut, run.Start, run.Count, bounds);
        }
        _pieces.Clear();
    }

    static void AddQuad(in QuadList.Run run, Vertex[] source)
    {
        var quad = source.AsSpan(run.Start, 4);
        var bounds = Rect.FromCorners(
            Vector2.MinNative(Vector2.MinNative(quad[0].Position, quad[1].Position), Vector2.MinNative(quad[2].Position, quad[3].Position)),
            Vector2.MaxNative(Vector2.MaxNative(quad[0].Position, quad[1].Position), Vector2.MaxNative(quad[2].Position, quad[3].Position)));
        var block = BlockOf(bounds);
        if (IsCovered(block))
            return;
        if (!IsUpright(quad) || !FindSeen(run, quad, block))
        {
            _pieces.Add(new Piece(run, source, bounds));
            return;
        }
        var start = _cutCount;
        CutSeen(quad, block, bounds);
        if (_cutCount > start)
            _pieces.Add(new Piece(run with { Start = start, Count = _cutCount - start }, null, bounds));
    }

    /// <summary>Its sides run along those of the picture and of its texture, and it has one tint.</summary>
    static bool IsUpright(ReadOnlySpan<Vertex> quad)
    {
        var (low, high) = (quad[0], quad[2]);
        return low.Position.X != high.Position.X && low.Position.Y != high.Position.Y
            && quad[1].Position == new Vector2(low.Position.X, high.Position.Y) && quad[3].Position == new Vector2(high.Position.X, low.Position.Y)
            && quad[1].Uv == new Vector2(low.Uv.X, high.Uv.Y) && quad[3].Uv == new Vector2(high.Uv.X, low.Uv.Y)
            && quad[1].Color == low.Color && high.Color == low.Color && quad[3].Color == low.Color;
    }

    /// <summary>Notes in which cells an upright quad is seen, and which it covers. False when it is seen in all of its cells.</summary>
    static bool FindSeen(in QuadList.Run run, ReadOnlySpan<Vertex> quad, in Block block)
    {
        var (from, to) = (ToCells(quad[0].Position), ToCells(quad[2].Position));
        var (min, max) = (Vector2.MinNative(from, to), Vector2.MaxNative(from, to));

        var keepsAlpha = run.Material == null || run.Material.Shader.KeepsAlpha;
        var isSolid = quad[0].Color >> 24 == byte.MaxValue;
        var size = run.Texture == null ? Vector2.Zero : new Vector2(run.Texture.Width, run.Texture.Height);
        var (firstTexel, texelsPerCell) = (quad[0].Uv * size, (quad[2].Uv - quad[0].Uv) * size / (to - from));
        var silhouette = keepsAlpha && texelsPerCell is { X: not 0, Y: not 0 } ? run.Texture?.Silhouette : null;
        var margin = _smear * Vector2.Abs(texelsPerCell) + Vector2.One;

        var columns = Columns(block.Left, block.Right);
        var inside = isSolid && (silhouette != null || run is { Texture: null, Material: null }) ? ColumnsWithin(min.X, max.X) : UInt128.Zero;
        var (cellsPerTexel, reach) = (1 / texelsPerCell.X, MathF.Abs(texelsPerCell.Y) / 2 + margin.Y);
        var origin = (from.X - firstTexel.X * cellsPerTexel) * Silhouette.Signs;
        var (covered, seen) = (_covered, _seen);
        var isCut = false;
        for (var row = block.Bottom; row < block.Top; row++)
        {
            var (shown, solid) = (columns & ~covered[row], row >= min.Y && row + 1 <= max.Y ? inside : UInt128.Zero);
            if (silhouette != null && shown != UInt128.Zero)
            {
                var middle = firstTexel.Y + (row + 0.5f - from.Y) * texelsPerCell.Y;
                var band = silhouette.Between(middle - reach, middle + reach);
                var ends = ToColumns(band - new Vector4(margin.X), cellsPerTexel, origin);
                shown &= band.X < -band.Y ? Columns(ends[0], ends[1]) : UInt128.Zero;
                solid &= Columns(ends[2], ends[3]);
            }
            seen[row] = shown;
            covered[row] |= solid;
            isCut |= shown != columns;
        }
        return isCut;
    }

    /// <summary>The ends of a band of a <see cref="Silhouette"/>, each rounded to its safe side. In a mirrored picture they change places.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<int> ToColumns(Vector4 band, float cellsPerTexel, Vector4 origin)
    {
        if (cellsPerTexel < 0)
            band = Vector4.Shuffle(band, 1, 0, 3, 2);
        var ends = Vector128.Floor((band * MathF.Abs(cellsPerTexel) + origin).AsVector128()) * Silhouette.Signs.AsVector128();
        return ToWhole(ends, Vector128.Create(MostCells));
    }

    /// <summary>Makes quads of the seen cells: each stretch of a row, grown upwards as far as it is seen whole.</summary>
    static void CutSeen(ReadOnlySpan<Vertex> quad, in Block block, in Rect bounds)
    {
        var seen = _seen;
        var cutter = new Cutter(quad[0], quad[2]);
        for (var row = block.Bottom; row < block.Top; row++)
            while (seen[row] != UInt128.Zero)
            {
                var left = (int)UInt128.TrailingZeroCount(seen[row]);
                var right = (int)UInt128.TrailingZeroCount(~seen[row] & _from[left]);
                var stretch = Columns(left, right);
                var top = row;
                for (; top < block.Top && (seen[top] & stretch) == stretch; top++)
                    seen[top] &= ~stretch;
                if (_cutCount == _cut.Length)
                    Array.Resize(ref _cut, _cutCount * 2);
                cutter.Cut(Vector2.MaxNative(ToWorld(left, row), bounds.Min), Vector2.MinNative(ToWorld(right, top), bounds.Max), _cut.AsSpan(_cutCount, 4));
                _cutCount += 4;
            }
    }

    /// <summary>Cuts rectangles out of the upright quad with these opposite corners.</summary>
    readonly struct Cutter(Vertex low, Vertex high)
    {
        readonly Vector2 _lowExtra = low.UnpackExtra(), _highExtra = high.UnpackExtra();

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Cut(Vector2 min, Vector2 max, Span<Vertex> corners)
        {
            var (first, last) = (At(min), At(max));
            corners[0] = first;
            corners[1] = Cross(first, last);
            corners[2] = last;
            corners[3] = Cross(last, first);
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        Vertex At(Vector2 point)
        {
            var share = (point - low.Position) / (high.Position - low.Position);
            var extra = Vector2.Lerp(_lowExtra, _highExtra, share);
            return new Vertex(point, Vector2.Lerp(low.Uv, high.Uv, share), low.Color, Vertex.PackExtra(extra.X, extra.Y));
        }

        /// <summary>The corner above or below the one, and beside the other.</summary>
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static Vertex Cross(in Vertex x, in Vertex y) =>
            new(new Vector2(x.Position.X, y.Position.Y), new Vector2(x.Uv.X, y.Uv.Y), x.Color, x.Extra & 0xffff | y.Extra & 0xffff0000);
    }

    // ---- cells

    /// <summary>Cells of the picture, without the column <paramref name="Right"/> and the row <paramref name="Top"/>.</summary>
    readonly record struct Block(int Left, int Bottom, int Right, int Top);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector2 ToCells(Vector2 point) => point * _scale + _offset;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector2 ToWorld(int column, int row) => (new Vector2(column, row) - _offset) / _scale;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Block BlockOf(in Rect bounds)
    {
        var (min, max) = (ToCells(bounds.Min), ToCells(bounds.Max));
        var ends = ToWhole(Vector128.Create(min.X, min.Y, MathF.Ceiling(max.X), MathF.Ceiling(max.Y)), _lastEnds);
        return new Block(ends[0], ends[1], ends[2], ends[3]);
    }

    /// <summary>From 0 to the most, whatever comes in.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<int> ToWhole(Vector128<float> cells, Vector128<int> most) =>
        Vector128.Clamp(Vector128.ConvertToInt32Native(Vector128.MinNative(cells, Vector128.Create((float)MostCells))), Vector128<int>.Zero, most);

    /// <summary>Nothing in these cells can be seen any more. What lies beside the picture has none.</summary>
    static bool IsCovered(in Block block)
    {
        var columns = Columns(block.Left, block.Right);
        for (var row = block.Bottom; row < block.Top; row++)
            if ((columns & ~_covered[row]) != UInt128.Zero)
                return false;
        return true;
    }

    static UInt128 ColumnsWithin(float left, float right) => Columns(Math.Clamp((int)MathF.Ceiling(left), 0, MostCells), Math.Clamp((int)MathF.Floor(right), 0, MostCells));

    /// <summary>None unless the left one is before the right one.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static UInt128 Columns(int left, int right) => _from[left] & ~_from[right];
}
