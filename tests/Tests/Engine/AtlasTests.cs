using System.Numerics;

namespace Tests;

public class AtlasTests : WindowTest
{
    [Fact]
    public void The_build_packs_every_picture_and_the_game_finds_it_by_its_key()
    {
        Assets.Open();

        Assert.Empty(Errors);
        var panel = Sprites.Find("gui/panel")!;
        Assert.Equal(new Vector2(192), panel.Size);
        Assert.Equal(new Vector4(56), panel.Border);
        Assert.Equal(new Rect(0, 0, 1, 1), panel.Filled);

        // Its viewBox is "-76 -176 152 188": the origin lies 12 above the lower edge, the trunk a little behind it.
        var oak = Assets.Load<Sprite>("nature/Oak")!;
        Assert.Equal(new Vector2(1), oak.Footprint);
        Assert.Equal(new Vector2(0.5f, 12 / 188f), oak.Pivot);
        Assert.InRange(oak.WorldRect.Y, 0.02f, 0.12f);
        Assert.InRange(oak.WorldRect.Top, 1.6f, 1.76f);
        Assert.InRange(oak.Filled.Width, 0.8f, 1);
    }

    [Fact]
    public void Unequal_slices_keep_their_sides()
    {
        // "data-slice" counts left, top, right, bottom; a border left, bottom, right, top.
        GiveContent(("atlases/gui.atlas", "state\ngui.0.page\t256\t128\n\nbutton\t0\t4\t8\t64\t32\t0\t0\t32\t16\t16\t8\t1\t2\t3\t4\t-\t-\t-\n"));

        var button = Sprites.Find("gui/button")!;
        Assert.Equal(new Vector4(1, 4, 3, 2), button.Border);
        Assert.Equal(new Rect(4 / 256f, 8 / 128f, 64 / 256f, 32 / 128f), button.Uv);
    }

    [WindowFact]
    public void A_page_that_nobody_looks_at_is_fetched_again_when_somebody_does() => InWindow(() =>
    {
        GivePage(Page(255));
        var picture = new SceneObject { LocalScale = new Vector3(100) }.Add<SpriteRenderer>();
        picture.Sprite = Sprites.Find("gui/a");
        Assert.Equal(Color.White, Draw()[960, 540]);

        File.WriteAllBytes(ContentFolder.PathOf("atlases/gui.0.page"), Page(0));
        Stage.Step(50);
        Assert.Equal(Color.White, Draw()[960, 540]);
        picture.Object.Active = false;
        Stage.Step(100);
        Draw();
        picture.Object.Active = true;
        Assert.Equal(Color.Black, Draw()[960, 540]);
    });

    /// <summary>4 x 4 pixels of one colour, and the smaller versions of 2 x 2 and 1 x 1.</summary>
    static byte[] Page(byte value) => [4, 0, 0, 0, 4, 0, 0, 0, 4, 0, 0, 0, .. Enumerable.Repeat(value, 21 * 4)];

    void GivePage(byte[] page)
    {
        GiveContent(("atlases/gui.atlas", "state\ngui.0.page\t4\t4\n\na\t0\t0\t0\t4\t4\t0\t0\t4\t4\t0\t0\t0\t0\t0\t0\t-\t-\t-\n"));
        File.WriteAllBytes(ContentFolder.PathOf("atlases/gui.0.page"), page);
    }

    [Theory]
    [InlineData(96, 21, 0)]
    [InlineData(40, 16, 1)]
    [InlineData(12, 16, 1)]
    [InlineData(5, 16, 1)]
    public void What_a_cut_off_page_lacks_is_clear(int kept, int pixels, int problems)
    {
        GivePage(Page(255)[..kept]);
        var levels = Sprites.Find("gui/a")!.Texture.ReadLevels();
        Assert.Equal(pixels * 4, levels.Length);
        Assert.Equal(Math.Max(kept - 12, 0), levels.Count((byte)255));
        Assert.Equal(problems, Errors.Count);
    }

    [Fact]
    public void A_cut_off_index_keeps_the_sprites_before_the_cut()
    {
        GiveContent(("atlases/gui.atlas", "state\ngui.0.page\t256\t128\n\na\t0\t4\t8\t64\t32\t0\t0\t32\t16\t16\t8\t0\t0\t0\t0\t-\t-\t-\nb\t0\t4"));

        Assert.NotNull(Sprites.Find("gui/a"));
        Assert.Null(Sprites.Find("gui/b"));
        Assert.Contains("gui.atlas(5)", Assert.Single(Errors));
    }
}
