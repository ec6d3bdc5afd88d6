/*
 * Draws text in a real window, once as a sheet for the eye and once to measure small letters. Both
 * tests build a canvas by hand with a scale of 0.01, so a canvas unit is a pixel and 0, 0 is the
 * middle of the window. Add makes one label and lets the caller style it. The sheet only checks
 * that nothing was logged as an error; its looks have to be judged from the saved picture.
 */
using System.Numerics;

namespace Tests;

public class LabelPictureTests : WindowTest
{
    static readonly Color _paper = Color.FromBytes(0xff, 0xf0, 0xd4, 255);
    static readonly Color _brown = Color.FromBytes(0x6b, 0x3e, 0x20, 255);
    static readonly Color _dark = Color.FromBytes(0x4a, 0x24, 0x14, 255);

    /// <summary>A sheet to look at: every style of the interface, in three scripts.</summary>
    [WindowFact]
    public void A_sheet_shows_text_in_all_styles() => InWindow(() =>
    {
        Assets.Open();
        Camera.Background = Color.FromBytes(0x7c, 0xc5, 0x3f, 255);
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        canvas.Gui!.SetSize(new Vector2(1920, 1080));
        canvas.LocalScale = new Vector3(0.01f, 0.01f, 1);

        // The upper edge of the next line, counting down from near the top of the window at 540.
        var y = 500f;
        foreach (var size in (float[])[120, 72, 42, 32, 29, 26, 20, 16])
        {
            // Half the line's room goes before the label and half after it, since a label is
            // placed by its middle. At size 120 the middle is at 500 - 74.4 = 425.6 and the next
            // line starts at 351.2.
            y -= size * 0.62f;
            Add(canvas, "Kettle rings: 1,234 Чайник звонит Ψωμί", new Vector2(-460, y), new Vector2(960, size * 1.3f), label =>
            {
                (label.FontSize, label.Outline, label.Alignment) = (size, _dark, TextAlignment.Left);
                // Without wrapping, a line that is too wide stays one line and does not run into
                // its neighbours.
                label.WordWrap = false;
            });
            y -= size * 0.62f;
        }
        var paper = new SceneObject("Paper", canvas).Add<Image>();
        paper.Color = _paper;
        paper.Gui.AnchoredPosition = new Vector2(560, -60);
        paper.Gui.SetSize(new Vector2(720, 900));
        // The paper reaches from -510 to 390, so its text starts 50 below the upper edge.
        y = 340;
        // Puts a text below the one before it and moves y on by its height and a gap of 10. The
        // calls therefore stand in reading order, and a larger height pushes down what follows.
        // The style runs after the brown is set, so it may choose another colour.
        void OnPaper(string text, float height, Action<Label> style)
        {
            y -= height / 2;
            Add(canvas, text, new Vector2(560, y), new Vector2(640, height), label =>
            {
                label.Color = _brown;
                style(label);
            });
            y -= height / 2 + 10;
        }
        OnPaper("Title in Black 42", 60, label => label.FontSize = 42);
        // Wraps in a width of 640 and mixes both forms of the colour tag.
        OnPaper("Long text stands in Bold. It is broken into lines where the rectangle ends, at spaces and after hy-phens, and keeps its <#3fa02a>green</color> and <color=#ec5564>red</color> words.", 130, label =>
        {
            (label.Font, label.FontSize, label.Alignment) = (Font.Find("bold"), 26, TextAlignment.TopLeft);
        });
        OnPaper("Съешь ещё этих мягких французских булок, да выпей же чаю. AVATAR To. Ty LT", 70, label => (label.Font, label.FontSize) = (Font.Find("bold"), 26));
        // Accents, signs and an emoji from outside plain Latin, to see whether any of them is
        // missing or cut off.
        OnPaper("Äpfel, Œufs, Þorn, Łódź, Ünğ, Tiếng Việt, 5 €, ₽, № 7, 🚀", 40, label => label.FontSize = 26);
        // Starts at 60 and may shrink to 10. Wrapping is off, so shrinking is the only way to fit.
        OnPaper("Too long for its room, so it shrinks until it fits into it", 40, label => (label.FontSize, label.MinFontSize, label.WordWrap) = (60, 10, false));
        // With tags off the brackets must be seen as text, so a player cannot colour what is
        // written.
        OnPaper("Written by a player: <#ff0000>not red</color>", 40, label => label.HasTags = false);
        OnPaper("12 / <#8bc94d>20</color>", 50, label => (label.FontSize, label.Color, label.Outline, label.OutlineWidth) = (32, Color.White, _dark, 0.16f));
        OnPaper("0123456789 Smallest, 16: the quick brown fox jumps over the lazy dog", 30, label => (label.Font, label.FontSize) = (Font.Find("bold"), 16));

        (string Sprite, string Text, string Outline, float Size)[] signs =
        [
            ("gui/button_green", "Build", "#2c5a14", 32), ("gui/button_orange", "Hurry!", "#7a3a0c", 32), ("gui/button_grey", "Позже", "#4a2414", 32),
            ("gui/ribbon", "Supper!", "#4a2414", 42), ("gui/plate", "1,250", "#4a2414", 29), ("gui/badge", "3", "#4a2414", 26),
        ];
        for (var i = 0; i < signs.Length; i++)
        {
            var (sprite, text, outline, size) = signs[i];
            // Three signs to a row: x is -780, -440 and -100, and the second row lies 180 lower.
            var position = new Vector2(-780 + i % 3 * 340, i < 3 ? -200 : -380);
            var image = new SceneObject("Sign", canvas).Add<Image>();
            image.Sprite = Sprites.Find(sprite);
            image.Gui.AnchoredPosition = position;
            // A sprite with a left border can be stretched to 300 without spoiling its ends; one
            // without keeps its own size.
            image.Gui.SetSize(image.Sprite!.Border.X > 0 ? new Vector2(300, image.Sprite.Size.Y) : image.Sprite.Size);
            Add(canvas, text, position, new Vector2(300, 60), label => (label.FontSize, label.Outline) = (size, Color.TryParse(outline, out var color) ? color : default));
        }
        Draw("text");
        // A sprite or font that is missing and reported as an error fails the test, even if nobody
        // looks at the picture.
        Assert.Empty(Errors);
    });

