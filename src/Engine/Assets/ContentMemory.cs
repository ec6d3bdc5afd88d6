namespace Engine;

/// <summary>
/// Keeps what was parsed of the content, for a process that starts the game again and again, as the tests do. Everybody
/// gets the same object, so nobody may change it. In play it is off: little is read twice there, and it would take memory.
/// </summary>
public static class ContentMemory
{
    static Dictionary<(Delegate Reader, string Source), object>? _kept;

    internal static void SwitchOn() => _kept ??= [];

    /// <summary>Only the program's own content is known to stay as it is.</summary>
    public static T OfFile<T>(string path, Func<string, T> read) where T : class =>
        _kept != null && path.StartsWith(ContentFolder.OwnPath, StringComparison.Ordinal) ? Of(path, read) : read(path);

    /// <param name="parse">Its result must follow from the text alone. What it throws is not kept.</param>
    public static T Of<T>(string text, Func<string, T> parse) where T : class
    {
        if (_kept == null)
            return parse(text);
        lock (_kept)
        {
            if (!_kept.TryGetValue((parse, text), out var parsed))
                _kept[(parse, text)] = parsed = parse(text);
            return (T)parsed;
        }
    }
}
