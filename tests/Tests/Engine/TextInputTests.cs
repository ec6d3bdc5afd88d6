/*
 * Drives a text field with simulated keys, presses and pastes, and checks what it shows, reports
 * and keeps. The constructor builds a template with a label and a placeholder as children, then
 * puts a copy of it at the screen point _middle, so that a click there gives it the focus. The
 * field's events are written into Calls, and TakeCalls is compared as one joined string, so the
 * order of the events counts as much as their text. Typing reaches the field only while it has the
 * focus, which is why the tests click or drag before they type.
 */
using System.Numerics;

namespace Tests;

public class TextInputTests : GuiTest
{
    static readonly Vector2 _middle = new(500, 500);
    readonly TextInput _input;
    readonly Label _text;
    readonly SceneObject _hint;

    public TextInputTests()
    {
        var template = SceneObject.CreateTemplate("field");
        template.Add<Patch>();
        template.Add<TextInput>();
        template.Gui!.SizeDelta = new Vector2(300, 50);
        var text = SceneObject.CreateTemplate("_text", template);
        text.Add<Label>().Alignment = TextAlignment.Left;
        text.Gui!.Stretch();
        // The references are set on the template, before the copy. The tests thus rely on Copy
        // pointing them at the copy's own children, since _text and _hint below are taken from
        // there.
        Fill(template.Get<TextInput>()!, "_text", text.Get<Label>()!);
        Fill(template.Get<TextInput>()!, "_placeholder", SceneObject.CreateTemplate("_placeholder", template));

        var field = SceneObject.Copy(template, Root);
        field.Position = new Vector3(Camera.Main!.ScreenToWorld(_middle), 0);
        _input = field.Get<TextInput>()!;
        _text = field.GetInChildren<Label>()!;
        _hint = field.FindChild("_placeholder")!;
        _input.Changed += text => Calls.Add(text);
        _input.Submitted += text => Calls.Add($"submit {text}");
        // WasCancelled is read inside the callback, so it must already be set when EditEnded is
        // raised.
        _input.EditEnded += text => Calls.Add($"{(_input.WasCancelled ? "cancelled" : "end")} {text}");
    }

    [Fact]
    public void Typing_goes_where_the_press_was_until_enter()
    {
        Hand.Type("x");
        Assert.True(_hint.Active);
        Hand.Click(_middle);
        Hand.Type("ab");
        Assert.Equal("ab", _text.Text);
        Assert.False(_hint.Active);
        Hand.Strike(Key.Enter);
        Hand.Type("c");
        // Changed brings the whole text after each character, and Enter submits before it ends the
        // editing. Neither the "x" from before the click nor the "c" after Enter leaves a trace.
        Assert.Equal("a, ab, submit ab, end ab", TakeCalls());
    }

    [Fact]
    public void Escape_brings_the_old_text_back_and_a_press_elsewhere_keeps_the_new_one()
    {
        // Setting the text from code raises Changed as well, hence the first "old" in the calls.
        // Escape raises it once more with the restored text before the end is told.
        _input.Text = "old";
        Hand.Click(_middle);
        Hand.Type("!");
        Hand.Strike(Key.Escape);
        Assert.Equal("old, old!, old, cancelled old", TakeCalls());

        Hand.Click(_middle);
        Hand.Type("?");
        Hand.Click(new Vector2(900, 900));
        Assert.Equal("old?, end old?", TakeCalls());
        Assert.Null(TextInput.Focused);
    }

    [Fact]
    public void The_caret_and_the_selection_say_what_is_edited()
    {
        void Is(string text) => Assert.Equal(text, _input.Text);
        Hand.Click(_middle);
        Hand.Type("kovane");
        // Left puts the caret between "n" and "e", so Backspace takes the "n".
        Hand.Strike(Key.Left);
        Hand.Strike(Key.Backspace);
        Is("kovae");
        Hand.Strike(Key.Home);
        Hand.Strike(Key.Delete);
        Is("ovae");
        // Two steps with Shift select "ov". The cut leaves "ae" and fills the clipboard for the
        // two pastes at the end.
        Hand.Strike(Key.Right, Key.LeftShift);
        Hand.Strike(Key.Right, Key.LeftShift);
        Hand.Strike(Key.X, Key.LeftControl);
        Is("ae");
        Hand.Strike(Key.End);
        Hand.Strike(Key.V, Key.LeftControl);
        Hand.Strike(Key.V, Key.LeftControl);
        Is("aeovov");
        Hand.Strike(Key.A, Key.LeftControl);
        Hand.Type("z");
        Is("z");

        // The thumb and its skin tone are two code points in four chars, yet one Backspace has to
        // remove them together.
        _input.Text = "a👍🏽b";
        Hand.Strike(Key.End);
        Hand.Strike(Key.Left);
        Hand.Strike(Key.Backspace);
        Is("ab");
    }

    [Fact]
    public void A_held_key_repeats()
    {
        _input.Text = new string('m', 40);
        Hand.Click(_middle);
        Hand.Strike(Key.End);
        Hand.Press(Key.Backspace);
        Assert.Equal(39, _input.Text.Length);
        Hand.Wait(20);
        // The press itself deletes one character at once, and the repeat only sets in after a
        // delay. In the next wait between 4 and 19 more must go.
        Assert.Equal(39, _input.Text.Length);
        Hand.Wait(30);
        Assert.InRange(_input.Text.Length, 20, 35);
    }

    [Fact]
    public void The_filter_and_the_limit_refuse_characters_also_pasted_ones()
    {
        // The filter returns the character to insert, which may differ from the typed one, and
        // '\0' refuses it.
        _input.Filter = (_, _, character) => char.IsAsciiLetterOrDigit(character) ? char.ToUpperInvariant(character) : '\0';
        _input.MaxLength = 5;
        Hand.Click(_middle);
        Hand.Type("a ж1");
        Hand.Clipboard = "-b\nc d";
        Hand.Strike(Key.V, Key.LeftControl);
        Assert.Equal("A1BCD", _input.Text);

        _input.Filter = null;
        _input.Text = "1234";
        // One place is left under the limit of 5. The emoji needs two chars and is refused whole,
        // while the "5" behind it still fits.
        Hand.Clipboard = "👍5";
        Hand.Strike(Key.V, Key.LeftControl);
        Assert.Equal("12345", _input.Text);
    }

    [Fact]
    public void The_mouse_places_the_caret_and_drags_a_selection()
    {
        _input.Text = "mmmmmmmmmm";
        Hand.Wait();
        // Gives the screen point one unit to the right of the caret position at an index. Dragging
        // from gap 2 to gap 7 selects five letters, which the "-" replaces: two stay before it and
        // three after.
        Vector2 Gap(int index) => Camera.Main!.WorldToScreen(_text.Object.LocalToWorldPoint(new Vector2(_text.CaretAt(index) + 1, 0)));
        Hand.Drag(Gap(2), Gap(7));
        Hand.Type("-");
        Assert.Equal("mm-mmm", _input.Text);
    }

    [Fact]
    public void A_long_text_moves_so_that_the_caret_is_seen()
    {
        Hand.Click(_middle);
        Hand.Type(new string('m', 30));
        float Caret() => _text.Object.LocalPosition.X + _text.CaretAt(30) + 3;
        // 150 is half of the field's width of 300. After Enter the same caret lies beyond 300, so
        // the text has moved back to show its beginning.
        Assert.Equal(150, Caret(), 1);
        Hand.Strike(Key.Enter);
        Assert.True(Caret() > 300);
    }
}
