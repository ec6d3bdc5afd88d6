using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>
/// Where the letters of a text stand. The text is read once; after that it can be broken into lines for any width and
/// size. Lengths are in em, so that the size matters only at the end.
/// </summary>
sealed class TextLayout
{
    const int MostColors = 8;

    struct Piece
    {
        public int Code;
        public float Advance;

        /// <summary>Where it begins in the text, in characters.</summary>
        public int Start;

        public Sprite? Sprite;

        /// <summary>The number of the colour that a tag gave it; 0 is the text's own.</summary>
        public int Color;

        /// <summary>A space without width follows.</summary>
        public bool HasSeam;
    }

    readonly record struct Line(int Start, int End, float Width);

    readonly List<Piece> _pieces = [];
    readonly List<Line> _lines = [];
    readonly List<Color> _colors = [];
    Font _font = null!;

    /// <summary>The widest line, as of the last <see cref="Break"/>.</summary>
    public float Width { get; private set; }

    /// <summary>A word was too wide for a line, as of the last <see cref="Break"/>.</summary>
    public bool BreaksWords { get; private set; }

    public float Height => _lines.Count * LineHeight;

    float LineHeight => _font.Ascent + _font.Descent;

    /// <summary>Takes a text apart. Without tags everything in it is shown as it stands.</summary>
    public void Read(ReadOnlySpan<char> text, Font font, bool hasTags)
    {
        _font = font;
        _pieces.Clear();
        _colors.Clear();
        _colors.Add(Color.White);
        Span<int> openColors = stackalloc int[MostColors];
        var depth = 0;

        for (var start = 0; !text.IsEmpty;)
        {
            if (hasTags && text[0] == '<' && RichText.TryReadTag(text, out var color, out var length))
            {
                if (color == null)
                    depth = Math.Max(depth - 1, 0);
                else if (depth < MostColors - 1)
                    openColors[++depth] = AddColor(color.Value);
            }
            else if (Emoji.ForSign(text, _font, out length) is { } sprite)
            {
                _pieces.Add(new Piece { Start = start, Sprite = sprite, Advance = SpriteHeight * sprite.Size.X / sprite.Size.Y });
            }
            else
            {
                Rune.DecodeFromUtf16(text, out var rune, out length);
                AddLetter(rune, start, openColors[depth]);
            }
            text = text[length..];
            start += length;
        }
    }

    /// <summary>Sprites in a text are as high as its lines, nearly.</summary>
    float SpriteHeight => _font.Ascent + _font.Descent / 2;

    int AddColor(Color color)
    {
        _colors.Add(color);
        return _colors.Count - 1;
    }

    void AddLetter(Rune rune, int start, int color)
    {
        if (rune.Value == '\u200b' && _pieces.Count > 0)
            CollectionsMarshal.AsSpan(_pieces)[^1].HasSeam = true;
        // Signs that only steer others, such as joiners, have no picture.
        if (rune.Value != '\n' && Rune.GetUnicodeCategory(rune) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark && !_font.Has(rune.Value))
            return;
        var advance = rune.Value == '\n' ? 0 : _font.GetGlyph(rune.Value).Advance;
        if (_pieces.Count > 0)
        {
            ref var last = ref CollectionsMarshal.AsSpan(_pieces)[^1];
            last.Advance += _font.GetKerning(last.Code, rune.Value);
        }
        _pieces.Add(new Piece { Code = rune.Value, Advance = advance, Start = start, Color = color });
    }

