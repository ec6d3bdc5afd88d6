namespace Engine;

/// <summary>Every sprite of the atlases by its key, "folder/name", which may also be written "folder[name]".</summary>
public static class Sprites
{
    static readonly Dictionary<string, Sprite> _sprites = new(StringComparer.OrdinalIgnoreCase);

    public static IEnumerable<Sprite> All => _sprites.Values;

    public static Sprite? Find(string key) =>
        _sprites.GetValueOrDefault(key.EndsWith(']') && key.LastIndexOf('[') is > 0 and var open ? $"{key[..open]}/{key[(open + 1)..^1]}" : key);

    public static void Add(Sprite sprite)
    {
        _sprites[sprite.Name] = sprite;
        Emoji.Forget();
    }

    public static void Clear()
    {
        _sprites.Clear();
        Emoji.Forget();
    }

    /// <summary>Lets go of the pictures that were loaded from that <see cref="Time.SinceStartup"/> on. One that is drawn again comes back.</summary>
    public static void UnloadSince(double time) => AtlasPage.UnloadSince(time);

    /// <summary>A whole new scene is about to be seen, so its pictures are read side by side.</summary>
    public static void ExpectMany() => AtlasPage.ExpectMany();

    /// <summary>A dialog that is still fading in will be gone within that time, so the pictures that it lacks needn't come.</summary>
    public static void GiveUpLate(double seconds) => AtlasPage.GiveUpLate(seconds);
}
