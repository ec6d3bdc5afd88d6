/*
 * Reads the fonts of a folder, has a distance field drawn for each letter with an outline, packs
 * the pictures into one page and writes an index of measures beside it. The page's name carries a
 * hash of the fonts, and the index begins with that name, so comparing the two tells whether there
 * is work to do. Read collects the letters, Arrange then gives them their places, and only after
 * that can their pictures be put on the page and their glyphs written.
 */
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Engine;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>
/// Turns font files into one page of distance fields and an index with the measures. Nothing happens while the fonts
/// stay the same.
/// </summary>
sealed class FontBuilder(string source, string target, Report report)
{
    const int PageWidth = 2048;

    // Part of the hash: raise it when the same fonts would be written differently.
    const string Version = "4";

    /// <summary>Latin with its extensions, Greek, Cyrillic, Vietnamese, punctuation, currencies, signs.</summary>
    static readonly (int First, int Last)[] _ranges =
        [(0x20, 0x7e), (0xa0, 0x24f), (0x370, 0x3ff), (0x400, 0x52f), (0x1e00, 0x1eff), (0x2010, 0x205f), (0x20a0, 0x20cf), (0x2100, 0x214f), (0x2200, 0x22ff), (0xfffd, 0xfffd)];

    sealed class Letter
    {
        /// <summary>
        /// A field and not a property, since the glyph is a struct whose members Draw and Arrange
        /// set in place.
        /// </summary>
        public FontGlyph Glyph;
        public byte[] Picture = [];
    }

    sealed record Typeface(string Name, float Ascent, float Descent, List<Letter> Letters, List<(uint Pair, short Correction)> Kerning);

    public void Build()
    {
        var files = Directory.GetFiles(source, "*.ttf").Order(StringComparer.Ordinal).ToList();
        var page = $"fonts.{Hash(files)}.page";
        var index = Path.Combine(target, "fonts.index");
        if (File.Exists(index) && PageOf(index) == page)
            return;

        Directory.CreateDirectory(target);
        var typefaces = files.Select(Read).ToList();
        var letters = typefaces.SelectMany(typeface => typeface.Letters).ToList();
        var picture = new Page(PageWidth, Arrange(letters), channels: 1);
        foreach (var letter in letters)
            picture.Put(letter.Glyph.X, letter.Glyph.Y, letter.Glyph.Width, letter.Glyph.Height, letter.Picture);
        // The page goes first, then the index that names it, and old pages are deleted last. A
        // build that breaks off before the index is written leaves the old index with its page,
        // and the next one starts again.
        picture.Write(Path.Combine(target, page));
        SafeFile.Write(index, stream => Write(stream, page, picture, typefaces));

        // Deletes every other page in the folder, so the target must belong to the fonts alone.
        foreach (var old in Directory.EnumerateFiles(target, "*.page"))
            if (Path.GetFileName(old) != page)
                File.Delete(old);
        report.Count("letters drawn", letters.Count);
    }

    static Typeface Read(string path)
    {
        using var typeface = SKTypeface.FromFile(path) ?? throw new FormatException($"{path} is no font.");
        // At this size the outlines come out exactly as they were drawn.
        var em = typeface.UnitsPerEm;
        using var font = new SKFont(typeface, em) { Hinting = SKFontHinting.None, LinearMetrics = true };

        // Codes the font lacks are dropped here, so codes, glyphs, widths and outlines match by
        // position. The ranges ascend and the order is kept below, which leaves the letters sorted
        // by code.
        var codes = _ranges.SelectMany(range => Enumerable.Range(range.First, range.Last - range.First + 1)).Where(code => font.ContainsGlyph(code)).ToArray();
        var glyphs = font.GetGlyphs(codes);
        var widths = font.GetGlyphWidths(glyphs, paint: null);
        var outlines = glyphs.Select(glyph => font.GetGlyphPath(glyph)).ToArray();
        var letters = codes.Select((code, i) => (Code: code, Width: widths[i] / em, Outline: outlines[i]))
            .AsParallel().AsOrdered().Select(letter => Draw(letter.Code, letter.Width, letter.Outline, em)).ToList();

        // The part behind the last hyphen, in lower case: "Some-Bold.ttf" gives "bold". Without a
        // hyphen it is the whole name.
        var name = Path.GetFileNameWithoutExtension(path).Split('-')[^1].ToLowerInvariant();
        // Skia counts the ascent as negative above the baseline, hence the minus sign.
        return new Typeface(name, -font.Metrics.Ascent / em, font.Metrics.Descent / em, letters, Kerning.Of(path, codes));
    }

