/*
 * Checks how a Label breaks, measures, colours, shrinks and aligns its text, and how it deals with
 * emoji, kerning and carets. Create makes a label from text and font size; NaturalSize and
 * HeightAt are then asked directly, while Corners and Colors refresh it and read its quads.
 * Coordinates are relative to the middle of the label, so one that is 400 wide reaches from -200
 * to 200.
 */
using System.Numerics;

namespace Tests;

public class LabelTests : StageTest
{
    /// <summary>
    /// The width is in font sizes. "one two-three four" takes three lines because a space is
    /// preferred to the hyphen, while "a-b-c" has only hyphens to break at. An empty line counts,
    /// spaces at the end do not, and a zero-width space allows a break.
    /// </summary>
    [Theory]
    [InlineData("one two three", 3, 3)]
    [InlineData("one two three", 100, 1)]
    [InlineData("one  two\nthree", 100, 2)]
    [InlineData("a-b-c", 1.3f, 3)]
    [InlineData("one two-three four", 5, 3)]
    [InlineData("home/\u200bsomebody/\u200bdata", 5.5f, 3)]
    [InlineData("aaaaaaaa", 2.2f, 2)]
    [InlineData("one \n\n three", 100, 3)]
    [InlineData("trailing spaces     ", 8.2f, 1)]
    public void Lines_end_between_words_and_only_then_at_hyphens_and_within_words(string text, float widthInEm, int lines)
    {
        var label = Create(text, 10);

        // The height of a single letter's line is the measure, so the test does not depend on the
        // font's own numbers.
        var lineHeight = Create("x", 10).HeightAt(100);
        Assert.Equal(lines * lineHeight, label.HeightAt(widthInEm * 10), 2);
    }

    [Fact]
    public void Tags_and_steering_signs_take_no_room_unless_tags_are_off()
    {
        var plain = Create("12/20", 20).NaturalSize;
        Assert.Equal(plain, Create("<#8BC94D>12</color>/<color=#feaf23>20</color>", 20).NaturalSize);
        // Zero-width spaces, a joiner and a variation selector must neither take room nor be drawn
        // as missing letters.
        Assert.Equal(plain, Create("\u200b12\u200d/\u200b\ufe0f20", 20).NaturalSize);

        var fromPlayer = Create("<#8BC94D>12/20", 20);
        fromPlayer.HasTags = false;
        Assert.True(fromPlayer.NaturalSize.X > plain.X * 2);
        // Brackets that form no known tag stay in the text and take their room.
        Assert.True(Create("a < b > c", 20).NaturalSize.X > Create("a c", 20).NaturalSize.X * 1.5f);
    }

    [Fact]
    public void Each_part_has_the_colour_of_its_tag()
    {
        var label = Create("a<#ff0000>b<#0000ff>c</color>d</color>e", 20);
        label.Color = Color.White.WithAlpha(0.5f);

        // Closing a tag returns to the colour around it, so d is red again. Half alpha is already
        // multiplied in, which makes white 80 in all channels, and tags keep the alpha of the
        // label.
        Assert.Equal(["#80808080", "#80000080", "#00008080", "#80000080", "#80808080"], Colors(label));
    }

    [Fact]
    public void The_outline_lies_behind_all_letters_once_in_place_and_once_lower()
    {
        var label = Create("ab", 100);
        (label.Outline, label.Color) = (Color.Black, Color.White);

        // Two letters make six quads: two for either layer of the outline, then two for the
        // letters. Outlines of one letter therefore cannot cover its neighbour.
        Assert.Equal(["#000000ff", "#000000ff", "#000000ff", "#000000ff", "#ffffffff", "#ffffffff"], Colors(label));
        var corners = label.Quads.Vertices;
        // Corners 0 and 8 belong to the first letter in the two outline layers. The lower layer is
        // drawn first and hangs 6 below the other, at a font size of 100.
        Assert.Equal(6, corners[8].Position.Y - corners[0].Position.Y, 3);
    }

