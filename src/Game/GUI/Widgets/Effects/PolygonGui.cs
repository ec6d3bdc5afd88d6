/*
 * Edits the image's quads in place: it shifts the first quad's upper left vertex, then adds two
 * quads that run from the slanted top and left edges out to colour 0.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Slants the plain image on its object by moving its upper left corner, and softens the two edges that meet there.</summary>
public sealed class PolygonGui : Behaviour, IGuiBehaviour, ILookEditor
{
    const float SoftEdge = 3;

    [Field] Vector3 leftTopOffset;

    public void Edit(QuadList quads)
    {
        if (quads.IsEmpty)
            return;
        quads.Vertices[1].Position += leftTopOffset.XY();
        var (bottomLeft, corner, topRight) = (quads.Vertices[0], quads.Vertices[1], quads.Vertices[2]);
        // For an unslanted corner this is (0, -1) + (-1, 0) = (-1, -1), which turns into (-1, 1):
        // up and left, out of the image. Both bands share that outer vertex, so no gap opens
        // between them.
        var along = (bottomLeft.Position - corner.Position).Unit() + (corner.Position - topRight.Position).Unit();
        var beyondCorner = Faded(corner, new Vector2(along.Y, -along.X).Unit());

        var run = quads.Runs[0];
        ReadOnlySpan<Vertex> band =
        [
            corner, beyondCorner, Faded(topRight, Vector2.UnitY), topRight,
            bottomLeft, Faded(bottomLeft, -Vector2.UnitX), beyondCorner, corner,
        ];
        band.CopyTo(quads.Add(run.Texture, run.Material, 2));
    }

    static Vertex Faded(Vertex edge, Vector2 outwards) => edge with { Position = edge.Position + SoftEdge * outwards, Color = 0 };
}
