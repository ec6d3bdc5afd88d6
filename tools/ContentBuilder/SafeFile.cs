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

    public static void WriteText(string path, string text) => Write(path, stream =>
    {
        using var writer = new StreamWriter(stream);
        writer.Write(text);
    });
}
