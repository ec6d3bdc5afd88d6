/*
 * Runs the content builder as a process of its own on a small content folder and examines what it
 * prints and builds. Each test writes its sources with Write, calls Build and then points
 * ContentFolder to the result to read it as the game would. Sources, output and cache lie in one
 * temporary folder per test, which Dispose deletes. The sound tests measure the finished
 * recordings through Hear, by length, loudness and pitch.
 */
using System.Diagnostics;
using System.Numerics;

namespace Tests;

public class ContentBuilderTests : StageTest
{
    const string Good = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20"><rect width="40" height="20" fill="#ff0000"/></svg>""";

    readonly string _folder = Directory.CreateTempSubdirectory("kovane-content-").FullName;

    public ContentBuilderTests()
    {
        // Fonts take a while and are none of these tests' business.
        Directory.CreateDirectory(PathOf("built/fonts"));
        foreach (var file in Directory.EnumerateFiles(ContentFolder.PathOf("fonts")))
            File.Copy(file, PathOf("built/fonts/" + Path.GetFileName(file)));
    }

    [Fact]
    public void Only_changes_are_drawn_and_a_broken_picture_is_named_while_the_rest_is_built()
    {
        Write("art/gui/red.svg", Good);
        Write("art/gui/other.svg", Good.Replace("ff0000", "00ff00"));
        // The first 60 characters are just the opening tag, so the picture is never closed.
        Write("art/gui/torn.svg", Good[..60]);
        Write("art/gui/borrower.svg", """<svg viewBox="0 0 8 8"><art src="gui/gone" at="4 8"/></svg>""");
        Write("texts/en.txt", "common/yes = Yes");
        Write("balance/balance.json", "{}");
        Write("rota/jigsaws.json", """{ "pictures": ["gui/red"], "laps": [{ "times": 1, "terms": {} }] }""");

        var output = Build();
        Assert.Contains("torn.svg : warning", output);
        Assert.Contains("borrower.svg : warning", output);
        // Of four pictures, the torn one and the one that borrows a missing picture fail. The
        // build still ends with exit code 0.
        Assert.Contains("pictures drawn: 2", output);

        Write("art/gui/torn.svg", Good.Replace("ff0000", "0000ff"));
        File.Delete(PathOf("content/art/gui/other.svg"));
        File.Delete(PathOf("content/art/gui/borrower.svg"));
        File.Delete(PathOf("content/texts/en.txt"));
        Write("texts/de.txt", "common/yes = Ja");
        // Only the mended picture is drawn; the red one is unchanged and isn't drawn again.
        Assert.Contains("pictures drawn: 1", Build());

        // A game that starts meanwhile must find all of it.
        var jigsaw = new FileInfo(PathOf("built/settings/Puzzles/picture_001.json"));
        var written = jigsaw.LastWriteTimeUtc;
        Assert.Contains("nothing new", Build());
        // FileInfo remembers the time it read first, so without Refresh the comparison would hold
        // even for a rewritten file.
        jigsaw.Refresh();
        Assert.Equal(written, jigsaw.LastWriteTimeUtc);

        ContentFolder.Use(PathOf("built"));
        Assets.Open();
        Assert.Equal(["gui/red", "gui/torn"], Sprites.All.Select(sprite => sprite.Name).Order());
        Assert.Equal("Ja", Texts.GetIn("de", "common/yes"));
        Assert.Equal(["de"], Texts.Languages);

        // Lowest row first, premultiplied, red first.
        var sprite = Sprites.Find("gui/torn")!;
        var pixels = sprite.Texture.ReadLevels().ToArray();
        // The middle of the sprite as a pixel's index: its row times the page's width, plus its
        // column. Each pixel has 4 bytes, and blue must come out as 0, 0, 255, 255.
        var at = (int)(sprite.Uv.Center.Y * sprite.Texture.Height) * sprite.Texture.Width + (int)(sprite.Uv.Center.X * sprite.Texture.Width);
        Assert.Equal([0, 0, 255, 255], pixels[(at * 4)..(at * 4 + 4)]);
    }

    [Fact]
    public void A_mistake_in_the_rota_ends_the_build_and_is_named_with_its_line()
    {
        Write("rota/rota.json", "{\n  \"last\": \"some day\"\n}");
        // Unlike a broken picture, this ends with exit code 1. "last" stands on the second line of
        // the file, hence the 2.
        Assert.Contains("rota.json(2) : warning", Build(exitCode: 1));
    }

    [Fact]
    public void A_compressed_recording_keeps_its_length_and_its_start()
    {
        Write("art/gui/red.svg", Good);
        Write("sounds/knock.sound", "length 2\nloop\nroom 0\nnoise length=0.02 volume=0.5");
        Build();

        ContentFolder.Use(PathOf("built"));
        Assert.Equal(2, SoundFile.LengthOf("knock"));
        var (samples, perSecond) = Hear("knock");
        // perSecond counts the samples of all channels together, so two seconds are 2 * perSecond
        // whatever the number of channels.
        Assert.Equal(2 * perSecond, samples.Length);
        // The noise must be heard within the first hundredth of a second, so packing may not put
        // silence before it.
        Assert.InRange(Array.FindIndex(samples, sample => sample > 500), 0, perSecond / 100);
    }

