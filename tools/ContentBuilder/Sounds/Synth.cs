namespace ContentBuilder;

/// <summary>Turns voices into samples. Left and right take turns.</summary>
sealed class Synth
{
    public const int Rate = 32000;

    const float HighestPeak = 1.2f, LastFade = 0.04f;

    readonly float[] _mix;
    readonly bool _loops;

    /// <summary>In a loop, what rings on after the end is heard at the beginning.</summary>
    public Synth(float seconds, bool loops)
    {
        _mix = new float[(int)(seconds * Rate) * 2];
        _loops = loops;
    }

    public void Add(Voice voice)
    {
        var count = (int)(voice.Length * Rate);
        var samples = new float[count];
        Sound(voice, samples);
        Shape(voice, samples);

        var left = voice.Volume * MathF.Sqrt((1 - voice.Pan) / 2) * 1.414f;
        var right = voice.Volume * MathF.Sqrt((1 + voice.Pan) / 2) * 1.414f;
        var start = (int)(voice.At * Rate) * 2;
        for (var i = 0; i < count; i++)
        {
            var at = start + i * 2;
            if (at >= _mix.Length)
            {
                if (!_loops)
                    break;
                at %= _mix.Length;
            }
            _mix[at] += samples[i] * left;
            _mix[at + 1] += samples[i] * right;
        }
    }

    /// <summary>A small bright room: a few echoes of echoes, different in each ear.</summary>
    public void AddRoom(float amount)
    {
        if (amount <= 0)
            return;
        var dry = (float[])_mix.Clone();
        for (var ear = 0; ear < 2; ear++)
            foreach (var delay in (float[])[0.0297f, 0.0371f, 0.0411f, 0.0437f])
            {
                var length = (int)((delay + ear * 0.0007f) * Rate);
                var line = new float[length];
                var dull = 0f;
                // A loop goes round twice, so that its beginning knows its end.
                for (var i = 0; i < dry.Length / 2 * (_loops ? 2 : 1); i++)
                {
                    var at = i * 2 % dry.Length + ear;
                    var old = line[i % length];
                    dull += (old - dull) * 0.55f;
                    line[i % length] = dry[at] + dull * 0.78f;
                    if (!_loops || i >= dry.Length / 2)
                        _mix[at] += old * amount * 0.25f;
                }
            }
    }

    /// <summary>The room still rings a little when the recording ends, which would click.</summary>
    public void FadeOut()
    {
        var length = Math.Min((int)(LastFade * Rate), _mix.Length / 2);
        for (var i = 0; i < length * 2; i++)
            _mix[^(i + 1)] *= (float)(i / 2) / length;
    }

    /// <summary>Makes the whole as loud as that, in decibels, or as loud as its peaks allow.</summary>
    public void Level(float loudness)
    {
        var peak = _mix.Max(MathF.Abs);
        var gain = Math.Min(Loudness.Gain(loudness - Loudness.Measure(_mix)), HighestPeak / peak);
        for (var i = 0; i < _mix.Length; i++)
            _mix[i] *= gain;
    }

    /// <summary>Sixteen bits a sample. Peaks are bent rather than cut.</summary>
    public short[] Finish()
    {
        var samples = new short[_mix.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)(MathF.Tanh(_mix[i]) * 32000);
        return samples;
    }

    // ---- instruments

    static void Sound(Voice voice, float[] samples)
    {
        switch (voice.Instrument)
        {
            case "sine": Partials(voice, samples, [(1, 1, 1)]); break;
            case "wood": Partials(voice, samples, [(1, 1, 1), (3.93f, 0.45f * voice.Sharp, 0.25f), (9.2f, 0.2f * voice.Sharp, 0.1f)]); break;
            case "bell": Partials(voice, samples, [(1, 0.7f, 1), (2, 0.35f, 0.8f), (2.76f, 0.6f * voice.Sharp, 0.55f), (5.4f, 0.4f * voice.Sharp, 0.3f), (8.93f, 0.2f * voice.Sharp, 0.15f)]); break;
            case "flute": Partials(voice, samples, [(1, 1, 1), (2, 0.22f * voice.Sharp, 1), (3, 0.08f * voice.Sharp, 1)]); Noise(samples, 0.012f, 11); break;
            case "pad": Partials(voice, samples, [(1, 0.5f, 1), (1.004f, 0.5f, 1), (2.002f, 0.18f * voice.Sharp, 1), (0.5f, 0.3f, 1)]); break;
            case "reed": Reed(voice, samples); break;
            case "pluck": Pluck(voice, samples); break;
            case "noise": Noise(samples, 1, (int)(voice.At * 1000) + samples.Length); break;
            default: throw new FormatException($"There is no instrument \"{voice.Instrument}\".");
        }
    }

