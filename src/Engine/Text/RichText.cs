namespace Engine;

/// <summary>The tags that colour parts of a text: <c>&lt;#8BC94D&gt;</c> or <c>&lt;color=#8BC94D&gt;</c> up to <c>&lt;/color&gt;</c>.</summary>
public static class RichText
{
    const string Start = "<color=";
    const string End = "</color>";

    /// <summary>What a player wrote, made fit to stand between tags: a sign without a picture keeps each bracket from beginning one.</summary>
    public static string Plain(string text) => text.Replace("<", "<\u2060");

    /// <summary>
    /// Looks for a tag where the text starts. Its colour is null for the one that ends a colour. Everything else in
    /// pointed brackets is ordinary text.
    /// </summary>
    public static bool TryReadTag(ReadOnlySpan<char> text, out Color? color, out int length)
    {
        color = null;
        length = End.Length;
        if (text.StartsWith(End, StringComparison.OrdinalIgnoreCase))
            return true;

        length = text.IndexOf('>') + 1;
        if (length == 0)
            return false;
        var value = text.StartsWith(Start, StringComparison.OrdinalIgnoreCase) ? text[Start.Length..(length - 1)] : text[1..(length - 1)];
        if (!Color.TryParse(value.Trim('"'), out var read))
            return false;
        color = read;
        return true;
    }
}
