using System.Globalization;

namespace ContentBuilder;

/// <summary>A value that may change while a sound lasts: "440", or "520&gt;300&gt;260" for a way through several.</summary>
readonly struct Curve(params float[] points)
{
    readonly float[] _points = points;

    public float Start => _points[0];

    public float At(float t)
    {
        if (_points.Length == 1)
            return _points[0];
        var place = Math.Clamp(t, 0, 1) * (_points.Length - 1);
        var index = Math.Min((int)place, _points.Length - 2);
        return _points[index] + (_points[index + 1] - _points[index]) * (place - index);
    }

    public static Curve Parse(string text) => new([.. text.Split('>').Select(Pitch)]);

    /// <summary>A number, or a note such as "C4", "F#5", "Bb3" as its frequency.</summary>
    static float Pitch(string text)
    {
        if (float.TryParse(text, CultureInfo.InvariantCulture, out var number))
            return number;
        var step = "C D EF G A B".IndexOf(char.ToUpperInvariant(text[0]));
        if (step < 0 || text.Length < 2 || !int.TryParse(text[^1..], out var octave))
            throw new FormatException($"\"{text}\" is neither a number nor a note.");
        step += text.Contains('#') ? 1 : text.AsSpan(1).Contains('b') ? -1 : 0;
        return 440 * MathF.Pow(2, (step - 9) / 12f + octave - 4);
    }
}
