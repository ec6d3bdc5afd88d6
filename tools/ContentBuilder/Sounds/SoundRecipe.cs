using System.Globalization;

namespace ContentBuilder;

/// <summary>
/// A sound in words. Each line is a voice; four lines may come first: <c>length 1.5</c>, <c>room 0.3</c>, <c>loop</c>,
/// and <c>loudness -6</c> for what is six decibels softer than most. A loop is as loud as its voices.
/// A tune has a <c>tempo</c> (beats a minute) and sections: under <c>[name]</c> stand voices, each followed by its
/// bars: <c>wood volume=0.4 | E5 . G5 C6 | D5 . . . |</c>. The signs of a bar share it evenly, "." lets the last note
/// ring, "-" is a rest, "C4+E4" sounds together. <c>play</c> lists the sections in their order.
/// </summary>
sealed class SoundRecipe
{
    const int BeatsInBar = 4;

    /// <summary>Decibels of an effect. A tune has some 28 on average below the loudest there can be, and is to be heard through.</summary>
    const float UsualLoudness = -21;

    readonly List<Voice> _voices = [];
    readonly Dictionary<string, List<(Voice Voice, string[] Bars)>> _sections = [];
    readonly List<string> _order = [];
    float _length;
    float _room = 0.12f;
    float _tempo = 90;
    float _loudness;
    bool _loops;

    public SoundRecipe(IEnumerable<string> lines)
    {
        List<(Voice, string[])>? section = null;
        var number = 0;
        foreach (var raw in lines)
        {
            number++;
            var line = raw.Trim();
            if (line.Length == 0 || line[0] == '#')
                continue;
            try
            {
                if (line[0] == '[')
                    _sections[line.Trim('[', ']')] = section = [];
                else if (TryReadSetting(line))
                    continue;
                else if (section != null && line.IndexOf('|') is > 0 and var bar)
                    section.Add((new Voice(line[..bar]), line[(bar + 1)..].TrimEnd('|', ' ').Split('|')));
                else
                    _voices.Add(new Voice(line));
            }
            catch (FormatException exception)
            {
                throw new FormatException($"line {number}: {exception.Message}");
            }
        }
    }

    bool TryReadSetting(string line)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words is ["length" or "room" or "tempo" or "loudness"])
            throw new FormatException($"\"{words[0]}\" needs a number.");
        switch (words[0])
        {
            case "length": _length = Number(words[1]); break;
            case "room": _room = Number(words[1]); break;
            case "tempo": _tempo = Number(words[1]); break;
            case "loop": _loops = true; break;
            case "loudness": _loudness = Number(words[1]); break;
            case "play": _order.AddRange(words.Skip(1)); break;
            default: return false;
        }
        return true;
    }

    static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    public short[] Render()
    {
        var bar = 60 / _tempo * BeatsInBar;
        var notes = new List<Voice>(_voices);
        var at = 0f;
        foreach (var name in _order)
        {
            if (!_sections.TryGetValue(name, out var section))
                throw new FormatException($"There is no section [{name}].");
            foreach (var (voice, bars) in section)
                AddNotes(notes, voice, bars, at, bar);
            at += section.Max(part => part.Bars.Length) * bar;
        }

        var end = notes.Count == 0 ? 0 : notes.Max(voice => voice.At + voice.Length);
        var synth = new Synth(_length > 0 ? _length : _loops ? at : end + _room, _loops);
        foreach (var note in notes)
            synth.Add(note);
        synth.AddRoom(_room);
        if (!_loops)
        {
            synth.FadeOut();
            synth.Level(UsualLoudness + _loudness);
        }
        return synth.Finish();
    }

    static void AddNotes(List<Voice> notes, Voice voice, string[] bars, float start, float bar)
    {
        for (var i = 0; i < bars.Length; i++)
        {
            var signs = bars[i].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            for (var j = 0; j < signs.Length; j++)
            {
                if (signs[j] is "." or "-")
                    continue;
                var lasts = 1;
                while (j + lasts < signs.Length && signs[j + lasts] == ".")
                    lasts++;

                // Nobody plays like a machine: a hair early or late, a little softer off the beat.
                var hash = (start * 0.31f + i * 0.7549f + j * 0.5698f) % 1;
                var at = start + (i + (float)j / signs.Length) * bar + hash * 0.012f;
                var volume = voice.Volume * (j == 0 ? 1 : 0.82f + hash * 0.12f);
                var length = Math.Max(lasts * bar / signs.Length * 1.15f, voice.Length);
                foreach (var pitch in signs[j].Split('+'))
                    notes.Add(voice.Play(pitch, at, length, volume));
            }
        }
    }
}
