namespace ContentBuilder;

/// <summary>Replaces files in one step: a reader finds the old one or the new one, never half of one.</summary>
static class SafeFile
{
    public static void Write(string path, Action<Stream> write)
    {
        var draft = path + ".new";
        using (var stream = new FileStream(draft, FileMode.Create, FileAccess.Write, FileShare.None, 1 << 16))
            write(stream);
        File.Move(draft, path, overwrite: true);
    }

    /// <summary>Deletes the files of a kind whose names, without the extension, are not among the given ones.</summary>
    public static void KeepOnly(string folder, string pattern, IReadOnlySet<string> names)
    {
        foreach (var file in Directory.GetFiles(folder, pattern))
            if (!names.Contains(Path.GetFileNameWithoutExtension(file)))
                File.Delete(file);
    }

    public static void WriteText(string path, string text) => Write(path, stream =>
    {
        using var writer = new StreamWriter(stream);
        writer.Write(text);
    });
}
