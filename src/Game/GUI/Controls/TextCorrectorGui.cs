using System.Buffers;
using System.Text;

namespace VazuZududuv;

/// <summary>Keeps the text field beside it free of characters that the game's fonts can't draw. Known emoji stay.</summary>
public sealed class TextCorrectorGui : Behaviour
{
    TextInput input = null!;
    string? lastCorrect;

    protected override void OnCreated() => input = Object.Get<TextInput>()!;

    protected override void OnEnabled() => lastCorrect = null;

    protected override void OnFrameEnd()
    {
        if (input.Text != lastCorrect)
            input.Text = lastCorrect = Correct(input.Text, Game.Settings.Fonts);
    }

    public static string Correct(ReadOnlySpan<char> text, IEnumerable<Font> fonts)
    {
        var correct = new StringBuilder();
        while (!text.IsEmpty)
        {
            var length = text.Length;

            // The rest of an emoji may still be typed.
            var isKept = Emoji.IsBeginning(text) || Emoji.Match(text, out length) != null;
            if (!isKept)
                isKept = Rune.DecodeFromUtf16(text, out var rune, out length) == OperationStatus.Done && fonts.All(font => font.Has(rune.Value));
            if (isKept)
                correct.Append(text[..length]);
            text = text[length..];
        }
        return correct.ToString();
    }
}
