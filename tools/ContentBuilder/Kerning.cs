using HarfBuzzSharp;

namespace ContentBuilder;

/// <summary>Which pairs of letters stand closer together or farther apart than their widths say.</summary>
static class Kerning
{
    // Joined and contextual forms would change more than the distance.
    static readonly Feature[] _features = [.. new[] { "liga", "clig", "calt", "ccmp" }.Select(name => new Feature(Tag.Parse(name), 0))];

    /// <summary>Each pair as "first code &lt;&lt; 16 | second code" with its correction in thousandths of an em, in order.</summary>
    public static List<(uint Pair, short Correction)> Of(string fontFile, IReadOnlyCollection<int> codes)
    {
        using var blob = Blob.FromFile(fontFile);
        using var face = new Face(blob, 0);
        var found = new HashSet<(uint, short)>();
        // Letters of different scripts don't meet in a word, but punctuation and digits stand beside all of them.
        foreach (var script in codes.GroupBy(ScriptOf).Where(group => group.Key != Script.Common))
        {
            var letters = codes.Where(code => ScriptOf(code) is var other && (other == script.Key || other == Script.Common)).ToList();
            found.UnionWith(letters.AsParallel().SelectMany(first => WithFirst(face, first, letters)));
        }
        return [.. found.Order()];
    }

    enum Script { Common, Latin, Greek, Cyrillic }

    static Script ScriptOf(int code) => code switch
    {
        >= 0x400 and < 0x530 => Script.Cyrillic,
        >= 0x370 and < 0x400 => Script.Greek,
        >= 'A' and <= 'Z' or >= 'a' and <= 'z' or >= 0xc0 and < 0x370 or >= 0x1e00 and < 0x1f00 => Script.Latin,
        _ => Script.Common,
    };

    /// <summary>Sets the letter before each of the others in one long line, "AAABACAD...", and looks where it got narrower.</summary>
    static IEnumerable<(uint, short)> WithFirst(Face face, int first, List<int> letters)
    {
        using var font = new Font(face);
        font.SetScale(1000, 1000);
        using var line = new HarfBuzzSharp.Buffer();
        line.AddUtf16(string.Concat(letters.Select(letter => $"{(char)first}{(char)letter}")));
        line.GuessSegmentProperties();
        font.Shape(line, _features);

        if (line.Length != letters.Count * 2)
            throw new FormatException($"The letter {first:x4} joins with others.");
        var width = font.GetHorizontalGlyphAdvance(line.GlyphInfos[0].Codepoint);
        var places = line.GlyphPositions;
        for (var i = 0; i < letters.Count; i++)
            if (places[i * 2].XAdvance - width is var correction and not 0)
                yield return ((uint)first << 16 | (uint)letters[i], (short)correction);
    }
}
