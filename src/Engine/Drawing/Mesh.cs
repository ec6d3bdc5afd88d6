using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of a mesh. The colour is red, green, blue and alpha in bytes, red first, not premultiplied.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct MeshVertex(Vector3 position, uint color, Vector2 uv)
{
    public Vector3 Position = position;
    public uint Color = color;
    public Vector2 Uv = uv;
}

/// <summary>
/// Triangles in an object's own space. Every sub-mesh, a row of indices, is drawn with a material of its own. May be
/// rewritten in every frame.
/// </summary>
public sealed class Mesh
{
    public readonly record struct SubMesh(int Start, int Count);

    readonly List<MeshVertex> _vertices = [];
    readonly List<ushort> _indices = [];
    readonly List<SubMesh> _subMeshes = [];

    public ReadOnlySpan<MeshVertex> Vertices => CollectionsMarshal.AsSpan(_vertices);
    public ReadOnlySpan<ushort> Indices => CollectionsMarshal.AsSpan(_indices);
    public ReadOnlySpan<SubMesh> SubMeshes => CollectionsMarshal.AsSpan(_subMeshes);

    /// <summary>
    /// What decides whether a camera sees it, also while it has no triangles. Computed by <see cref="ComputeBounds"/>, or
    /// set.
    /// </summary>
    public Rect Bounds { get; set { field = value; Version++; } }

    /// <summary>Rises with every change.</summary>
    internal int Version { get; private set; }

    /// <summary>Makes the mesh new: three indices for each triangle, all in one sub-mesh.</summary>
    public void Set(ReadOnlySpan<MeshVertex> vertices, ReadOnlySpan<ushort> indices) => Set(vertices, indices, [new SubMesh(0, indices.Length)]);

    /// <summary>Makes the mesh new. Its bounds stay.</summary>
    public void Set(ReadOnlySpan<MeshVertex> vertices, ReadOnlySpan<ushort> indices, ReadOnlySpan<SubMesh> subMeshes)
    {
        foreach (var index in indices)
            if (index >= vertices.Length)
                throw new ArgumentException($"There is no vertex {index} among {vertices.Length}.");
        foreach (var subMesh in subMeshes)
            if (subMesh.Count % 3 != 0 || (uint)subMesh.Start > indices.Length || (uint)subMesh.Count > indices.Length - subMesh.Start)
                throw new ArgumentException($"{subMesh} are no triangles of {indices.Length} indices.");
        Clear();
        _vertices.AddRange(vertices);
        _indices.AddRange(indices);
        _subMeshes.AddRange(subMeshes);
    }

    /// <summary>Takes all triangles away. Bounds and memory stay, for the next ones.</summary>
    public void Clear()
    {
        _vertices.Clear();
        _indices.Clear();
        _subMeshes.Clear();
        Version++;
    }

    /// <summary>Fits the bounds round all vertices.</summary>
    public void ComputeBounds()
    {
        if (_vertices.Count == 0)
        {
            Bounds = default;
            return;
        }
        var min = _vertices[0].Position;
        var max = min;
        foreach (ref readonly var vertex in Vertices)
            (min, max) = (Vector3.Min(min, vertex.Position), Vector3.Max(max, vertex.Position));
        Bounds = Rect.FromCorners(min.XY(), max.XY());
    }

    /// <summary>Writes a sub-mesh as quads. Two triangles in a row that share an edge become one; others end in a double corner.</summary>
    internal void Describe(in SubMesh subMesh, Material? material, Color tint, QuadList quads)
    {
        var vertices = Vertices;
        var indices = Indices.Slice(subMesh.Start, subMesh.Count);
        for (var i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
            var d = c;
            if (i + 3 < indices.Length && TryJoin(ref a, ref b, ref c, indices.Slice(i + 3, 3), out var fourth))
            {
                d = fourth;
                i += 3;
            }
            var corners = quads.Add(null, material, 1);
            corners[0] = Corner(vertices[a]);
            corners[1] = Corner(vertices[b]);
            corners[2] = Corner(vertices[c]);
            corners[3] = Corner(vertices[d]);
        }

        Vertex Corner(in MeshVertex vertex)
        {
            var color = vertex.Color;
            var own = Engine.Color.FromBytes((byte)color, (byte)(color >> 8), (byte)(color >> 16), (byte)(color >> 24));
            return new Vertex(vertex.Position.XY(), vertex.Uv, (own * tint).ToPremultipliedBytes());
        }
    }

    /// <summary>Turns the first triangle until its edge from the third corner to the first is the common one.</summary>
    static bool TryJoin(ref ushort a, ref ushort b, ref ushort c, ReadOnlySpan<ushort> next, out ushort fourth)
    {
        for (var turn = 0; turn < 3; turn++)
        {
            for (var i = 0; i < 3; i++)
            {
                fourth = next[i];
                var (before, after) = (next[(i + 2) % 3], next[(i + 1) % 3]);
                if (before == a && after == c || before == c && after == a)
                    return true;
            }
            (a, b, c) = (b, c, a);
        }
        fourth = 0;
        return false;
    }
}
