/*
 * Tests the way of a picture from the atlas index and its page files to the screen. Some tests
 * only look sprites up, others draw in a window and read pixels back, with white or black telling
 * whether a page was there. GivePage and Page make small atlases for this, of a single colour, so
 * that one pixel is enough to judge. The loaded bytes and the Fetches switch of AtlasPage are
 * static, so a test that changes the switch sets it back.
 */
using System.IO.Compression;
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
        GiveContent(("atlases/gui.atlas", "state\nbutton\tgui.0.page\t256\t128\t64\t32\t0\t0\t32\t16\t16\t8\t1\t2\t3\t4\t-\t-\t-\n"));

        // The entry ends with the slices 1, 2, 3, 4 for left, top, right, bottom, which makes the
        // border 1, 4, 3, 2.
        var button = Sprites.Find("gui/button")!;
        Assert.Equal(new Vector4(1, 4, 3, 2), button.Border);
        Assert.Equal(new Rect(0, 0, 64 / 256f, 32 / 128f), button.Uv);
    }

    [WindowFact]
    public void A_page_that_nobody_looks_at_is_fetched_again_when_somebody_does() => InWindow(() =>
    {
        GivePage(Page(255));
        var picture = new SceneObject { LocalScale = new Vector3(100) }.Add<SpriteRenderer>();
        picture.Sprite = Sprites.Find("gui/a");
        Assert.Equal(Color.White, Draw()[960, 540]);

        // The file turns black behind the game's back. As long as the picture is in view the
        // loaded page stays, so white remains; only after a time out of view is the file read
        // again.
        File.WriteAllBytes(ContentFolder.PathOf("atlases/gui.0.page"), Page(0));
        Stage.Step(50);
        Assert.Equal(Color.White, Draw()[960, 540]);
        picture.Object.Active = false;
        Stage.Step(100);
        Draw();
        picture.Object.Active = true;
        Assert.Equal(Color.Black, Draw()[960, 540]);
    });

    [WindowFact]
    public void Pages_beyond_the_budget_leave_soon_but_never_while_they_are_seen() => InWindow(() =>
    {
        // The smaller versions add a third to the largest: 2048 x 2048 x 4 bytes is 16777216, and
        // times 4/3 about 22.4 million.
        const int side = 2048, bytes = side * side * 4 * 4 / 3;
        // Two more than the whole pages that fit, so that the budget is exceeded for certain by
        // more than one page.
        var count = (int)(AtlasPage.Budget / bytes) + 2;
        GivePage(Page(128, side), side);
        var pictures = Enumerable.Range(0, count).Select(_ => new SceneObject { LocalScale = new Vector3(0.01f) }.Add<SpriteRenderer>()).ToList();
        foreach (var picture in pictures)
            picture.Sprite = new Sprite { Name = "", Texture = new AtlasPage(ContentFolder.PathOf("atlases/gui.0.page"), side, side), Uv = new Rect(0, 0, 1, 1), Size = new Vector2(side) };
        Draw();
        // With the file gone, a page that was dropped and read again would leave an error. None
        // appears, so the pages in view were kept although they exceed the budget.
        File.Delete(ContentFolder.PathOf("atlases/gui.0.page"));
        Stage.Step(10);
        Draw();
        Assert.Empty(Errors);
        Assert.True(AtlasPage.LoadedBytes > AtlasPage.Budget);

        foreach (var picture in pictures)
            picture.Object.Active = false;
        Stage.Step(10);
        Draw();
        Draw();
        // Only as many leave as must: what remains is within the budget, but less than one page
        // below it.
        Assert.InRange(AtlasPage.LoadedBytes, AtlasPage.Budget - bytes, AtlasPage.Budget);

        // Those that are told to rest go at once; those that have gone already aren't counted off again.
        pictures.ForEach(picture => picture.Sprite!.Texture.Rest());
        Assert.InRange(AtlasPage.LoadedBytes, 0, bytes - 1);
    });

    [WindowFact]
    public void A_large_picture_that_fades_in_is_read_by_another_thread_and_any_other_at_once() => InWindow(() =>
    {
        const int side = 2048;
        GivePage(Page(255, side), side);
        var canvas = new SceneObject().Add<Canvas>().Object;
        var group = canvas.Add<CanvasGroup>();
        var image = new SceneObject { Parent = canvas }.Add<Image>();
        // Each call makes a new AtlasPage, so nothing is loaded yet and the first drawing shows
        // whether it waited for the file.
        Color Show(float alpha)
        {
            group.Alpha = alpha;
            image.Sprite = new Sprite { Name = "", Texture = new AtlasPage(ContentFolder.PathOf("atlases/gui.0.page"), side, side), Uv = new Rect(0, 0, 1, 1), Size = new Vector2(side) };
            return Draw()[960, 540];
        }

        AtlasPage.Fetches = true;
        try
        {
            Assert.Equal(Color.White, Show(alpha: 1));
            // Half transparent white would be grey. Black means that nothing was drawn, because
            // the page is still being read elsewhere; at full alpha the next drawing has it at
            // once.
            Assert.Equal(Color.Black, Show(alpha: 0.5f));
            group.Alpha = 1;
            Assert.Equal(Color.White, Draw()[960, 540]);

            // What a new scene shows is read by other threads, too, but nothing of it may be missing.
            Sprites.ExpectMany();
            Assert.Equal(Color.White, Show(alpha: 1));

            // A picture that was given up is dropped, and still comes when it is wanted after all.
            Assert.Equal(Color.Black, Show(alpha: 0.5f));
            Sprites.GiveUpLate(0);
            group.Alpha = 1;
            // The moment at which another thread finishes isn't known, so the picture is drawn
            // repeatedly until it turns white.
            Assert.True(SpinWait.SpinUntil(() => Draw()[960, 540] == Color.White, TimeSpan.FromSeconds(20)));
        }
        finally
        {
            AtlasPage.Fetches = false;
        }
        Assert.Empty(Errors);
    });

    [WindowFact]
    public void A_picture_drawn_small_leaves_its_largest_version_out_until_it_is_drawn_large() => InWindow(() =>
    {
        // All versions of 512 x 512 take 1398100 bytes, and without the largest 349524. The
        // formula gives 1398101 and a quarter of it 349525, hence the margin of 4 in the ranges.
        const int side = 512, whole = side * side * 4 * 4 / 3;
        GivePage(Page(255, side), side);
        var picture = new SceneObject().Add<SpriteRenderer>();
        // Each drawing must be white, so a gap while the larger version is loaded would fail here
        // too.
        long Show(float scale)
        {
            picture.Object.LocalScale = new Vector3(scale);
            Assert.Equal(Color.White, Draw()[960, 540]);
            return AtlasPage.LoadedBytes;
        }

        try
        {
            foreach (var fetches in new[] { false, true })
            {
                AtlasPage.Fetches = fetches;
                // The ranges below are for one page alone, so those loaded earlier must not be
                // counted.
                AtlasPage.UnloadSince(double.MinValue);
                var page = new AtlasPage(ContentFolder.PathOf("atlases/gui.0.page"), side, side) { MayBeHalved = true };
                picture.Sprite = new Sprite { Name = "", Texture = page, Uv = new Rect(0, 0, 1, 1), Size = new Vector2(side / 2) };
                Assert.InRange(Show(0.5f), whole / 4 - 4, whole / 4);

                // It is never missing on the way, and stays whole.
                Assert.True(SpinWait.SpinUntil(() => Show(4) > whole - 4, TimeSpan.FromSeconds(20)));
                Assert.InRange(Show(0.5f), whole - 4, whole);
            }
        }
        finally
        {
            AtlasPage.Fetches = false;
        }
        Assert.Empty(Errors);
    });

    /// <summary>A square in which every byte is the same.</summary>
    static byte[] Page(byte value, int side = 4)
    {
        // The width, the height and the number 4 come first, 12 bytes unpacked, and then the
        // packed pixels.
        var file = new MemoryStream();
        file.Write([.. BitConverter.GetBytes(side), .. BitConverter.GetBytes(side), .. BitConverter.GetBytes(4)]);
        // The packer must be closed before the bytes are taken, as it writes its last part only
        // then. ToArray still works on the closed memory stream.
        using (var packed = new BrotliStream(file, CompressionLevel.Fastest))
            packed.Write(Enumerable.Repeat(value, side * side * 4).ToArray());
        return file.ToArray();
    }

    void GivePage(byte[] page, int side = 4)
    {
        GiveContent(("atlases/gui.atlas", $"state\na\tgui.0.page\t{side}\t{side}\t4\t4\t0\t0\t4\t4\t0\t0\t0\t0\t0\t0\t-\t-\t-\n"));
        File.WriteAllBytes(ContentFolder.PathOf("atlases/gui.0.page"), page);
    }

    /// <summary>
    /// A whole page stays white. The others are cut within the packed pixels (15), right after the
    /// head (12) or within it (5), or have nonsense for pixels (12 and 40); each must come out
    /// clear, with one error.
    /// </summary>
    [Theory]
    [InlineData(int.MaxValue, 0, 255, 0)]
    [InlineData(15, 0, 0, 1)]
    [InlineData(12, 0, 0, 1)]
    [InlineData(5, 0, 0, 1)]
    [InlineData(12, 40, 0, 1)]
    public void A_page_comes_with_its_smaller_versions_and_a_damaged_one_is_clear(int kept, int nonsense, byte value, int problems)
    {
        GivePage([.. Page(255).Take(kept), .. Enumerable.Repeat((byte)0x11, nonsense)]);
        var levels = Sprites.Find("gui/a")!.Texture.ReadLevels();
        // A 4 x 4 page has versions of 16, 4 and 1 pixels, 21 in all, with 4 bytes each.
        Assert.Equal(Enumerable.Repeat(value, (16 + 4 + 1) * 4), levels.ToArray());
        Assert.Equal(problems, Errors.Count);
    }

    [Fact]
    public void A_cut_off_index_keeps_the_sprites_before_the_cut()
    {
        // The entry for "b" ends after a few fields on the third line, which the error has to
        // name.
        GiveContent(("atlases/gui.atlas", "state\na\tgui.0.page\t256\t128\t64\t32\t0\t0\t32\t16\t16\t8\t0\t0\t0\t0\t-\t-\t-\nb\t0\t4"));

        Assert.NotNull(Sprites.Find("gui/a"));
        Assert.Null(Sprites.Find("gui/b"));
        Assert.Contains("gui.atlas(3)", Assert.Single(Errors));
    }
}
