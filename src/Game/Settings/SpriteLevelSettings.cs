using System.Numerics;

namespace VazuZududuv;

/// <summary>What an object looks like at each stage of its construction and at each level.</summary>
public class SpriteLevelSettings : DataAsset
{
    /// <summary>What stands by while a resource is being produced.</summary>
    public class ResourceAndSprites : IFieldGroup
    {
        [Field] public ResourceSettings? Resource;
        [Field] public SceneObject[] SessionPrefabs = [];
    }

    [Field] GameObjectLazyLoad[] _buildPrefabsLazy = [];
    [Field] GameObjectLazyLoad[] _upgradePrefabsLazy = [default];
    [Field] List<ResourceAndSprites> _sessionPrefabs = [];
    [Field] Sprite?[] _buildIcons = [];
    [Field] Sprite?[] _icons = [null];
    [Field] Vector2 _dustPositions;
    [Field] public float DustScale = 1;
    [Field] public bool NoBuildingPlanks;

    /// <summary>The building's templates, one for each stage of its construction.</summary>
    public GameObjectLazyLoad[] BuildPrefabs => _buildPrefabsLazy;

    /// <summary>One for each level. The last also serves all higher ones.</summary>
    public GameObjectLazyLoad[] UpgradePrefabs => _upgradePrefabsLazy;
    public IReadOnlyList<ResourceAndSprites> SessionPrefabs => _sessionPrefabs;
    public Sprite?[] BuildIcons => _buildIcons;
    public Sprite?[] Icons => _icons;
    public Vector2 DustPositions => _dustPositions;
    public int Length => _icons.Length;

    /// <summary>What stands by while that resource is being produced; null when nothing does.</summary>
    public SceneObject[]? GetPrefabForResource(string resource)
    {
        if (Game.BalanceManager.ResourcesBalance.GetDescription(resource) is { } description)
            foreach (var session in _sessionPrefabs)
                if (session.Resource?.Guid == description.AssetGuid)
                    return session.SessionPrefabs;
        return null;
    }
}