    /// <summary>Sines at multiples of the pitch, each with its loudness and its share of the length.</summary>
    static void Partials(Voice voice, float[] samples, ReadOnlySpan<(float Multiple, float Volume, float Lasts)> partials)
    {
        foreach (var (multiple, volume, lasts) in partials)
        {
            var phase = 0f;
            for (var i = 0; i < samples.Length; i++)
            {
                var t = (float)i / samples.Length;
                phase += Frequency(voice, t, i) * multiple / Rate;
                phase -= MathF.Floor(phase);
                var fade = lasts < 1 ? MathF.Exp(-6.9f * t / lasts + 6.9f * t) : 1;
                samples[i] += MathF.Sin(phase * MathF.Tau) * volume * fade;
            }
        }
    }

    static float Frequency(Voice voice, float t, int i) =>
        voice.Pitch.At(t) * (voice.Wobble > 0 ? 1 + 0.03f * MathF.Sin(i * voice.Wobble * MathF.Tau / Rate) : 1);

    /// <summary>A buzzing throat: animals, horns, creaking planks.</summary>
    static void Reed(Voice voice, float[] samples)
    {
        var phase = 0f;
        for (var i = 0; i < samples.Length; i++)
        {
            phase += Frequency(voice, (float)i / samples.Length, i) / Rate;
            phase -= MathF.Floor(phase);
            samples[i] = phase * 2 - 1;
        }
    }

    /// <summary>A string: a bit of noise that runs round and loses its edge.</summary>
    static void Pluck(Voice voice, float[] samples)
    {
        var period = Rate / voice.Pitch.Start;
        var length = (int)MathF.Ceiling(period + 0.5f);
        var line = new float[length];
        Noise(line, 1, length);
        for (var pass = 0; pass < 3 - (int)(voice.Sharp * 2); pass++)
            for (var i = 0; i < length; i++)
                line[i] = (line[i] + line[(i + 1) % length]) / 2;

        // A string that lies to one side would thump.
        var middle = line.Average();
        for (var i = 0; i < length; i++)
            line[i] -= middle;

        // The line is a whole number of samples long and sounds half a sample shorter; read a little faster, it is in tune.
        var (at, step) = (0, (length - 0.5f) / period);
        var (before, after, between) = (Next(), Next(), 0f);
        for (var i = 0; i < samples.Length; i++, between += step)
        {
            for (; between >= 1; between--)
                (before, after) = (after, Next());
            samples[i] = (before + (after - before) * between) * 1.6f;
        }

        float Next()
        {
            var (value, next) = (line[at], (at + 1) % length);
            line[at] = (value + line[next]) * 0.4985f;
            at = next;
            return value;
        }
    }

    static void Noise(float[] samples, float volume, int seed)
    {
        var state = (uint)seed * 2654435761 + 12345;
        for (var i = 0; i < samples.Length; i++)
        {
            state ^= state << 13;
            state ^= state >> 17;
            state ^= state << 5;
            samples[i] += (state / (float)uint.MaxValue * 2 - 1) * volume;
        }
    }

    // ---- what every instrument shares

    static void Shape(Voice voice, float[] samples)
    {
        var (low1, low2, high) = (0f, 0f, 0f);
        var (filtersLow, filtersHigh) = (voice.Low.Start > 0, voice.High.Start > 0);
        for (var i = 0; i < samples.Length; i++)
        {
            var t = (float)i / samples.Length;
            var value = samples[i];
            if (filtersLow)
            {
                var share = 1 - MathF.Exp(-MathF.Tau * voice.Low.At(t) / Rate);
                low1 += (value - low1) * share;
                low2 += (low1 - low2) * share;
                value = low2;
            }
            if (filtersHigh)
            {
                high += (value - high) * (1 - MathF.Exp(-MathF.Tau * voice.High.At(t) / Rate));
                value -= high;
            }
            if (voice.Tremble > 0)
                value *= 0.65f + 0.35f * MathF.Sin(i * voice.Tremble * MathF.Tau / Rate);
            if (voice.Swell > 0)
            {
                var wave = 0.5f - 0.5f * MathF.Cos(i * MathF.Tau / (voice.Swell * Rate));
                value *= wave * wave;
            }
            samples[i] = value * Envelope(voice, t, (float)i / Rate);
        }
    }

    static float Envelope(Voice voice, float t, float seconds)
    {
        var rise = Math.Min(seconds / Math.Max(voice.Attack, 0.001f), 1);
        var rest = 1 - t;

        // What swells or is blown holds its breath to the end; what is struck dies away.
        return voice.Swell > 0 ? Math.Min(rise, 1)
            : voice.Instrument is "flute" or "pad" or "reed" ? rise * Math.Min(rest * 5, 1)
            : rise * MathF.Exp(-4.6f * t) * Math.Min(rest * 12, 1);
    }
}
