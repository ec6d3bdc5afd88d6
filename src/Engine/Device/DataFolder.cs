namespace Engine;

/// <summary>
/// The folder where the player's things are kept. Files are replaced in one step and only after the new text has
/// reached the disk, so a crash leaves the old file or the new one, never half of either.
/// </summary>
public static class DataFolder
{
    /// <summary>Ends the name of a file's successor while it is being written.</summary>
    public const string Next = ".tmp";

    /// <summary>Stands between a file's name and the date on which it was kept aside.</summary>
    public const string Aside = ".broken-";

    /// <summary>Stays open for as long as the process lives; the system lets go of it however that ends.</summary>
    static FileStream? _lock;

    public static string Path { get; private set; } = "";

    /// <summary>
    /// Chooses the folder and keeps other processes from claiming it. False when one has done so already: two that save
    /// into one folder would write over each other's progress.
    /// </summary>
    public static bool TryClaim(string path)
    {
        Path = path;
        _lock?.Dispose();
        try
        {
            Directory.CreateDirectory(path);
            _lock = new FileStream(PathOf(".lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // A folder that can't be written is nobody else's, and the game can be played without it.
            return !IsInUse(exception);
        }
    }

    /// <summary>Each system has its own number for a file that somebody else holds.</summary>
    static bool IsInUse(Exception exception) =>
        exception.HResult == (OperatingSystem.IsWindows() ? unchecked((int)0x80070020) : OperatingSystem.IsLinux() ? 11 : 35);

    /// <summary>Chooses the folder and creates it. False, with the reason in the log, when nothing can be written there.</summary>
    public static bool Open(string path)
    {
        Path = path;
        try
        {
            Directory.CreateDirectory(path);
            var probe = System.IO.Path.Combine(path, ".probe");
            File.WriteAllBytes(probe, []);
            File.Delete(probe);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Nothing can be kept in the data folder: {exception.Message}");
            return false;
        }
    }

    /// <summary>The usual place for this user's data on this system, whether or not it exists.</summary>
    public static string DefaultPath(string product) =>
        System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), product);

    public static string PathOf(string name) => System.IO.Path.Combine(Path, name.TrimStart('/', '\\'));

    public static bool Has(string name) => File.Exists(PathOf(name));

    /// <summary>The file's bytes; null when it is missing or can't be read.</summary>
    public static byte[]? Read(string name)
    {
        try
        {
            // Others may write a successor meanwhile; that must not stop this reader, nor the reader them.
            using var stream = new FileStream(PathOf(name), FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
            var bytes = new byte[stream.Length];
            stream.ReadExactly(bytes);
            return bytes;
        }
        catch (Exception exception) when (exception is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"\"{name}\" can't be read: {exception.Message}");
            return null;
        }
    }

    /// <summary>Replaces the whole file. False, with the reason in the log, when the old one had to stay.</summary>
    /// <param name="isSecret">Only this user can read it. Where files have no modes, the user's data folder sees to that.</param>
    public static bool Write(string name, ReadOnlySpan<byte> bytes, bool isSecret = false)
    {
        try
        {
            WriteNext(name, bytes, isSecret);
            TakeNext(name);
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"\"{name}\" can't be written: {exception.Message}");
            Delete(name + Next);
            return false;
        }
    }

    /// <summary>Writes a file that may be lost or cut short, and doesn't wait for the disk.</summary>
    public static void Jot(string name, ReadOnlySpan<byte> bytes)
    {
        try
        {
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(PathOf(name))!);
            File.WriteAllBytes(PathOf(name), bytes);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{name}\" can't be written: {exception.Message}");
        }
    }

    /// <summary>
    /// The first half of replacing a file: writes its successor beside it and waits until the disk has it. Works on any
    /// thread. Throws when there is no room or no permission.
    /// </summary>
    public static void WriteNext(string name, ReadOnlySpan<byte> bytes, bool isSecret = false)
    {
        var path = PathOf(name);
        Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write, Share = FileShare.None };
        if (isSecret && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var stream = new FileStream(path + Next, options);
        stream.Write(bytes);
        stream.Flush(flushToDisk: true);
    }

    /// <summary>The second half: puts the successor into the file's place in one step.</summary>
    /// <param name="oldName">Keeps the old file under this name.</param>
    public static void TakeNext(string name, string? oldName = null)
    {
        var path = PathOf(name);
        for (var left = 20; ; left--)
            try
            {
                if (oldName != null && File.Exists(path))
                    File.Replace(path + Next, path, PathOf(oldName));
                else
                    File.Move(path + Next, path, overwrite: true);
                return;
            }
            catch (Exception exception) when (OperatingSystem.IsWindows() && left > 0 && exception is (IOException or UnauthorizedAccessException) and not FileNotFoundException)
            {
                // A virus scanner looks at every new file, and keeps it from being moved meanwhile.
                Thread.Sleep(25);
            }
    }

    /// <summary>Moves a file that can't be understood out of the way, so that nothing writes over it.</summary>
    public static void KeepAside(string name)
    {
        var path = PathOf(name);
        try
        {
            if (File.Exists(path))
                File.Move(path, $"{path}{Aside}{Time.UtcNow:yyyyMMdd-HHmmss}", overwrite: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"\"{name}\" can't be kept aside: {exception.Message}");
        }
    }

    public static void Delete(string name) => TryDelete(PathOf(name));

    public static void DeleteFolder(string name)
    {
        try
        {
            if (Directory.Exists(PathOf(name)))
                Directory.Delete(PathOf(name), recursive: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The folder \"{name}\" can't be deleted: {exception.Message}");
        }
    }

    /// <summary>The names of the files directly in the folder with this ending, whatever its letter case.</summary>
    public static string[] List(string extension) =>
        Directory.Exists(Path)
            ? [.. Directory.EnumerateFiles(Path).Select(f => System.IO.Path.GetFileName(f)).Where(f => f.EndsWith(extension, StringComparison.OrdinalIgnoreCase)).Order(StringComparer.Ordinal)]
            : [];

    static void TryDelete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A file can't be deleted: {exception.Message}");
        }
    }
}
