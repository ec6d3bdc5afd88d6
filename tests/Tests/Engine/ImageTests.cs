/*
 * Checks the quads an Image makes for its modes: borders, tiles, fills, turns and a kept aspect.
 * Add places an image with its pivot at zero, so its rectangle starts at 0, 0 and expected numbers
 * can be read directly. Look refreshes the image and turns its quads into short texts; the tests
 * change a property and look again.
 */
using System.Numerics;

namespace Tests;

public class ImageTests : GuiTest
{
    /// <summary>
    /// Uv covers the whole texture, so the texture's own 64 pixels do not matter and a border of 20
    /// on a width of 100 becomes 0.2 in the texture.
    /// </summary>
    static Sprite SpriteOf(float width, float height, Vector4 border = default) => new()
    {
        Name = "test",
        Texture = new Texture(64, 64),
        Uv = new Rect(0, 0, 1, 1),
        Size = new Vector2(width, height),
        Border = border,
    };

    Image Add(Sprite sprite, float width, float height)
    {
        var image = new SceneObject("image", Root).Add<Image>();
        image.Sprite = sprite;
        image.Gui.Pivot = Vector2.Zero;
        image.Gui.SizeDelta = new Vector2(width, height);
        return image;
    }

    /// <summary>Every quad as "x y right top > u v u v", the texture in hundredths.</summary>
    static string[] Look(Image image)
    {
        // Quads are brought up to date by Refresh, so reading them before it could show the state
        // of an earlier change.
        image.Refresh();
        var vertices = image.Quads.Vertices;
        var quads = new string[vertices.Length / 4];
        for (var i = 0; i < quads.Length; i++)
        {
            // Corners 0 and 2 of a quad are the lower left and the upper right one.
            var (low, high) = (vertices[i * 4], vertices[i * 4 + 2]);
            // Adding 0 turns a negative zero into a plain one, which would otherwise be written as
            // "-0".
            quads[i] = $"{low.Position.X + 0f:0} {low.Position.Y + 0f:0} {high.Position.X:0} {high.Position.Y:0} > "
                + $"{low.Uv.X * 100:0} {low.Uv.Y * 100:0} {high.Uv.X * 100:0} {high.Uv.Y * 100:0}";
        }
        return quads;
    }

    [Fact]
    public void Borders_keep_their_size_until_there_is_no_room_for_them()
    {
        // Borders of 20 and 30 keep their size and the middle stretches from 50 to 250. Without
        // upper and lower borders there is only one row of quads.
        var image = Add(SpriteOf(100, 50, new Vector4(20, 0, 30, 0)), 300, 50);
        Assert.Equal(["0 0 20 50 > 0 0 20 100", "20 0 270 50 > 20 0 70 100", "270 0 300 50 > 70 0 100 100"], Look(image));

        // The borders need 50 but have 25, so both shrink by half to 10 and 15, and the middle is
        // gone.
        image.Gui.SetWidth(25);
        Assert.Equal(["0 0 10 50 > 0 0 20 100", "10 0 25 50 > 70 0 100 100"], Look(image));

        image.Mode = ImageMode.Plain;
        Assert.Equal(["0 0 25 50 > 0 0 100 100"], Look(image));
    }

    [Fact]
    public void Tiles_repeat_and_the_last_ones_are_cut()
    {
        var image = Add(SpriteOf(100, 100), 150, 100);
        image.Mode = ImageMode.Tiled;
        // The second tile has room for 50 of its 100, and its texture ends at 50 as well, so it is
        // cut and not squeezed.
        Assert.Equal(["0 0 100 100 > 0 0 100 100", "100 0 150 100 > 0 0 50 100"], Look(image));
    }

    [Theory]
    [InlineData(FillDirection.Right, "0 0 25 40 > 0 0 25 100")]
    [InlineData(FillDirection.Left, "75 0 100 40 > 75 0 100 100")]
    [InlineData(FillDirection.Up, "0 0 100 10 > 0 0 100 25")]
    [InlineData(FillDirection.Down, "0 30 100 40 > 0 75 100 100")]
    public void A_part_is_shown(FillDirection direction, string expected)
    {
        var image = Add(SpriteOf(100, 40), 100, 40);
        image.Mode = ImageMode.Filled;
        image.FillDirection = direction;
        // A quarter is 25 of the width or 10 of the height. The texture is cut at the same share,
        // on the side where the fill begins.
        image.FillAmount = 0.25f;
        Assert.Equal([expected], Look(image));

        // An amount below zero counts as empty and leaves no quads.
        image.FillAmount = -3;
        Assert.Empty(Look(image));
    }