    /// <summary>
    /// Breaks the text into lines no wider than this: at spaces, those without width too, and after dashes. Only a word
    /// that is too wide by itself is broken, after a hyphen if it has one.
    /// </summary>
    public void Break(float width)
    {
        _lines.Clear();
        Width = 0;
        BreaksWords = false;
        var pieces = CollectionsMarshal.AsSpan(_pieces);
        var start = 0;
        // How long the line is so far, with and without the spaces at its end.
        var (length, visible) = (0f, 0f);
        // The last place where the line may end.
        var (next, visibleThere) = (0, 0f);

        for (var i = 0; i < pieces.Length; i++)
        {
            var (code, advance) = (pieces[i].Code, pieces[i].Advance);
            if (code == '\n')
            {
                AddLine(start, i, visible);
                start = next = i + 1;
                length = visible = 0;
                continue;
            }
            if (code == ' ')
            {
                length += advance;
                (next, visibleThere) = (i + 1, visible);
                continue;
            }
            if (length + advance > width && i > start)
            {
                if (next <= start)
                {
                    (next, visibleThere) = (i, visible);
                    BreaksWords = true;
                }
                AddLine(start, next, visibleThere);
                // The next line is read anew from its first letter.
                start = next;
                i = start - 1;
                length = visible = 0;
                continue;
            }
            length += advance;
            visible = length;
            var isHyphenOfFirstWord = code == '-' && (next <= start || pieces[next - 1].Code == '-');
            if (isHyphenOfFirstWord || code is '\u2013' or '\u2014' || pieces[i].HasSeam)
                (next, visibleThere) = (i + 1, visible);
        }
        AddLine(start, pieces.Length, visible);
    }

    /// <summary>
    /// Evens out a few lines, so that no word is left alone on the last one. There are as many of them as before, and none is longer.
    /// </summary>
    public void Balance()
    {
        const int mostLines = 6;
        if (_lines.Count is < 2 or > mostLines || BreaksWords)
            return;
        var (count, least, most) = (_lines.Count, Width / 2, Width);
        for (var step = 0; step < 6; step++)
        {
            var middle = (least + most) / 2;
            Break(middle);
            if (_lines.Count > count || BreaksWords)
                least = middle;
            else
                most = middle;
        }
        Break(most);
    }

    void AddLine(int start, int end, float width)
    {
        _lines.Add(new Line(start, end, width));
        Width = Math.Max(Width, width);
    }

    /// <summary>Breaks the text for the largest size, within the limits, at which it fits into the room.</summary>
    public float Fit(Vector2 room, float least, float most, bool wraps)
    {
        if (Fits(most) || least >= most)
            return most;
        if (!wraps)
        {
            var size = Math.Min(room.X / Width, room.Y / Height);
            return Math.Clamp(size, least, most);
        }
        for (var step = 0; step < 7; step++)
        {
            var middle = (least + most) / 2;
            if (Fits(middle))
                least = middle;
            else
                most = middle;
        }
        Fits(least);
        return least;

        bool Fits(float size)
        {
            // A hair more than there is: sizes that were measured from the same text have to fit.
            const float tolerance = 1.0001f;
            Break(wraps ? room.X / size * tolerance : float.PositiveInfinity);
            return !BreaksWords && Width * size <= room.X * tolerance && Height * size <= room.Y * tolerance;
        }
    }

    /// <summary>The rectangle round all lines, as they were last broken.</summary>
    public Rect PlaceIn(Rect room, TextAlignment alignment, float size) =>
        new(StartOf(new Line(0, 0, Width), room, alignment, size), TopOf(room, alignment, size) - Height * size, Width * size, Height * size);

