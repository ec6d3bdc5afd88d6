namespace Engine;

/// <summary>What every reference has, whatever it leads to.</summary>
public abstract class AssetReference(string key)
{
    public string Key { get; } = key;

    /// <summary>Tells the content check what a field of this type points at.</summary>
    internal static KeyKind? KindOf(Type type) =>
        !type.IsSubclassOf(typeof(AssetReference)) ? null
        : type.GetGenericArguments()[0] is var asset && asset == typeof(Sprite) ? KeyKind.Sprite
        : asset.IsSubclassOf(typeof(DataAsset)) ? KeyKind.Data
        : KeyKind.Template;
}

/// <summary>
/// Names an asset without loading it. The first read loads it within the call; a release lets it go, and the next read
/// loads it again. Keys stand without their ending: "Field/stump", "icons/wood".
/// </summary>
public sealed class AssetReference<T>(string key) : AssetReference(key) where T : class
{
    AssetHandle<T> _handle;

    /// <summary>Something was loaded and not released since.</summary>
    public bool IsLoaded => _handle.Succeeded;

    /// <summary>Null when there is no such asset.</summary>
    public T? Asset
    {
        get
        {
            if (!_handle.IsValid)
                _handle = Assets.LoadAsync<T>(Key + Ending);
            return _handle.WaitForCompletion();
        }
    }

    public void Release() => _handle.Release();

    static string Ending => typeof(T) == typeof(Sprite) ? "" : typeof(T).IsSubclassOf(typeof(DataAsset)) ? ".asset" : ".prefab";
}
