using Engine;

namespace VazuZududuv;

/// <summary>
/// Content by its path, loaded at once. Letter case and the kind of slash don't matter. All of it comes with the game, so
/// nothing ever has to be fetched.
/// </summary>
public static class AddressableResources
{
    /// <summary>Null for a path that leads nowhere; a file that can't be read is named in the log.</summary>
    public static T? Load<T>(string path) where T : class => Assets.Load<T>(path);

    /// <summary>A data asset.</summary>
    public static T? LoadAsset<T>(string path) where T : class => Load<T>(path + ".asset");

    /// <summary>An object template, as its behaviour of that type.</summary>
    public static T? LoadPrefab<T>(string path) where T : class => Load<T>(path + ".prefab");

    public static List<T> LoadAssets<T>(string key) where T : class => Assets.LoadFolder<T>(key);

    public static bool IsKeyValid(string key) => Assets.Has(key);
}