    [Fact]
    public void A_fill_with_borders_keeps_both_ends()
    {
        // Half of 200 is 100. Both ends keep their 20, and the middle is squeezed into the
        // remaining 60 with its whole share of the texture, so the right end stays visible.
        var image = Add(SpriteOf(100, 40, new Vector4(20, 0, 20, 0)), 200, 40);
        (image.Mode, image.FillAmount) = (ImageMode.Filled, 0.5f);
        Assert.Equal(["0 0 20 40 > 0 0 20 100", "20 0 80 40 > 20 0 80 100", "80 0 100 40 > 80 0 100 100"], Look(image));
    }

    /// <summary>
    /// The turn starts at the top. A quarter clockwise therefore covers the upper right point 75,
    /// 75, and half a turn reaches the lower right one as well.
    /// </summary>
    [Theory]
    [InlineData(0.25f, true, 75, 75)]
    [InlineData(0.25f, false, 25, 75)]
    [InlineData(0.5f, true, 75, 25)]
    [InlineData(0.5f, false, 25, 25)]
    public void A_turn_covers_its_share_of_the_picture(float amount, bool clockwise, float x, float y)
    {
        var image = Add(SpriteOf(100, 100), 100, 100);
        image.Mode = ImageMode.Filled;
        image.FillDirection = clockwise ? FillDirection.Clockwise : FillDirection.Counterclockwise;
        image.FillAmount = amount;
        image.Refresh();
        var area = 0f;
        var covers = false;
        var vertices = image.Quads.Vertices;
        for (var i = 0; i < vertices.Length; i += 4)
        {
            var (a, b, c) = (vertices[i].Position, vertices[i + 1].Position, vertices[i + 2].Position);
            // Twice the signed area of the triangle: negative when the point lies to the right of
            // the line, zero when it lies on it.
            float Side(Vector2 from, Vector2 to, Vector2 point) => (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);
            Assert.True(Side(a, b, c) < 0, "Corners run clockwise.");
            // Only three corners of a quad are counted, so a turn has to be built of triangles. A
            // quarter must add up to 2500 of 10000, which also rules out overlaps and gaps.
            area -= Side(a, b, c) / 2;
            // A point to the right of, or on, all three sides lies within the triangle; one such
            // triangle is enough.
            covers |= Side(a, b, new Vector2(x, y)) <= 0 && Side(b, c, new Vector2(x, y)) <= 0 && Side(c, a, new Vector2(x, y)) <= 0;
        }
        Assert.Equal(10000 * amount, area, 1);
        Assert.True(covers);
    }

    [Fact]
    public void The_aspect_is_kept_within_the_rectangle_and_a_new_size_shows_at_once()
    {
        var image = Add(SpriteOf(100, 50), 200, 200);
        image.KeepAspect = true;
        // Twice as wide as high, the picture fills the width of 200 and takes only 100 of the
        // height.
        Assert.Equal(["0 0 200 100 > 0 0 100 100"], Look(image));
        // Only the rectangle changes here, and that alone must make the next Refresh build new
        // quads.
        image.Gui.SetWidth(50);
        Assert.Equal(["0 0 50 25 > 0 0 100 100"], Look(image));
    }

    /// <summary>
    /// Moves the second corner, the upper left one, 10 to the right after the image has laid out
    /// its quad.
    /// </summary>
    sealed class Slant : Behaviour, ILookEditor
    {
        public void Edit(QuadList quads) => quads.Vertices[1].Position.X += 10;
    }

    [Fact]
    public void A_behaviour_beside_an_image_has_the_last_word_on_its_corners()
    {
        var image = Add(SpriteOf(64, 64), 64, 64);
        image.Object.Add<Slant>();
        image.Refresh();
        Assert.Equal([0, 10, 64, 64], image.Quads.Vertices.ToArray().Select(corner => corner.Position.X));
    }
}