    [Theory]
    [InlineData("short", 100, 100)]
    [InlineData("a line that is much too long", 12, 60)]
    [InlineData("a line that is so long that it goes below the smallest size that was allowed for it, and then some more", 10, 10)]
    public void A_text_shrinks_to_its_room_between_the_limits(string text, float least, float most)
    {
        var label = Create(text, 100);
        (label.MinFontSize, label.WordWrap) = (10, false);
        label.Gui.SetSize(new Vector2(400, 120));

        var corners = Corners(label);
        var height = corners.Max(corner => corner.Y) - corners.Min(corner => corner.Y);
        // A letter with its soft edge is about as high as the font size.
        Assert.InRange(height, least * 0.6f, most * 1.1f);
        // At the smallest size the text may stick out of its room, so the width is checked only
        // above it. The right edge is at 200, with a little more for the soft edge of the letters.
        if (least > 10)
            Assert.True(corners.Max(corner => corner.X) <= 200 + 0.04f * most);
    }

    [Fact]
    public void No_word_is_left_alone_on_the_last_line()
    {
        var label = Create("There is a chair for everybody but the last one", 20);
        var (length, height) = (label.NaturalSize.X, label.NaturalSize.Y);
        // At 95 percent of the full length, filling the first line as far as possible would leave
        // only "one" for the second. The lines must share the text instead, so the wider one is
        // little more than half.
        label.Gui.SetSize(new Vector2(length * 0.95f, 100));

        Assert.Equal(2 * height, label.Fit.Place.Height, 2);
        Assert.InRange(label.Fit.Place.Width, length * 0.5f, length * 0.6f);
    }

    [Fact]
    public void The_codes_of_the_game_align_left_and_centred()
    {
        var label = Create("word", 20);
        label.Gui.SetSize(new Vector2(400, 100));

        // These numbers have no name here but must keep their meaning: 4097 starts at the left
        // edge and 4098 is centred, and with 4097 the letters also stand in the middle of the
        // height.
        label.Alignment = (TextAlignment)4097;
        var left = Corners(label);
        Assert.InRange(left.Min(corner => corner.X), -202, -198);
        Assert.InRange(left.Average(corner => corner.Y), -4, 4);
        label.Alignment = (TextAlignment)4098;
        Assert.InRange(Corners(label).Average(corner => corner.X), -2, 2);
        label.Alignment = TextAlignment.TopRight;
        Assert.InRange(Corners(label).Max(corner => corner.X), 198, 202);
        Assert.InRange(Corners(label).Max(corner => corner.Y), 40, 50);
    }

    [Fact]
    public void A_template_describes_a_label_which_is_then_as_large_as_its_text()
    {
        GiveContent(
            ("texts/en.txt", "common/yes = Yes\n"),
            ("templates/Yes.xml", """<Label key="common/yes" font="bold" fontSize="42" alignment="TopLeft" outline="#4a2414" />"""));
        // The template file is Yes.xml, yet it is asked for as Yes.prefab.
        var label = SceneObject.Copy(Assets.Load<SceneObject>("Yes.prefab")!).Get<Label>()!;

        Assert.Empty(Errors);
        Assert.Equal(("Yes", "bold", 42, TextAlignment.TopLeft), (label.Text, label.Font!.Name, label.FontSize, label.Alignment));
        // The template gives no size, so the label takes that of its text.
        Assert.Equal(label.NaturalSize, label.Gui.Size);

        // Text materials may bring an outline of their own.
        label.Material = new Material("Custom/Text");
        // The material's red wins over the outline from the template. The first quad is looked at
        // because outlines come before letters.
        label.Material.Set("_OutlineColor", new Color(1, 0, 0));
        Assert.Equal("#ff0000ff", Colors(label)[0]);
    }

    [Fact]
    public void A_caret_finds_its_place_between_the_letters()
    {
        var label = Create("", 20);
        label.Gui.SetSize(new Vector2(400, 40));
        label.Alignment = TextAlignment.Left;
        // Without letters the caret stands at the left edge, and a click anywhere gives index 0.
        Assert.Equal((-200, 0), (label.CaretAt(0), label.IndexAt(50)));

        label.Text = "Wi🚀g";
        // Index 3 is left out because it falls between the two chars of the rocket, where a caret
        // must not stand.
        foreach (var index in (int[])[0, 1, 2, 4, 5])
        {
            Assert.Equal(index, label.IndexAt(label.CaretAt(index)));
            // A little to the right of a caret is still nearest to the same place.
            Assert.Equal(index, label.IndexAt(label.CaretAt(index) + 1));
        }
        Assert.Equal(-200 + label.NaturalSize.X, label.CaretAt(5), 2);
        // Points far outside give the first and the last place.
        Assert.Equal((0, 5), (label.IndexAt(-999), label.IndexAt(999)));
    }

