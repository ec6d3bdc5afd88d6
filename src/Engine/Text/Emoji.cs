using System.Buffers;
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// Pictures that stand for sequences of characters. Their sprites lie in the atlas "emoji" and are named by the code
/// points in hexadecimal, joined by "-", such as "emoji/1f469-200d-1f33e".
/// </summary>
public static class Emoji
{
    const string Atlas = "emoji/";

    /// <summary>Asks for the coloured form of the sign before it; names of sprites may leave it out.</summary>
    const int AsPicture = 0xfe0f;

    sealed class Node
    {
        public readonly Dictionary<int, Node> Next = [];
        public Sprite? Sprite;
    }

    static Node? _tree;

    /// <summary>The code points of every known emoji.</summary>
    public static IEnumerable<int[]> Sequences
    {
        get
        {
            foreach (var sprite in Sprites.All)
                if (CodesOf(sprite) is { } codes)
                    yield return codes;
        }
    }

    /// <summary>The longest emoji that the text starts with, and how many characters it takes. Null when there is none.</summary>
    public static Sprite? Match(ReadOnlySpan<char> text, out int length)
    {
        length = 0;
        Sprite? found = null;
        var node = _tree ??= BuildTree();
        for (var at = 0; at < text.Length;)
        {
            // Half a pair would be read as U+FFFD, which has a picture.
            if (Rune.DecodeFromUtf16(text[at..], out var rune, out var size) != OperationStatus.Done)
                break;
            if (node.Next.TryGetValue(rune.Value, out var next))
                node = next;
            else if (rune.Value != AsPicture || at == 0)
                break;
            at += size;
            if (node.Sprite != null)
                (found, length) = (node.Sprite, at);
        }
        return found;
    }

    /// <summary>
    /// The picture for the sign that the text starts with: its emoji, or the one of U+FFFD when the font lacks it, too. It takes
    /// the whole sign, with the tones and joined parts that have no picture of their own.
    /// </summary>
    internal static Sprite? ForSign(ReadOnlySpan<char> text, Font font, out int length)
    {
        var sprite = Match(text, out length);
        Rune.DecodeFromUtf16(text, out var rune, out _);
        if (sprite == null && !font.Has(rune.Value) && (Rune.IsLetterOrDigit(rune) || Rune.IsSymbol(rune) || Rune.IsPunctuation(rune) || !rune.IsBmp))
            sprite = Match("\ufffd", out _);
        if (sprite != null)
            length = Math.Max(length, StringInfo.GetNextTextElementLength(text));
        return sprite;
    }

    /// <summary>Whether the whole text is an emoji, or the first part of one.</summary>
    public static bool IsBeginning(ReadOnlySpan<char> text)
    {
        var node = _tree ??= BuildTree();
        foreach (var rune in text.EnumerateRunes())
            if (!node.Next.TryGetValue(rune.Value, out node))
                return false;
        return true;
    }

    /// <summary>Drops what was looked up, because other sprites were loaded.</summary>
    internal static void Forget() => _tree = null;

    static Node BuildTree()
    {
        var root = new Node();
        foreach (var sprite in Sprites.All)
        {
            if (CodesOf(sprite) is not { } codes)
                continue;
            var node = root;
            foreach (var code in codes)
                node = node.Next.TryGetValue(code, out var next) ? next : node.Next[code] = new Node();
            node.Sprite = sprite;
        }
        return root;
    }

    static int[]? CodesOf(Sprite sprite)
    {
        if (!sprite.Name.StartsWith(Atlas, StringComparison.OrdinalIgnoreCase))
            return null;
        var words = sprite.Name[Atlas.Length..].Split('-');
        var codes = new int[words.Length];
        for (var i = 0; i < codes.Length; i++)
            if (!int.TryParse(words[i], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out codes[i]))
                return null;
        return codes;
    }
}
