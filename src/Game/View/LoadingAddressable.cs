namespace VazuZududuv;

/// <summary>Brings a template into the loading screen as soon as it is loaded. Nobody waits for it.</summary>
public sealed class LoadingAddressable : Behaviour
{
    [Field] SceneObject? loadingContainer;
    [Field] AssetReference<SceneObject>? loadingPrefab;

    protected override void OnCreated()
    {
        if (loadingPrefab != null)
            AddressableResources.LoadPrefabAsync(loadingPrefab.Key).WhenDone(handle =>
            {
                if (handle.Result is { } template && loadingContainer.Exists())
                    SceneObject.Copy(template, loadingContainer);
            });
    }
}
