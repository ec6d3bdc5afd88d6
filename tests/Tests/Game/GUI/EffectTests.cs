/*
 * Checks the results of three visual helpers on small hand-built scenes: a group tint, the soft
 * edge of a slanted image and the scaling of pictures to their place.
 */
using System.Numerics;

namespace Tests;

public sealed class EffectTests : GuiTest
{
    [Fact]
    public void A_tint_multiplies_and_comes_off_without_a_trace()
    {
        var group = new SceneObject("tree").Add<ColorGroup>();
        var leaf = new SceneObject("leaf", group.Object).Add<SpriteRenderer>();
        leaf.Color = new Color(1, 0.5f, 0, 0.8f);
        // Tinting twice shows that the tint starts from the leaf's own colour: alpha stays 0.8 *
        // 0.5 = 0.4 and does not sink to 0.2.
        for (var i = 0; i < 2; i++)
        {
            group.Refresh();
            group.SetColor(Color.White.WithAlpha(0.5f));
        }
        Assert.Equal(new Color(1, 0.5f, 0, 0.4f), leaf.Color);
        group.OnPoolRecycled();
        Assert.Equal(new Color(1, 0.5f, 0, 0.8f), leaf.Color);
    }

    [Fact]
    public void The_soft_edge_of_a_slanted_image_lies_outside_of_it()
    {
        var slant = Box("image", 0, 0, 100, 50).Add<PolygonGui>();
        Fill(slant, "leftTopOffset", new Vector3(20, 0, 0));
        var quads = new QuadList();
        quads.Add(null, null, new Rect(0, 0, 100, 50), default, uint.MaxValue);
        slant.Edit(quads);

        // Vertices of colour 0 are the outer rim of the fade. They lie beyond the shape, such as
        // (-3, 0) left of the corner at (0, 0) and (100, 53) above the top at 50.
        var clear = quads.Vertices.ToArray().Where(vertex => vertex.Color == 0).Select(vertex => Vector2.Round(vertex.Position)).Distinct();
        Assert.Equal(new Vector2(20, 50), quads.Vertices[1].Position);
        Assert.Equal([new(18, 52), new(100, 53), new(-3, 0)], clear);
    }

    [Fact]
    public void Pictures_cover_their_place_or_fit_into_it()
    {
        var place = Box("place", 0, 0, 400, 100);
        var (fits, covers) = (Box("fits", 0, 0, 50, 50, place).Add<ScaleGui>(), Box("covers", 0, 0, 50, 50, place).Add<ScaleGui>());
        Fill(covers, "type", ScaleGui.Type.Crop);
        Hand.Click(Vector2.Zero);
        // The place is 8 times as wide and 2 times as high as the picture; fitting takes the
        // smaller factor, cropping the larger.
        Assert.Equal((2, 8), (fits.Object.LocalScale.X, covers.Object.LocalScale.X));
    }
}
