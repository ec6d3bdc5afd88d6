using System.Security.Cryptography;
using System.Text;
using Raylib_cs;

namespace ContentBuilder;

/// <summary>Plays every recipe once and keeps the recording; recordings of recipes that didn't change stay.</summary>
sealed class SoundBuilder(string source, string target, Report report)
{
    // Raise it when the same recipe would sound different.
    const string Version = "1";

    static readonly Lock _library = new();

    public void Build()
    {
        Directory.CreateDirectory(target);
        if (!Directory.Exists(source))
            return;
        var recipes = Directory.GetFiles(source, "*.sound");
        SafeFile.KeepOnly(target, "*", recipes.Select(recipe => Path.GetFileNameWithoutExtension(recipe)).ToHashSet());

        // Earlier builds left plain recordings here.
        Array.ForEach(Directory.GetFiles(target, "*.wav"), File.Delete);
        Parallel.ForEach(recipes, Build);
    }

    void Build(string path)
    {
        var recording = Path.Combine(target, Path.GetFileNameWithoutExtension(path) + ".qoa");
        var mark = Path.ChangeExtension(recording, ".hash");
        var text = File.ReadAllText(path);
        var hash = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Version + text)));
        if (File.Exists(recording) && File.Exists(mark) && File.ReadAllText(mark) == hash)
            return;
        try
        {
            var samples = new SoundRecipe(text.Split('\n')).Render();
            Write(recording, samples);
            SafeFile.WriteText(mark, hash);
            report.Count("sounds played");
        }
        catch (Exception exception) when (exception is FormatException or IndexOutOfRangeException)
        {
            report.Broken(path, exception.Message);
        }
    }

    /// <summary>QOA takes a fifth of the room of plain samples, and next to no time to play.</summary>
    static unsafe void Write(string path, short[] samples)
    {
        const int channels = 2;

        // The library tells the format by the extension, with a buffer that all threads share.
        var draft = Path.ChangeExtension(path, ".new.qoa");
        lock (_library)
        {
            Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
            fixed (short* data = samples)
                if (!Raylib.ExportWave(new Wave { SampleCount = (uint)samples.Length / channels, SampleRate = Synth.Rate, SampleSize = 16, Channels = channels, Data = data }, draft))
                    throw new IOException($"{draft} can't be written.");
        }
        File.Move(draft, path, overwrite: true);
    }
}