    [Fact]
    public void Known_emoji_are_pictures_the_longest_first_and_unknown_signs_are_marked()
    {
        var texture = new Texture(8, 8);
        // Names are code points in hex, joined by hyphens. "emoji/readme" is none and must be
        // passed over without harm.
        foreach (var name in (string[])["emoji/1f469", "emoji/1f469-200d-1f33e", "emoji/2764", "emoji/readme"])
            Sprites.Add(new Sprite { Name = name, Texture = texture, Uv = new Rect(0, 0, 1, 1), Size = new Vector2(64) });

        Assert.Equal("emoji/1f469-200d-1f33e", Emoji.Match("👩‍🌾!", out var length)!.Name);
        // Lengths count chars: two for the woman, one for the joiner, two for the sheaf.
        Assert.Equal(5, length);
        // The whole sequence is unknown, so the longest known beginning is taken, the woman alone,
        // and the joiner stays behind.
        Assert.Equal("emoji/1f469", Emoji.Match("👩‍🚀", out length)!.Name);
        Assert.Equal(2, length);
        Assert.Equal("emoji/2764", Emoji.Match("❤️", out length)!.Name);
        // The variation selector after the heart is taken along although the sprite's name lacks
        // it; otherwise it would be left in the text.
        Assert.Equal(2, length);
        // Match looks only at the very start of the text.
        Assert.Null(Emoji.Match("a👩", out _));
        Assert.Equal(["1f469", "1f469-200d-1f33e"], Emoji.Sequences.Where(codes => codes[0] == 0x1f469).Select(codes => string.Join('-', codes.Select(code => $"{code:x}"))).Order());

        var label = Create("a👩‍🌾b", 20);
        label.Refresh();
        // The picture needs another texture than the letters, so the text splits into three runs.
        Assert.Equal([null, texture, null], label.Quads.Runs.ToArray().Select(run => run.Texture == texture ? texture : null));
        Assert.False(Font.Default.Has(0x1f680));
        // A sign found neither in the font nor among the sprites is shown as the replacement
        // character and not dropped.
        Assert.Equal(Create("\ufffd", 20).NaturalSize, Create("🚀", 20).NaturalSize);
    }

    [Fact]
    public void Digits_that_change_all_the_time_allocate_nothing()
    {
        var label = Create("<#8bc94d>000</color>/1000", 20);
        label.MinFontSize = 10;
        label.Outline = Color.Black;
        Span<char> text = stackalloc char[16];
        // A few rounds with three digits let the buffers grow to the longest text measured later,
        // 0 to 199.
        for (var i = 0; i < 3; i++)
            Change(100 + i, text);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 200; i++)
            Change(i, text);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        // Formats into the caller's buffer and hands over a span, so no string is made. The buffer
        // is a parameter because a local function cannot capture a span.
        void Change(int number, Span<char> buffer)
        {
            number.TryFormat(buffer, out var length);
            label.SetText(buffer[..length]);
            label.Refresh();
        }
    }

    [Fact]
    public void Pairs_of_letters_stand_closer_in_every_script()
    {
        // The second and the last two pairs lead beyond Latin capitals: some letters here are
        // Cyrillic, which look the same but have pairs of their own in the font.
        foreach (var pair in (string[])["AV", "To", "Та", "P.", "Г,"])
            Assert.True(Font.Default.GetKerning(pair[0], pair[1]) < -0.01f, pair);
        Assert.Equal(0, Font.Default.GetKerning('H', 'H'));
    }

    static Label Create(string text, float size)
    {
        var label = new SceneObject("Label").Add<Label>();
        (label.Text, label.FontSize) = (text, size);
        return label;
    }

    static Vector2[] Corners(Label label)
    {
        label.Refresh();
        return label.Quads.Vertices.ToArray().Select(vertex => vertex.Position).ToArray();
    }

    static string[] Colors(Label label)
    {
        label.Refresh();
        // One colour per quad is enough, taken from its first corner. The bytes are packed with
        // red lowest and alpha highest.
        return [.. label.Quads.Vertices.ToArray().Chunk(4).Select(quad => quad[0].Color).Select(c => Color.FromBytes((byte)c, (byte)(c >> 8), (byte)(c >> 16), (byte)(c >> 24)).ToString())];
    }
}