    /// <summary>Where the first line has the left edge of a character; beyond the last one, its end.</summary>
    public float CaretAt(int index, Rect room, TextAlignment alignment, float size)
    {
        var x = StartOf(_lines[0], room, alignment, size);
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(_pieces)[.._lines[0].End])
            if (piece.Start < index)
                x += piece.Advance * size;
        return x;
    }

    /// <summary>The character of the first line whose left edge is nearest; -1 for the end of the line.</summary>
    public int IndexAt(float x, Rect room, TextAlignment alignment, float size)
    {
        var edge = StartOf(_lines[0], room, alignment, size);
        foreach (ref readonly var piece in CollectionsMarshal.AsSpan(_pieces)[.._lines[0].End])
        {
            if (x < edge + piece.Advance * size / 2)
                return piece.Start;
            edge += piece.Advance * size;
        }
        return -1;
    }

    /// <summary>Draws the lines as they were last broken.</summary>
    public void Write(QuadList quads, Material material, Rect room, TextAlignment alignment, float size, in TextLook look)
    {
        if (look.Outline.A > 0 && look.OutlineWidth > 0)
        {
            var outline = look.Outline.WithAlpha(look.Outline.A * look.Color.A);
            if (look.Drop > 0)
                WriteLetters(quads, material, room with { Y = room.Y - look.Drop * size }, alignment, size, outline, look.OutlineWidth / 2);
            WriteLetters(quads, material, room, alignment, size, outline, look.OutlineWidth / 2);
        }
        WriteLetters(quads, material, room, alignment, size, look.Color, 0);
    }

    /// <summary>One layer of letters. A rim above 0 makes them fatter and gives all of them the same colour.</summary>
    void WriteLetters(QuadList quads, Material material, Rect room, TextAlignment alignment, float size, Color color, float rim)
    {
        const float range = FontGlyph.Outside + FontGlyph.Inside;
        // Room for the soft edge, in em; the rest of the picture round a letter would be drawn for nothing.
        const float softness = 0.04f;
        var extra = Vertex.PackExtra((FontGlyph.Outside - rim) / range, 0);
        var cut = Math.Max((int)((FontGlyph.Outside - rim - softness) * FontGlyph.TexelsPerEm), 0);
        var scale = size / FontGlyph.TexelsPerEm;
        var texel = new Vector2(1f / _font.Texture.Width, 1f / _font.Texture.Height);

        var pieces = CollectionsMarshal.AsSpan(_pieces);
        var baseLine = TopOf(room, alignment, size) - _font.Ascent * size;
        foreach (var line in _lines)
        {
            var pen = StartOf(line, room, alignment, size);
            foreach (ref readonly var piece in pieces[line.Start..line.End])
            {
                if (piece.Sprite != null)
                {
                    if (rim == 0)
                        WriteSprite(quads, piece, pen, baseLine, size, color.A);
                }
                else if (_font.GetGlyph(piece.Code) is { Width: > 0 } glyph)
                {
                    var corner = new Vector2(pen, baseLine) + new Vector2(glyph.Left, glyph.Bottom) * size;
                    var place = new Rect(corner.X + cut * scale, corner.Y + cut * scale, (glyph.Width - 2 * cut) * scale, (glyph.Height - 2 * cut) * scale);
                    var uv = new Rect((glyph.X + cut) * texel.X, (glyph.Y + cut) * texel.Y, (glyph.Width - 2 * cut) * texel.X, (glyph.Height - 2 * cut) * texel.Y);
                    var own = rim == 0 && piece.Color > 0 ? _colors[piece.Color] is var tagged ? tagged.WithAlpha(tagged.A * color.A) : color : color;
                    quads.Add(_font.Texture, material, place, uv, own.ToPremultipliedBytes(), extra);
                }
                pen += piece.Advance * size;
            }
            baseLine -= LineHeight * size;
        }
    }

    void WriteSprite(QuadList quads, in Piece piece, float pen, float baseLine, float size, float alpha)
    {
        var place = new Rect(pen, baseLine - _font.Descent / 2 * size, piece.Advance * size, SpriteHeight * size);
        quads.Add(piece.Sprite!.Texture, null, piece.Sprite.PlaceIn(place), piece.Sprite.Uv, Color.White.WithAlpha(alpha).ToPremultipliedBytes());
    }

    float TopOf(Rect room, TextAlignment alignment, float size) => alignment switch
    {
        < TextAlignment.BottomLeft => room.Top,
        < TextAlignment.Left => room.Y + Height * size,
        _ => room.Center.Y + Height * size / 2,
    };

    static float StartOf(Line line, Rect room, TextAlignment alignment, float size) => ((int)alignment & 7) switch
    {
        1 => room.X,
        2 => room.Center.X - line.Width * size / 2,
        _ => room.Right - line.Width * size,
    };
}
