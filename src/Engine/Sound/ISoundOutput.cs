using System.Buffers.Binary;

namespace Engine;

/// <summary>Where sound goes: a device, or nowhere.</summary>
interface ISoundOutput
{
    /// <summary>A new voice for a recording; null when it can't be played.</summary>
    ISoundVoice? Open(string file, bool loops, bool isLong);
}

interface ISoundVoice
{
    bool IsPlaying { get; }
    float Volume { set; }
    float Pitch { set; }
    void Play();
    void Pause();
    void Resume();
    void Stop();
    void Step(float seconds);
}

/// <summary>Plays nothing, but takes as long over it as the real thing.</summary>
sealed class SilentOutput : ISoundOutput
{
    public ISoundVoice? Open(string file, bool loops, bool isLong) =>
        SoundFile.LengthOf(file) is { } length ? new Voice(loops ? float.PositiveInfinity : length) : null;

    sealed class Voice(float length) : ISoundVoice
    {
        float _left;

        public bool IsPlaying => _left > 0;
        public float Volume { set { } }
        public float Pitch { set { } }
        public void Play() => _left = length;
        public void Pause() { }
        public void Resume() { }
        public void Stop() => _left = 0;
        public void Step(float seconds) => _left -= seconds;
    }
}

/// <summary>The recordings in the content: QOA files.</summary>
static class SoundFile
{
    public static string PathOf(string name) => ContentFolder.PathOf($"sounds/{name}.qoa");

    public static bool Exists(string name) => File.Exists(PathOf(name));

    /// <summary>Seconds, read from the header; null when there is no such recording.</summary>
    public static float? LengthOf(string name)
    {
        var path = PathOf(name);
        if (!Exists(name))
        {
            Log.Error($"There is no sound \"{name}\".");
            return null;
        }

        // "qoaf" and the number of samples; then the first frame begins, with a byte for the channels and three for the rate.
        Span<byte> head = stackalloc byte[12];
        using var file = File.OpenRead(path);
        if (file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) < head.Length)
            return null;
        var rate = BinaryPrimitives.ReadInt32BigEndian(head[8..]) & 0xffffff;
        return rate > 0 ? (float)BinaryPrimitives.ReadUInt32BigEndian(head[4..]) / rate : null;
    }
}
