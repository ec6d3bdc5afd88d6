namespace Engine;

/// <summary>
/// Everything the game is given, as files: beside the program when it was published, else where the build put it.
/// </summary>
public static class ContentFolder
{
    static string? _path;
    static string? _ownPath;

    public static string Path => _path ?? OwnPath;

    /// <summary>The program's own content, also while another is in use.</summary>
    internal static string OwnPath => _ownPath ??= Find() ?? throw new DirectoryNotFoundException("There is no folder \"content\" beside the program.");

    /// <summary>The program was moved or unpacked without its content.</summary>
    public static bool IsMissing => (_path ?? _ownPath ?? Find()) == null;

    /// <summary>Looks for the content elsewhere; null goes back to the usual places.</summary>
    public static void Use(string? path) => _path = path;

    public static string PathOf(string name) => System.IO.Path.Combine(Path, name);

    static string? Find()
    {
        var beside = System.IO.Path.Combine(AppContext.BaseDirectory, "content");
        if (Directory.Exists(beside))
            return beside;
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
        {
            var built = System.IO.Path.Combine(at.FullName, "artifacts", "content");
            if (Directory.Exists(built))
                return built;
        }
        return null;
    }
}
