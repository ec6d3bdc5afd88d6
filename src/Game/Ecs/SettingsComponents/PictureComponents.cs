using System.Numerics;

namespace VazuZududuv;

// Pictures and templates by key. What they name is loaded when something first needs it.

/// <summary>The template of an object's view.</summary>
public struct PrefabLazyLoad : IFieldObjectSettings
{
    /// <summary>What has to be let go when the island is left.</summary>
    static readonly HashSet<AssetReference<SceneObject>> Loaded = [];

    [Field] AssetReference<SceneObject>? prefab;
    readonly PrefabView? _given;

    /// <summary>A view that is there already.</summary>
    public PrefabLazyLoad(PrefabView view) => _given = view;

    public readonly string? RuntimeKey => prefab?.Key;

    /// <summary>Null when there is no such template, or it shows nothing of an object on the field.</summary>
    public readonly PrefabView? Template
    {
        get
        {
            if (prefab == null)
                return _given.Exists() ? _given : null;
            if (!prefab.IsLoaded && AddressableResources.LoadLazily(prefab) != null)
                Loaded.Add(prefab);
            return prefab.Asset?.Get<PrefabView>();
        }
    }

    public readonly void Unload()
    {
        if (prefab == null)
            return;
        Loaded.Remove(prefab);
        prefab.Release();
    }

    public static void UnloadAll()
    {
        foreach (var reference in Loaded)
            reference.Release();
        Loaded.Clear();
    }

    public static void Forget() => Loaded.Clear();
}

/// <summary>The settings that hold a building's views and icons by level.</summary>
public struct BuildingPrefabLazyLoad : IFieldObjectSettings
{
    [Field] AssetReference<SpriteLevelSettings>? settings;

    public readonly string? RuntimeKey => settings?.Key;
    public readonly SpriteLevelSettings? Settings => AddressableResources.LoadLazily(settings);

    public readonly void Unload() => settings?.Release();
}

public struct GuiImageLazyLoad
    : IFieldObjectSettings, IResourceSettings, IIslandSettings, IAvatarSettings, ICharacterSettings, IFriendSettings,
        ILibraryItemSettings, IPuzzleSettings
{
    [Field] AssetReference<Sprite>? sprite;

    /// <summary>Where the picture stands in its place.</summary>
    [Field] public Vector2 Offset;

    public readonly string? RuntimeKey => sprite?.Key;
    public readonly Sprite? Sprite => AddressableResources.LoadLazily(sprite);

    public readonly void Unload() => sprite?.Release();
}

/// <summary>A portrait by its name in an atlas, "portraits[pell]", with its place and size among others.</summary>
public struct GuiAtlasImageLazyLoad : IFieldObjectSettings, IResourceSettings, IIslandSettings, ICharacterSettings
{
    [Field] AssetReference<Sprite>? sprite;
    [Field] public Vector2 Offset;

    /// <summary>Percent on top of the full size.</summary>
    [Field] public Vector2 ScaleOffset;

    public readonly string? RuntimeKey => sprite?.Key;
    public readonly Sprite? Sprite => AddressableResources.LoadLazily(sprite);

    /// <param name="atlas">The page that the picture lies on.</param>
    public readonly void GetSpriteAtlasAndSprite(out Texture? atlas, out Sprite? picture)
    {
        picture = Sprite;
        atlas = picture?.Texture;
    }

    public readonly void Unload() => sprite?.Release();
}

/// <summary>The pictures on both sides of an event island's window.</summary>
public struct IslandImageSettings : IIslandSettings
{
    [Field] public Sprite? LeftBackground;
    [Field] public Sprite? RightBackground;
}

/// <summary>The picture of a reward that deserves one of its own.</summary>
public struct SpecialIcon : IFieldObjectSettings
{
    [Field] public Sprite? Sprite;
}

/// <summary>The settings of a friend's two portraits.</summary>
public struct FriendCharacter : IFriendSettings
{
    [Field] public Settings Normal;
    [Field] public Settings Happy;
}

/// <summary>The quest that begins with the island.</summary>
public struct RunQuest : IIslandSettings
{
    [Field] public Guid Quest;
}