    static Letter Draw(int code, float advance, SKPath? outline, float em)
    {
        // A letter without an outline, such as the space, keeps only its code and advance; its
        // size stays 0 and its picture empty.
        var letter = new Letter { Glyph = { Code = code, Advance = advance } };
        if (outline is null or { IsEmpty: true })
            return letter;
        // The outline is in font units, em of them to the em, so this scale turns it into texels.
        var field = new DistanceField(outline, FontGlyph.TexelsPerEm / em);
        var bounds = field.Bounds;
        letter.Glyph.Left = (float)bounds.X / FontGlyph.TexelsPerEm;
        letter.Glyph.Bottom = (float)bounds.Y / FontGlyph.TexelsPerEm;
        letter.Glyph.Width = (ushort)bounds.Width;
        letter.Glyph.Height = (ushort)bounds.Height;
        letter.Picture = field.Draw();
        return letter;
    }

    /// <summary>Fills the page row by row, the tallest letters first. Returns its height.</summary>
    static int Arrange(List<Letter> letters)
    {
        var (x, y, rowHeight) = (0, 0, 0);
        // With the tallest first, a row's first letter sets its height, and the later ones waste
        // little room below it.
        foreach (var letter in letters.OrderByDescending(letter => letter.Glyph.Height))
        {
            // At x = 2000 a letter 48 wide still fits exactly, while one 60 wide starts a new row.
            if (x + letter.Glyph.Width > PageWidth)
                (x, y, rowHeight) = (0, y + rowHeight, 0);
            letter.Glyph.X = (ushort)x;
            letter.Glyph.Y = (ushort)y;
            x += letter.Glyph.Width;
            rowHeight = Math.Max(rowHeight, letter.Glyph.Height);
        }
        return Page.RoundUp(y + rowHeight);
    }

    /// <summary>
    /// The page with its size and the number of fonts. For each font: name, ascent and descent in em, the letters
    /// by their codes, and the pairs with their corrections.
    /// </summary>
    static void Write(Stream stream, string pageName, Page page, List<Typeface> typefaces)
    {
        // The game's reader depends on this order, and PageOf on the page's name being first.
        using var writer = new BinaryWriter(stream);
        writer.Write(pageName);
        writer.Write(page.Width);
        writer.Write(page.Height);
        writer.Write(typefaces.Count);
        foreach (var typeface in typefaces)
        {
            writer.Write(typeface.Name);
            writer.Write(typeface.Ascent);
            writer.Write(typeface.Descent);
            WriteAll(writer, typeface.Letters.Select(letter => letter.Glyph));
            // Pairs and corrections are two lists of equal length that belong together by
            // position.
            WriteAll(writer, typeface.Kerning.Select(pair => pair.Pair));
            WriteAll(writer, typeface.Kerning.Select(pair => pair.Correction));
        }
    }

    static void WriteAll<T>(BinaryWriter writer, IEnumerable<T> values) where T : struct
    {
        var array = values.ToArray();
        writer.Write(array.Length);
        // Copies the values as they lie in memory, so the fields of FontGlyph and their order are
        // part of the file's format. Changing them calls for a new Version.
        writer.Write(MemoryMarshal.AsBytes<T>(array));
    }

    static string PageOf(string index)
    {
        using var reader = new BinaryReader(File.OpenRead(index));
        return reader.ReadString();
    }

    static string Hash(List<string> files)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        // Version counts as content, so raising it renames the page and forces a rebuild with
        // unchanged fonts.
        hash.AppendData(Encoding.UTF8.GetBytes(Version));
        foreach (var file in files)
            hash.AppendData(File.ReadAllBytes(file));
        return Convert.ToHexStringLower(hash.GetHashAndReset())[..12];
    }
}
