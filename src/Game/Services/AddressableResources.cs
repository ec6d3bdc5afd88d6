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

    /// <summary>Loads in a later frame. The handle is empty for a path that leads nowhere.</summary>
    public static AssetHandle<T> LoadAsync<T>(string path) where T : class => Assets.LoadAsync<T>(path);

    public static AssetHandle<T> LoadAssetAsync<T>(string path) where T : class => LoadAsync<T>(path + ".asset");

    public static AssetHandle<SceneObject> LoadPrefabAsync(string path) => LoadAsync<SceneObject>(path + ".prefab");

    public static List<T> LoadAssets<T>(string key) where T : class => Assets.LoadFolder<T>(key);

    /// <summary>What an entity loads only when it is needed; null when it names nothing.</summary>
    public static T? LoadLazily<T>(AssetReference<T>? reference) where T : class
    {
        if (reference is { IsLoaded: false })
            CheckResource(reference.Key);
        return reference?.Asset;
    }

    /// <summary>Comes before every lazy load, and asks for nothing: the place for a breakpoint that finds who loads what.</summary>
    public static void CheckResource(string runtimeKey) { }

    public static bool IsKeyValid(string key) => Assets.Has(key);

    /// <summary>The content's own spelling; null for a path that leads nowhere.</summary>
    public static string? CorrectPath(string path) => Assets.CorrectKey(path);

    /// <summary>The bytes that are still to be fetched: none, also for a path that leads nowhere.</summary>
    public static long GetDownloadSize(string path) => 0;

    /// <summary>Everything that the entity's looks are made of is on the device.</summary>
    public static bool IsDownloaded(Entity entity)
    {
        keys_cache.Clear();
        GetDownloadDependencies(entity, keys_cache);
        return keys_cache.TrueForAll(static key => GetDownloadSize(key) == 0);
    }

    [Lasting] static readonly List<string> keys_cache = [];

    /// <summary>Adds the paths of all that the entity loads only when it is needed.</summary>
    public static void GetDownloadDependencies(Entity entity, List<string> keys)
    {
        if (entity.Match(out PrefabLazyLoad prefab) && prefab.RuntimeKey is { } look)
            keys.Add(look + ".prefab");
        if (entity.Match(out BuildingPrefabLazyLoad building) && building.RuntimeKey is { } levels)
            keys.Add(levels + ".asset");
        if (entity.Match(out GuiImageLazyLoad image) && image.RuntimeKey is { } icon)
            keys.Add(icon);
        if (entity.Match(out GuiAtlasImageLazyLoad portrait) && portrait.RuntimeKey is { } face)
            keys.Add(face);
    }
}
