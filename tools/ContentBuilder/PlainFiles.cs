namespace ContentBuilder;

/// <summary>Files that the game reads as they were written: texts, templates, shaders, tables.</summary>
static class PlainFiles
{
    /// <summary>Makes the folders in the target equal to those in the source; files gone there go here too.</summary>
    /// <param name="made">Texts that the build has written itself, by their paths in the content. They take the place of files there.</param>
    public static void Mirror(string source, string target, Dictionary<string, string> made, params ReadOnlySpan<string> except)
    {
        var texts = made.ToDictionary(file => Path.GetFullPath(Path.Combine(target, file.Key)), static file => file.Value);
        foreach (var folder in Directory.EnumerateDirectories(source))
        {
            if (except.Contains(Path.GetFileName(folder)))
                continue;
            var copy = Path.Combine(target, Path.GetFileName(folder));
            CopyFolder(folder, copy, texts);
            foreach (var file in Directory.GetFiles(copy, "*", SearchOption.AllDirectories))
                if (!File.Exists(Path.Combine(folder, Path.GetRelativePath(copy, file))) && !texts.ContainsKey(Path.GetFullPath(file)))
                    File.Delete(file);
        }
        foreach (var (path, text) in texts)
            if (!File.Exists(path) || File.ReadAllText(path) != text)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                SafeFile.WriteText(path, text);
            }
    }

    static void CopyFolder(string source, string target, Dictionary<string, string> made)
    {
        Directory.CreateDirectory(target);
        foreach (var folder in Directory.EnumerateDirectories(source))
            CopyFolder(folder, Path.Combine(target, Path.GetFileName(folder)), made);
        foreach (var file in Directory.EnumerateFiles(source))
            if (new FileInfo(Path.Combine(target, Path.GetFileName(file))) is var copy && !made.ContainsKey(copy.FullName))
                CopyIfChanged(new FileInfo(file), copy);
    }

    static void CopyIfChanged(FileInfo from, FileInfo to)
    {
        if (to.Exists && to.Length == from.Length && to.LastWriteTimeUtc == from.LastWriteTimeUtc)
            return;
        SafeFile.Write(to.FullName, stream =>
        {
            using var original = from.OpenRead();
            original.CopyTo(stream);
        });
        File.SetLastWriteTimeUtc(to.FullName, from.LastWriteTimeUtc);
    }
}