    [Fact]
    public void Effects_are_levelled_and_end_in_silence()
    {
        Write("art/gui/red.svg", Good);
        Write("sounds/whisper.sound", "flute pitch=A5 length=0.5 volume=0.01");
        Write("sounds/shout.sound", "flute pitch=A5 length=0.5 volume=0.9");
        Write("sounds/murmur.sound", "loudness -12\nflute pitch=A5 length=0.5 volume=0.9");
        Build();

        ContentFolder.Use(PathOf("built"));
        var peaks = Array.ConvertAll(["whisper", "shout", "murmur"], name => Hear(name).Samples.Max(static sample => (float)sample));
        // One is written 90 times as loud as the other, and yet both must come out within a tenth
        // of each other.
        Assert.InRange(peaks[0] / peaks[1], 0.9f, 1.1f);
        // Taken as decibels, -12 makes a factor of about 0.25.
        Assert.InRange(peaks[2] / peaks[1], 0.2f, 0.3f);
        Assert.All(Hear("shout").Samples[^64..], static sample => Assert.InRange(sample, -40, 40));
    }

    [Fact]
    public void Strings_are_in_tune()
    {
        (string Note, double Pitch)[] strings = [("G2", 98), ("C3", 130.813), ("F#3", 184.997), ("E4", 329.628), ("A4", 440), ("D5", 587.33), ("B5", 987.767)];
        Write("art/gui/red.svg", Good);
        foreach (var (note, _) in strings)
            Write($"sounds/{note}.sound", $"room 0\npluck pitch={note} length=1");
        Build();

        ContentFolder.Use(PathOf("built"));
        Assert.All(strings, static s => Assert.InRange(CentsAbove(s.Pitch, s.Note), -1, 1));
    }

    /// <summary>Hundredths of a half tone by which a recording is too high: beside a tone of the right pitch, its own runs ahead.</summary>
    static double CentsAbove(double pitch, string name)
    {
        const int channels = 2;
        const double after = 0.01, lasts = 0.2;
        var (samples, perSecond) = Hear(name);
        var rate = perSecond / channels;
        // The phase gained between two windows 0.01 s apart gives the difference in hertz. A tone
        // of 441 instead of 440 gains 0.01 of a turn, so it is 1 ahead, which makes about 3.9
        // cents. Beyond 50 Hz the phase would wrap round and mislead.
        var ahead = (Compare(after) / Compare(0)).Phase / Math.Tau / after;
        return 1200 * Math.Log2(1 + ahead / pitch);

        Complex Compare(double start)
        {
            var (sum, from, count) = (Complex.Zero, (int)(start * rate), (int)(lasts * rate));
            for (var i = 0; i < count; i++)
            {
                // Softly in and out, so that the other partials don't count.
                var weight = 1 - Math.Cos(Math.Tau * i / count);
                // The comparison tone is counted from the start of the recording, not of the
                // window; otherwise the phases of the two windows couldn't be compared. Only the
                // first channel is read.
                sum += weight * samples[(from + i) * channels] * Complex.FromPolarCoordinates(1, -Math.Tau * pitch * (from + i) / rate);
            }
            return sum;
        }
    }

    static unsafe (short[] Samples, int PerSecond) Hear(string name)
    {
        var wave = Raylib_cs.Raylib.LoadWave(SoundFile.PathOf(name));
        // The samples are copied before UnloadWave frees the memory they lie in. They are read as
        // 16 bits each, with the channels interleaved.
        var samples = new Span<short>(wave.Data, (int)(wave.SampleCount * wave.Channels)).ToArray();
        Raylib_cs.Raylib.UnloadWave(wave);
        return (samples, (int)(wave.SampleRate * wave.Channels));
    }

    string PathOf(string name) => Path.Combine(_folder, name);

    void Write(string name, string text)
    {
        var path = PathOf("content/" + name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    string Build(int exitCode = 0)
    {
        // The builder lies where the tests do, in its own project.
        var output = new DirectoryInfo(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
        // From tests/Tests/bin/configuration/framework, five steps up lead to the root. The
        // builder is taken from the folders with the same configuration and framework, so it has
        // to be built in the same way as the tests.
        var root = output.Parent!.Parent!.Parent!.Parent!.Parent!.FullName;
        var builder = Path.Combine(root, "tools", "ContentBuilder", "bin", output.Parent.Name, output.Name, "ContentBuilder.dll");
        var start = new ProcessStartInfo(Environment.GetEnvironmentVariable("DOTNET_HOST_PATH") ?? "dotnet", [builder, PathOf("content"), PathOf("built"), PathOf("cache")]) { RedirectStandardOutput = true };
        using var process = Process.Start(start)!;
        // The output is read to its end before waiting. The other way round, a builder that fills
        // the pipe would wait for a reader and never exit.
        var text = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        Assert.Equal(exitCode, process.ExitCode);
        return text;
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
