using System.Text;

namespace Engine;

/// <summary>Writes what the program logs into a file of the data folder, so that a player can send it along with a question.</summary>
public static class LogFile
{
    /// <summary>Something that goes wrong in every frame must not fill the disk.</summary>
    const long LongestFile = 16 << 20;

    static StreamWriter? _writer;

    /// <summary>Begins the file anew; the one of the last run is kept beside it.</summary>
    public static void Open(string name)
    {
        var path = DataFolder.PathOf(name);
        try
        {
            if (File.Exists(path))
                File.Move(path, Path.ChangeExtension(path, ".last" + Path.GetExtension(path)), overwrite: true);
            _writer = new StreamWriter(path, append: false, Encoding.UTF8) { AutoFlush = true };
            Log.Written += Write;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"No log can be written: {exception.Message}");
        }
    }

    /// <summary>What this run has written so far.</summary>
    public static string ReadAll()
    {
        if (_writer?.BaseStream is not FileStream file)
            return "";
        using var reader = new StreamReader(new FileStream(file.Name, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
        return reader.ReadToEnd();
    }

    static void Write(string text, string stackTrace, LogKind kind)
    {
        lock (_writer!)
            try
            {
                if (_writer.BaseStream.Length > LongestFile)
                    return;
                _writer.WriteLine($"{DateTime.Now:HH:mm:ss} {kind}: {text}");
                if (kind is LogKind.Error or LogKind.Assertion && stackTrace.Length > 0)
                    _writer.WriteLine(stackTrace);
            }
            catch (IOException)
            {
                // The disk is full, which the log can't tell anybody.
            }
    }
}
