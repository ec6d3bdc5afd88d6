using System.Globalization;

namespace ContentBuilder;

/// <summary>
/// One line of a recipe: an instrument and what it does. <c>wood pitch=E5 at=0.1 length=0.4 volume=0.6</c>. Lengths are
/// seconds; the sound dies away towards the end of its length.
/// </summary>
sealed class Voice
{
    static readonly string[] _known =
        ["pitch", "at", "length", "volume", "attack", "low", "high", "tremble", "wobble", "swell", "pan", "sharp"];

    readonly Dictionary<string, string> _settings = [];

    public Voice(string line)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Instrument = words[0];
        foreach (var word in words.Skip(1))
        {
            var equals = word.IndexOf('=');
            if (equals < 0 || !_known.Contains(word[..equals]))
                throw new FormatException($"\"{word}\" means nothing here. Known are: {string.Join(", ", _known)}.");
            _settings[word[..equals]] = word[(equals + 1)..];
        }
    }

    Voice(Voice pattern, Curve pitch, float at, float length, float volume)
    {
        Instrument = pattern.Instrument;
        _settings = pattern._settings;
        (_pitch, _at, _length, _volume) = (pitch, at, length, volume);
    }

    readonly Curve? _pitch;
    readonly float? _at;
    readonly float? _length;
    readonly float? _volume;

    public string Instrument { get; }
    public Curve Pitch => _pitch ?? Curve("pitch", 440);
    public float At => _at ?? Number("at", 0);
    public float Length => _length ?? Number("length", 0.3f);
    public float Volume => _volume ?? Number("volume", 0.5f);
    public float Attack => Number("attack", 0.004f);

    /// <summary>Lets through what is lower, or higher, than this frequency.</summary>
    public Curve Low => Curve("low", 0);
    public Curve High => Curve("high", 0);

    /// <summary>Times a second that the loudness, or the pitch, goes up and down.</summary>
    public float Tremble => Number("tremble", 0);
    public float Wobble => Number("wobble", 0);

    /// <summary>Seconds of a slow rise and fall, as waves have it.</summary>
    public float Swell => Number("swell", 0);

    /// <summary>-1 left, 1 right.</summary>
    public float Pan => Number("pan", 0);

    /// <summary>How much of the higher partials there is.</summary>
    public float Sharp => Number("sharp", 0.5f);

    /// <summary>The same instrument playing a note of a tune.</summary>
    public Voice Play(string note, float at, float length, float volume) => new(this, ContentBuilder.Curve.Parse(note), at, length, volume);

    Curve Curve(string name, float missing) => _settings.TryGetValue(name, out var text) ? ContentBuilder.Curve.Parse(text) : new Curve(missing);

    float Number(string name, float missing) => _settings.TryGetValue(name, out var text) ? float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture) : missing;
}
