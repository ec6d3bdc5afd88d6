namespace ContentBuilder;

/// <summary>
/// How loud a sound seems: its loudest tenth of a second, without the low notes that ears and small speakers miss. By
/// this all effects are levelled, so that none is drowned by the music or makes anybody jump.
/// </summary>
static class Loudness
{
    const float Stretch = 0.1f;

    /// <summary>
    /// So the measure follows the ear's own curve at the volume of a living room. With 120 it would at that of a concert,
    /// and on a laptop nobody would hear a house being set down.
    /// </summary>
    const float DeafBelow = 250;

    static readonly float _share = 1 - MathF.Exp(-MathF.Tau * DeafBelow / Synth.Rate);

    /// <summary>In decibels. Left and right take turns in the samples.</summary>
    public static float Measure(float[] samples)
    {
        var power = new float[samples.Length / 2];
        for (var ear = 0; ear < 2; ear++)
        {
            var (low1, low2) = (0f, 0f);
            for (var i = 0; i < power.Length; i++)
            {
                var once = samples[i * 2 + ear] - (low1 += (samples[i * 2 + ear] - low1) * _share);
                var twice = once - (low2 += (once - low2) * _share);
                power[i] += twice * twice / 2;
            }
        }

        var length = (int)(Stretch * Synth.Rate);
        var (sum, loudest) = (0.0, 0.0);
        for (var i = 0; i < power.Length; i++)
        {
            sum += power[i] - (i >= length ? power[i - length] : 0);
            loudest = Math.Max(loudest, sum);
        }
        return (float)(10 * Math.Log10(loudest / length + 1e-12));
    }

    /// <summary>What samples are multiplied by to get so many decibels louder.</summary>
    public static float Gain(float decibels) => MathF.Pow(10, decibels / 20);
}
