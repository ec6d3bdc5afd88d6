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
    readonly Dictionary<string, float?> _lengths = [];

    public ISoundVoice? Open(string file, bool loops, bool isLong) =>
        (_lengths[file] = _lengths.GetValueOrDefault(file) ?? SoundFile.LengthOf(file)) is { } length ? new Voice(loops ? float.PositiveInfinity : length) : null;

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

/// <summary>The recordings in the content: Ogg Vorbis files.</summary>
static class SoundFile
{
    public const string Extension = ".ogg";

    public static string PathOf(string name) => ContentFolder.PathOf($"sounds/{name}{Extension}");

    /// <summary>The whole file, in memory that never moves.</summary>
    public static byte[] ReadPinned(string name)
    {
        using var file = File.OpenRead(PathOf(name));
        var bytes = GC.AllocateUninitializedArray<byte>((int)file.Length, pinned: true);
        file.ReadExactly(bytes);
        return bytes;
    }

    public static bool Exists(string name) => File.Exists(PathOf(name));

    /// <summary>Seconds, read without decoding it; null when there is no such recording.</summary>
    public static float? LengthOf(string name)
    {
        var path = PathOf(name);
        if (!Exists(name))
        {
            Log.Error($"There is no sound \"{name}\".");
            return null;
        }
        try
        {
            return ReadLength(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Sounds are played in the middle of payments and rewards, which must go on without them.
            Log.Error($"The sound \"{name}\" can't be read: {exception.Message}");
            return null;
        }
    }

    static float? ReadLength(string path)
    {
        // The first page of the file tells the rate, the last one how many samples there are up to its end.
        const int rateAt = 40, countAt = 6, longestPage = 65307;
        using var file = File.OpenRead(path);
        if (file.Length < rateAt + sizeof(int))
            return null;
        Span<byte> bytes = stackalloc byte[(int)Math.Min(file.Length, longestPage)];
        file.ReadExactly(bytes[..(rateAt + sizeof(int))]);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(bytes[rateAt..]);
        file.Position = file.Length - bytes.Length;
        file.ReadExactly(bytes);
        var last = bytes[..^(countAt + sizeof(long))].LastIndexOf("OggS"u8);
        return rate > 0 && last >= 0 ? (float)BinaryPrimitives.ReadInt64LittleEndian(bytes[(last + countAt)..]) / rate : null;
    }
}
