namespace VazuZududuv;

/// <summary>A template that is loaded when it is first needed.</summary>
public struct GameObjectLazyLoad : IFieldGroup
{
    [Field] AssetReference<SceneObject>? settings;

    /// <summary>A pooled object made from the template; null when there is none.</summary>
    public readonly SceneObject? GetInstance(SceneObject? parent) =>
        settings?.Asset is { } template ? Pool.GetInstance(template, parent) : null;
}
