namespace ContentBuilder;

/// <summary>Files that the game reads as they were written: texts, templates, shaders, tables.</summary>
static class PlainFiles
{
    /// <summary>Makes the folders in the target equal to those in the source; files gone there go here too.</summary>
    public static void Mirror(string source, string target, params ReadOnlySpan<string> except)
    {
        foreach (var folder in Directory.EnumerateDirectories(source))
            if (!except.Contains(Path.GetFileName(folder)))
                MirrorFolder(folder, Path.Combine(target, Path.GetFileName(folder)));
    }

    static void MirrorFolder(string source, string target)
    {
        Directory.CreateDirectory(target);
        foreach (var folder in Directory.EnumerateDirectories(source))
            MirrorFolder(folder, Path.Combine(target, Path.GetFileName(folder)));
        foreach (var file in Directory.EnumerateFiles(source))
            CopyIfChanged(new FileInfo(file), new FileInfo(Path.Combine(target, Path.GetFileName(file))));

        foreach (var folder in Directory.EnumerateDirectories(target))
            if (!Directory.Exists(Path.Combine(source, Path.GetFileName(folder))))
                Directory.Delete(folder, recursive: true);
        foreach (var file in Directory.EnumerateFiles(target))
            if (!File.Exists(Path.Combine(source, Path.GetFileName(file))))
                File.Delete(file);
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
