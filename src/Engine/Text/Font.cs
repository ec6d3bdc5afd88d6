using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A typeface in one weight, for every size. All fonts share one texture, which shows for each point how far the letter's
/// edge is.
/// </summary>
public sealed class Font : Living
{
    /// <summary>Stands for letters that neither the font nor its fallbacks have.</summary>
    const int Unknown = 0xfffd;

    static Dictionary<string, Font>? _fonts;

    readonly FontGlyph[] _glyphs;
    readonly ushort[] _places;
    readonly uint[] _pairs;
    readonly short[] _corrections;

    Font(BinaryReader reader, Texture texture)
    {
        Texture = texture;
        Name = reader.ReadString();
        Ascent = reader.ReadSingle();
        Descent = reader.ReadSingle();
        _glyphs = ReadAll<FontGlyph>(reader);
        _pairs = ReadAll<uint>(reader);
        _corrections = ReadAll<short>(reader);

        _places = new ushort[_glyphs[^1].Code + 1];
        for (var i = 0; i < _glyphs.Length; i++)
            _places[_glyphs[i].Code] = (ushort)(i + 1);
    }

    /// <summary>For text that names no font.</summary>
    public static Font Default => All["black"];

    /// <summary>"black" for everything short, "bold" for long text.</summary>
    public static Font? Find(string name) => All.GetValueOrDefault(name);

    public string Name { get; }

    /// <summary>How far a line reaches above and below its base line, in em.</summary>
    public float Ascent { get; }
    public float Descent { get; }

    /// <summary>Asked, in this order, for letters that the font lacks.</summary>
    public List<Font> Fallbacks { get; } = [];

    internal Texture Texture { get; }

    /// <summary>The font, or one of its fallbacks, can show the code point.</summary>
    public bool Has(int code)
    {
        if (HasOwn(code))
            return true;
        foreach (var fallback in Fallbacks)
            if (fallback.HasOwn(code))
                return true;
        return false;
    }

    /// <summary>The letter, from the first font that has it; else the sign for an unknown one.</summary>
    internal ref readonly FontGlyph GetGlyph(int code)
    {
        if (!HasOwn(code))
        {
            foreach (var fallback in Fallbacks)
                if (fallback.HasOwn(code))
                    return ref fallback.GetGlyph(code);
            code = Unknown;
        }
        return ref _glyphs[_places[code] - 1];
    }

    /// <summary>How much nearer to the first letter the second one stands than usual, in em; mostly below 0.</summary>
    internal float GetKerning(int first, int second)
    {
        if ((first | second) > ushort.MaxValue)
            return 0;
        var place = Array.BinarySearch(_pairs, (uint)first << 16 | (uint)second);
        return place < 0 ? 0 : _corrections[place] / 1000f;
    }

    bool HasOwn(int code) => (uint)code < _places.Length && _places[code] != 0;

    static Dictionary<string, Font> All
    {
        get
        {
            try
            {
                return _fonts ??= ReadFile();
            }
            catch (Exception exception) when (exception is IOException or OverflowException or IndexOutOfRangeException)
            {
                throw new InvalidDataException("The game's fonts can't be read. It has to be built or installed again.", exception);
            }
        }
    }

    /// <summary>Fonts belong to the program, whatever other content a test looks at.</summary>
    static Dictionary<string, Font> ReadFile()
    {
        var folder = Path.Combine(ContentFolder.OwnPath, "fonts");
        using var reader = new BinaryReader(File.OpenRead(Path.Combine(folder, "fonts.index")));
        var texture = new AtlasPage(Path.Combine(folder, reader.ReadString()), reader.ReadInt32(), reader.ReadInt32());
        var fonts = new Dictionary<string, Font>(StringComparer.OrdinalIgnoreCase);
        for (var count = reader.ReadInt32(); count > 0; count--)
        {
            var font = new Font(reader, texture);
            fonts.Add(font.Name, font);
        }
        return fonts;
    }

    static T[] ReadAll<T>(BinaryReader reader) where T : struct
    {
        var values = new T[reader.ReadInt32()];
        reader.BaseStream.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
        return values;
    }
}
