/*
 * Renders sound recipes to Ogg files, each beside a .hash file that tells which recipe text it was
 * made from. The public Build clears out leftovers, then hands the recipes to the private Build in
 * parallel, so that one must touch only its own two files and the shared report.
 */
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>Plays every recipe once and keeps the recording; recordings of recipes that didn't change stay.</summary>
sealed class SoundBuilder(string source, string target, Report report)
{
    // Raise it when the same recipe would sound different.
    const string Version = "3";

    public void Build()
    {
        Directory.CreateDirectory(target);
        if (!Directory.Exists(source))
            return;
        var recipes = Directory.GetFiles(source, "*.sound");
        var names = recipes.Select(Path.GetFileNameWithoutExtension).ToHashSet();
        // Drafts left by a broken-off write go too: "bell.ogg.new" has the extension ".new".
        foreach (var old in Directory.GetFiles(target))
            if (!names.Contains(Path.GetFileNameWithoutExtension(old)) || Path.GetExtension(old) is not (".ogg" or ".hash"))
                File.Delete(old);
        Parallel.ForEach(recipes, Build);
    }

    void Build(string path)
    {
        var recording = Path.Combine(target, Path.GetFileNameWithoutExtension(path) + ".ogg");
        var mark = Path.ChangeExtension(recording, ".hash");
        var text = File.ReadAllText(path);
        var hash = Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Version + text)));
        if (File.Exists(recording) && File.Exists(mark) && File.ReadAllText(mark) == hash)
            return;
        try
        {
            var samples = new SoundRecipe(text.Split('\n')).Render();
            SafeFile.Write(recording, stream => OggFile.Write(stream, samples, Synth.Rate));
            // Written last: if the build stops before this, the old mark no longer matches and the
            // recipe is played again.
            SafeFile.WriteText(mark, hash);
            report.Count("sounds played");
        }
        catch (Exception exception) when (exception is FormatException or IndexOutOfRangeException)
        {
            // The mark stays as it was, so a faulty recipe is tried and reported again in the next
            // build.
            report.Broken(path, exception);
        }
    }
}
