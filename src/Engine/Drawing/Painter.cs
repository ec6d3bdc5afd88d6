using System.Numerics;
using System.Runtime.Intrinsics;
using Raylib_cs;

namespace Engine;

/// <summary>
/// Brings quads to the graphics card. They are handed in from back to front; what has the same texture and material is
/// drawn in one go, also past quads in between that it doesn't touch.
/// </summary>
static unsafe class Painter
{
    /// <summary>16-bit indices reach so many quads; further ones lie in the next buffer.</summary>
    const int QuadsPerPage = 16384;

    /// <summary>How many batches back a quad looks for its like.</summary>
    const int Reach = 12;

    readonly record struct Piece(Vertex[] Source, int Start, int Count, int Batch);

    struct Batch
    {
        public Texture? Texture;
        public Material? Material;

        /// <summary>Where on the picture it has drawn: a bit for each cell of a 16 x 16 grid.</summary>
        public Vector256<ushort> Cells;

        public int Start;
        public int Count;
    }

    static Piece[] _pieces = new Piece[1024];
    static int _pieceCount;
    static Batch[] _batches = new Batch[64];
    static int _batchCount;
    static Vertex[] _vertices = new Vertex[4096];

    static readonly List<(uint Array, uint Buffer)>[] _pagesOfFrames = [[], [], []];
    static List<(uint Array, uint Buffer)> _pages = _pagesOfFrames[0];
    static uint _indices;
    static int _nextPage;

    static Rect _view;
    static Vector2 _cellsPerUnit;

    /// <summary>Draw calls since the start of the frame.</summary>
    internal static int DrawCalls { get; private set; }

    /// <summary>How many times the last picture was painted over. Exact for upright quads.</summary>
    internal static float CountArea()
    {
        var area = 0f;
        foreach (var piece in _pieces.AsSpan(0, _pieceCount))
            for (var i = piece.Start; i < piece.Start + piece.Count; i += 4)
            {
                var (one, other) = (piece.Source[i].Position, piece.Source[i + 2].Position);
                var size = Vector2.Max(Rect.FromCorners(Vector2.Min(one, other), Vector2.Max(one, other)).Intersect(_view).Size, Vector2.Zero);
                area += size.X * size.Y;
            }
        return area / (_view.Width * _view.Height);
    }

    internal static void BeginFrame()
    {
        DrawCalls = 0;
        _nextPage = 0;

        // The card may still be drawing the last frames, so those keep their buffers.
        _pages = _pagesOfFrames[Stage.Frame % _pagesOfFrames.Length];
    }

    /// <summary>Starts a picture of the given part of the world.</summary>
    internal static void Begin(Rect view)
    {
        _view = view;
        _cellsPerUnit = new Vector2(16) / view.Size;
        _pieceCount = 0;
        _batchCount = 0;
    }

    /// <summary>Adds corners that already stand in the world. They have to stay as they are until <see cref="End"/>.</summary>
    internal static void Add(Texture? texture, Material? material, Vertex[] source, int start, int count, in Rect bounds)
    {
        var cells = CellsOf(bounds);
        var batch = FindBatch(texture, material, cells);
        _batches[batch].Cells |= cells;
        _batches[batch].Count += count;
        if (_pieceCount == _pieces.Length)
            Array.Resize(ref _pieces, _pieceCount * 2);
        _pieces[_pieceCount++] = new Piece(source, start, count, batch);
    }

    static int FindBatch(Texture? texture, Material? material, Vector256<ushort> cells)
    {
        var last = Math.Max(_batchCount - Reach, 0);
        for (var i = _batchCount - 1; i >= last; i--)
        {
            ref var batch = ref _batches[i];
            if (batch.Texture == texture && batch.Material == material)
                return i;
            if ((batch.Cells & cells) != Vector256<ushort>.Zero)
                break;
        }
        if (_batchCount == _batches.Length)
            Array.Resize(ref _batches, _batchCount * 2);
        _batches[_batchCount] = new Batch { Texture = texture, Material = material };
        return _batchCount++;
    }

    static Vector256<ushort> CellsOf(in Rect bounds)
    {
        var left = Cell((bounds.X - _view.X) * _cellsPerUnit.X);
        var right = Cell((bounds.Right - _view.X) * _cellsPerUnit.X);
        var bottom = Cell((bounds.Y - _view.Y) * _cellsPerUnit.Y);
        var top = Cell((bounds.Top - _view.Y) * _cellsPerUnit.Y);
        var row = (ushort)((2 << right) - (1 << left));
        var rows = Vector256.GreaterThanOrEqual(_rowNumbers, Vector256.Create((ushort)bottom)) & Vector256.LessThanOrEqual(_rowNumbers, Vector256.Create((ushort)top));
        return rows & Vector256.Create(row);

        static int Cell(float value) => Math.Clamp((int)value, 0, 15);
    }

