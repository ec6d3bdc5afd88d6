using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>
/// Everything in the content by its key. Object templates have keys like "Dialogs/Exception.prefab", data assets like
/// "Settings/sounds.asset", sprites like "icons/wood". Letter case and the kind of slash don't matter.
/// </summary>
public static class Assets
{
    /// <param name="Path">None for a template that is made from a picture.</param>
    sealed record Entry(string Key, string? Path);

    sealed class Loaded(object value)
    {
        public readonly object Value = value;
        public int Holders;

        /// <summary>Handed out without a handle, so nobody can tell when it is no longer needed.</summary>
        public bool IsKept;
    }

    static readonly Dictionary<string, Entry> _catalogue = new(StringComparer.OrdinalIgnoreCase);
    static readonly Dictionary<string, Loaded> _loaded = new(StringComparer.OrdinalIgnoreCase);
    static readonly List<AssetLoad> _waiting = [];

    /// <summary>Keys that are being read, or whose files can't be: those are reported once.</summary>
    static readonly HashSet<string> _unreadable = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Folders of files that the game reads as they are. Their keys begin with the folder and have no ending.</summary>
    static readonly string[] _textFolders = ["balance", "maps", "passability"];

    /// <summary>Which files become assets, and how: folder in the content, file ending, ending of the key, reader.</summary>
    static readonly List<(string Folder, string Extension, string KeyExtension, Func<string, string, object?> Read)> _kinds =
    [
        ("templates", ".xml", ".prefab", TemplateReader.Read),
        ("settings", ".json", ".asset", DataReader.Read),
    ];

    static readonly Dictionary<string, string> _texts = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>All keys of files, in a stable order: "Tutorials/9" comes before "Tutorials/10".</summary>
    public static IEnumerable<string> Keys => KeysStartingWith("");

    public static IEnumerable<string> KeysStartingWith(string start) =>
        _catalogue.Values.Select(entry => entry.Key).Where(key => key.StartsWith(start, StringComparison.OrdinalIgnoreCase)).Order(NaturalOrder.Instance);

    /// <summary>Lists what there is. Nothing is read until somebody asks for it.</summary>
    public static void Open()
    {
        Close();
        Atlas.OpenAll();
        Texts.Open();
        foreach (var (folder, extension, keyExtension, _) in _kinds)
        {
            var root = ContentFolder.PathOf(folder);
            if (!Directory.Exists(root))
                continue;
            foreach (var path in ContentMemory.OfFile(root, static root => Directory.GetFiles(root, "*", SearchOption.AllDirectories)))
            {
                if (!path.EndsWith(extension, StringComparison.Ordinal))
                    continue;
                var key = Normal(path[(root.Length + 1)..^extension.Length]) + keyExtension;
                _catalogue[key] = new Entry(key, path);
            }
        }
        foreach (var folder in _textFolders)
            if (ContentFolder.PathOf(folder) is var root && Directory.Exists(root))
                foreach (var path in Directory.EnumerateFiles(root))
                    _texts[folder + "/" + Path.GetFileNameWithoutExtension(path)] = path;
    }

    /// <summary>Forgets everything that was loaded.</summary>
    public static void Close()
    {
        _catalogue.Clear();
        _loaded.Clear();
        _unreadable.Clear();
        _texts.Clear();
        _waiting.Clear();
        Styles.Forget();
    }

    /// <summary>The text of a file such as "Balance/resources" or "Maps/save"; null when there is none.</summary>
    public static string? ReadText(string key) => PathOfText(key) is { } path ? ContentMemory.OfFile(path, File.ReadAllText) : null;

    /// <summary>Where such a text stands on disk, to name it in reports.</summary>
    public static string? PathOfText(string key) => _texts.GetValueOrDefault(Normal(key));

    public static bool Has(string key) => TryFind(key, out _) || Sprites.Find(key) != null;

    /// <summary>The catalogue's own spelling of a key; null when there is no such file.</summary>
    public static string? CorrectKey(string key) => TryFind(key, out var entry) ? entry.Key : null;

    /// <summary>Where the file stands on disk; null when there is no such file.</summary>
    public static string? PathOf(string key) => TryFind(key, out var entry) ? entry.Path : null;

    /// <summary>The asset, loaded within this call and kept; null when the key is unknown or leads to something else.</summary>
    public static T? Load<T>(string key) where T : class
    {
        if (typeof(T) == typeof(Sprite))
            return Sprites.Find(key) as T;
        if (Fetch(key) is not { } loaded)
            return null;
        loaded.IsKept = true;
        return As<T>(loaded.Value);
    }

    /// <summary>Loads in a later frame, to be released by the holder. An unknown key gives the empty handle.</summary>
    public static AssetHandle<T> LoadAsync<T>(string key) where T : class
    {
        if (!Has(key))
            return default;
        var load = new AssetLoad(key, typeof(T) == typeof(Sprite) ? Sprites.Find : Hold);
        _waiting.Add(load);
        return new AssetHandle<T>(load);
    }

    static object? Hold(string key)
    {
        if (Fetch(key) is not { } loaded)
            return null;
        loaded.Holders++;
        return loaded.Value;
    }

    /// <summary>A behaviour type stands for the template that has it at its root.</summary>
    internal static T? As<T>(object? asset) where T : class => asset as T ?? (asset as SceneObject)?.Get<T>();

    /// <summary>Every asset whose key starts with the folder, by the numbers and names in their keys.</summary>
    public static List<T> LoadFolder<T>(string folder) where T : class
    {
        var start = Normal(folder).TrimEnd('/') + "/";
        return [.. KeysStartingWith(start).Select(Load<T>).OfType<T>()];
    }

    /// <summary>One load a frame, so that a long list of them never holds up the picture.</summary>
    internal static void Step()
    {
        while (_waiting.Count > 0)
        {
            var next = _waiting[0];
            _waiting.RemoveAt(0);
            if (next.IsDone)
                continue;
            next.Finish();
            return;
        }
    }

    internal static void Unload(string key)
    {
        if (TryFind(key, out var entry) && _loaded.TryGetValue(entry.Key, out var loaded) && --loaded.Holders <= 0 && !loaded.IsKept)
            _loaded.Remove(entry.Key);
    }

    static Loaded? Fetch(string key)
    {
        if (!TryFind(key, out var entry))
            return null;
        if (_loaded.TryGetValue(entry.Key, out var loaded))
            return loaded;

        // Whoever asks for what is being read right now is part of it.
        if (!_unreadable.Add(entry.Key) || Read(entry) is not { } value)
            return null;
        _unreadable.Remove(entry.Key);
        return _loaded[entry.Key] = new Loaded(value);
    }

    static object? Read(Entry entry)
    {
        try
        {
            return entry.Path == null
                ? PictureTemplate.Make(entry.Key)
                : _kinds.First(kind => entry.Key.EndsWith(kind.KeyExtension, StringComparison.OrdinalIgnoreCase)).Read(entry.Key, entry.Path);
        }
        catch (Exception exception)
        {
            ContentProblem.ReportDamage(entry.Path ?? entry.Key, 0, exception.Message);
            return null;
        }
    }

    static bool TryFind(string key, [NotNullWhen(true)] out Entry? entry)
    {
        key = Normal(key);
        if (!_catalogue.TryGetValue(key, out entry) && PictureTemplate.Exists(key))
            entry = new Entry(key, null);
        return entry != null;
    }

    static string Normal(string key) => key.Replace('\\', '/');
}
