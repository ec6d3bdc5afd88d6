/*
 * Exercises the cutting of quads at a clip rectangle and the turning of mesh triangles into quads.
 * A test fills a QuadList itself or through a MeshRenderer, places or refreshes it, and then
 * compares mainly covered areas, so the order and splitting of the remaining pieces matter little.
 * The helpers rely on corners coming in groups of four.
 */
using System.Numerics;

namespace Tests;

public class QuadTests : StageTest
{
    [Theory]
    [InlineData(-5, -5, 5, 5, 4)] // nothing cut
    [InlineData(0, -5, 5, 5, 4)] // half
    [InlineData(2, 2, 5, 5, 0)] // beside it
    [InlineData(-0.5f, -0.5f, 0.5f, 0.5f, 4)] // the inside
    public void MasksCutUprightQuads(float left, float bottom, float right, float top, int corners)
    {
        var square = new Rect(-1, -1, 2, 2);
        var clip = Rect.FromCorners(new Vector2(left, bottom), new Vector2(right, top));
        var quads = new QuadList();
        quads.Add(null, null, square, new Rect(0, 0, 1, 1), Color.White.ToPremultipliedBytes());
        quads.Place(Matrix4x4.Identity, 1, clip);

        var rest = Placed(quads);
        Assert.Equal(corners, rest.Length);
        // The half case leaves x from 0 to 1 and y from -1 to 1, so 1 * 2 = 2 must remain of the
        // square's 4.
        Assert.Equal(square.Intersect(clip).Width * square.Intersect(clip).Height, Area(rest), 4);
        foreach (var corner in rest)
        {
            // What is left shows the same part of the picture as before.
            Assert.Equal((corner.Position.X + 1) / 2, corner.Uv.X, 4);
            Assert.Equal((corner.Position.Y + 1) / 2, corner.Uv.Y, 4);
        }
    }

    [Fact]
    public void MasksCutTurnedQuadsToTheirCommonPart()
    {
        // A diamond in a square that cuts off all its tips: an octagon.
        var quads = new QuadList();
        quads.Add(null, null, new Rect(-1, -1, 2, 2), new Rect(0, 0, 1, 1), Color.White.ToPremultipliedBytes());
        quads.Place(Matrix4x4.CreateRotationZ(MathF.PI / 4), 1, new Rect(-1, -1, 2, 2));
        // The turned square has its tips at sqrt(2). Each reaches sqrt(2) - 1 past the clip and
        // loses (sqrt(2) - 1) squared there, so 4 - 4 * 0.1716 = 3.314 is left.
        Assert.Equal(4 * (2 * MathF.Sqrt(2) - 2), Area(Placed(quads)), 4);
    }

    [Fact]
    public void MeshesKeepTheirTrianglesAsQuads()
    {
        // A strip of three triangles, and a single one in another order of corners.
        Vector2[] points = [new(0, 0), new(0, 1), new(1, 0), new(1, 1), new(2, 0), new(3, 3), new(4, 3), new(3, 4)];
        var vertices = points.Select(point => new MeshVertex(new Vector3(point, 0), 0xffffffff, point)).ToArray();
        var mesh = new Mesh();
        mesh.Set(vertices, [0, 1, 2, 2, 1, 3, 2, 3, 4, 7, 5, 6], [new Mesh.SubMesh(0, 9), new Mesh.SubMesh(9, 3)]);
        mesh.ComputeBounds();
        var renderer = new SceneObject().Add<MeshRenderer>();
        renderer.Mesh = mesh;
        var (first, second) = (new Material("Sprites/Default"), new Material("Sprites/Default"));
        renderer.SetMaterials(first, second);
        renderer.Refresh();

        // Four triangles of area 0.5 each; filling a triangle up to four corners must add no area.
        Assert.Equal(2, Area(renderer.Quads.Vertices.ToArray()), 4);
        Assert.Equal([first, second], renderer.Quads.Runs.ToArray().Select(run => run.Material));
        Assert.Equal(new Rect(0, 0, 4, 4), renderer.Bounds);

        mesh.Clear();
        renderer.Refresh();
        Assert.True(renderer.Quads.IsEmpty);
        // Eight vertices allow the indices 0 to 7, so 8 has to be refused.
        Assert.Throws<ArgumentException>(() => mesh.Set(vertices, [0, 1, 8]));
    }

    static Vertex[] Placed(QuadList quads)
    {
        var rest = new List<Vertex>();
        foreach (var run in quads.PlacedRuns)
            rest.AddRange(quads.Placed.AsSpan(run.Start, run.Count));
        return [.. rest];
    }

    static float Area(Vertex[] corners)
    {
        var area = 0f;
        // Splits a quad along the diagonal from corner 0 to corner 2, which gives the right area
        // for convex quads.
        for (var i = 0; i < corners.Length; i += 4)
            area += Triangle(corners[i], corners[i + 1], corners[i + 2]) + Triangle(corners[i], corners[i + 2], corners[i + 3]);
        return area;

        static float Triangle(Vertex a, Vertex b, Vertex c)
        {
            var (u, v) = (b.Position - a.Position, c.Position - a.Position);
            // Half the cross product; its sign depends on the winding, hence the absolute value.
            return Math.Abs(u.X * v.Y - u.Y * v.X) / 2;
        }
    }
}