    static readonly Vector256<ushort> _rowNumbers = Vector256.Create((ushort)0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15);

    /// <summary>Draws everything that was added, into what was opened last, with the given pass of the shaders.</summary>
    internal static void End(Vector3 viewX, Vector3 viewY, int pass = 0)
    {
        if (_pieceCount == 0)
            return;
        var count = Arrange();
        var firstPage = Upload(count);

        Material? current = null;
        foreach (ref readonly var batch in _batches.AsSpan(0, _batchCount))
        {
            var material = batch.Material ?? Material.Plain;
            if (material != current)
                material.Shader.GetProgram(pass).Use(material, viewX, viewY, Time.Now);
            current = material;
            Rlgl.EnableTexture((batch.Texture ?? material.MainTexture)?.Id ?? Rlgl.GetTextureIdDefault());

            for (var quad = batch.Start / 4; quad < (batch.Start + batch.Count) / 4;)
            {
                var page = quad / QuadsPerPage;
                var end = Math.Min((batch.Start + batch.Count) / 4, (page + 1) * QuadsPerPage);
                Rlgl.EnableVertexArray(_pages[firstPage + page].Array);
                Rlgl.DrawVertexArrayElements((quad - page * QuadsPerPage) * 6, (end - quad) * 6, null);
                DrawCalls++;
                quad = end;
            }
        }
        Rlgl.DisableVertexArray();
        Rlgl.DisableTexture();
        Rlgl.DisableShader();
    }

    /// <summary>Copies the pieces batch by batch into one row.</summary>
    static int Arrange()
    {
        var total = 0;
        foreach (ref var batch in _batches.AsSpan(0, _batchCount))
        {
            batch.Start = total;
            total += batch.Count;
            batch.Count = 0;
        }
        if (_vertices.Length < total)
            _vertices = new Vertex[BitOperations.RoundUpToPowerOf2((uint)total)];
        foreach (ref readonly var piece in _pieces.AsSpan(0, _pieceCount))
        {
            ref var batch = ref _batches[piece.Batch];
            piece.Source.AsSpan(piece.Start, piece.Count).CopyTo(_vertices.AsSpan(batch.Start + batch.Count));
            batch.Count += piece.Count;
        }
        return total;
    }

    static int Upload(int count)
    {
        var pages = (count / 4 + QuadsPerPage - 1) / QuadsPerPage;
        var first = _nextPage;
        _nextPage += pages;
        while (_pages.Count < _nextPage)
            AddPage();
        fixed (Vertex* vertices = _vertices)
            for (var page = 0; page < pages; page++)
            {
                var start = page * QuadsPerPage * 4;
                var length = Math.Min(count - start, QuadsPerPage * 4);
                Rlgl.UpdateVertexBuffer(_pages[first + page].Buffer, vertices + start, length * sizeof(Vertex), 0);
            }
        return first;
    }

    static void AddPage()
    {
        var array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        var buffer = Rlgl.LoadVertexBuffer(null, QuadsPerPage * 4 * sizeof(Vertex), true);
        SetAttribute(0, 2, Rlgl.FLOAT, 0);
        SetAttribute(1, 2, Rlgl.FLOAT, 8);
        SetAttribute(2, 4, Rlgl.UNSIGNED_BYTE, 16);
        SetAttribute(3, 2, UnsignedShort, 20);
        if (_indices == 0)
            _indices = CreateIndices();
        else
            Rlgl.EnableVertexBufferElement(_indices);
        Rlgl.DisableVertexArray();
        _pages.Add((array, buffer));
    }

    const int UnsignedShort = 0x1403;

    static void SetAttribute(uint index, int size, int type, int offset)
    {
        Rlgl.SetVertexAttribute(index, size, type, normalized: type != Rlgl.FLOAT, sizeof(Vertex), offset);
        Rlgl.EnableVertexAttribute(index);
    }

    static uint CreateIndices()
    {
        var indices = new ushort[QuadsPerPage * 6];
        for (var quad = 0; quad < QuadsPerPage; quad++)
        {
            ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < 6; i++)
                indices[quad * 6 + i] = (ushort)(quad * 4 + corners[i]);
        }
        fixed (ushort* data = indices)
            return Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
    }
}
