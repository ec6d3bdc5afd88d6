namespace VazuZududuv;

/// <summary>Loads atlases of packed sprites when somebody first asks for them by name, and keeps them.</summary>
public sealed class AddressablesAtlasHelper : SingletonBehaviour<AddressablesAtlasHelper>
{
    readonly Dictionary<string, AssetReference<TexturePackerAtlas>> _atlasReferences = [];
    readonly Dictionary<string, AssetHandle<TexturePackerAtlas>> _loadedAtlas = [];

    /// <summary>The first atlas of a name stays.</summary>
    public void RegisterAtlas(string name, AssetReference<TexturePackerAtlas> atlas) => _atlasReferences.TryAdd(name, atlas);

    // An atlas stays once it is loaded, so a change of world asks for nothing.
    public void Load(string world) { }
    public void Clear(string world) { }
    public void UnloadAtlas(string name) { }

    /// <summary>Hands over the atlas as soon as it is there. After a failure the next request tries again.</summary>
    public void RequestAtlas(string atlasId, Action<TexturePackerAtlas> callback)
    {
        if (!_atlasReferences.TryGetValue(atlasId, out var reference))
            return;
        if (!_loadedAtlas.TryGetValue(atlasId, out var handle) || handle is { IsDone: true, Succeeded: false })
            _loadedAtlas[atlasId] = handle = AddressableResources.LoadAssetAsync<TexturePackerAtlas>(reference.Key);
        handle.WhenDone(loaded =>
        {
            if (loaded.Result is { } atlas)
                callback(atlas);
            else
                Log.Error($"The atlas \"{reference.Key}\" can't be loaded.");
        });
    }
}