    /// <summary>At this size every stroke is thinner than a pixel, and each zero falls differently between the pixels.</summary>
    [WindowFact]
    public void Small_letters_get_the_same_ink_wherever_they_stand() => InWindow(() =>
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        canvas.Gui!.SetSize(new Vector2(1920, 1080));
        canvas.LocalScale = new Vector3(0.01f, 0.01f, 1);
        // Cells of 20 pixels keep the zeros apart, so the ink of one is not counted for another.
        const int count = 16, room = 20;
        // Sixteen zeros take the 4 by 4 combinations of shifts by 0, 0.5, 1 and 1.5 pixels. Number
        // 6, for example, stands 1 to the right and 0.5 up from the middle of its cell.
        for (var i = 0; i < count; i++)
            Add(canvas, "0", new Vector2((i + 0.5f) * room + i % 4 / 2f, i / 4 / 2f), new Vector2(room), label => (label.Font, label.FontSize) = (Font.Find("bold"), 7));

        var picture = Draw();
        // Adds up the red of the 400 pixels in a cell, from 10 below the middle of the window to 9
        // above it. White on black makes this the amount of ink.
        var ink = Enumerable.Range(0, count).Select(i => Enumerable.Range(0, room * room).Sum(at => picture[960 + i * room + at % room, 530 + at / room].R)).ToList();
        // The faintest zero must have at least nine tenths of the ink of the strongest.
        Assert.InRange(ink.Min() / ink.Max(), 0.9f, 1);
    });

    static void Add(SceneObject parent, string text, Vector2 position, Vector2 size, Action<Label> style)
    {
        var label = new SceneObject("Label", parent).Add<Label>();
        label.Gui.AnchoredPosition = position;
        label.Gui.SetSize(size);
        label.Text = text;
        style(label);
    }
}
