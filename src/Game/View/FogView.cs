/*
 * Covers a square of cells with overlapping sprites, one quad per cell; Bounds and Describe place
 * cells with the same PlaceInArt, so they must change together.
 */
using System.Numerics;
using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The cloud over a closed part of the island: a puff on each of its cells.</summary>
public class FogView : WorldRenderer, IViewComponent
{
    [Field] Sprite[] puffs = [];

    /// <summary>Width and height in cells.</summary>
    [Field] int cells = 1;

    public override Rect Bounds
    {
        get
        {
            // Puffs reach past the outer cells; a picture reaching further than this would leave
            // the bounds.
            const float overhang = 1;
            var (left, right, back) = (Cell.PlaceInArt(0, cells), Cell.PlaceInArt(cells, 0), Cell.PlaceInArt(cells, cells));
            return Rect.FromCorners(new Vector2(left.X - overhang, -overhang), new Vector2(right.X + overhang, back.Y + overhang)).Transform(Object.LocalToWorld);
        }
    }

    public void Hide() => this.DOAlpha(0);

    protected override void Describe(QuadList quads)
    {
        var color = Color.ToPremultipliedBytes();
        // From the back corner forwards, so nearer puffs are added after those behind.
        for (var x = cells - 1; x >= 0; x--)
            for (var y = cells - 1; y >= 0; y--)
            {
                // Depends on the cell alone, so each rebuild picks alike: x 1, y 0, cells 2 and
                // four puffs give 7 % 4 = 3.
                var puff = puffs[(x * 5 + y * 3 + cells) % puffs.Length];
                var (place, corner) = (puff.WorldRect, Cell.PlaceInArt(x, y));
                quads.Add(puff.Texture, Material, place with { X = place.X + corner.X, Y = place.Y + corner.Y }, puff.Uv, color);
            }
    }
}
