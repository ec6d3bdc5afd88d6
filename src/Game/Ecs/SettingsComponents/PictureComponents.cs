using System.Numerics;
using Flow;

namespace VazuZududuv;

// Pictures and templates by key. What they name is loaded when something first needs it.

/// <summary>The template of an object's view.</summary>
public struct PrefabLazyLoad : IFieldObjectSettings
{
    public string? RuntimeKey;
}

/// <summary>The settings that hold a building's views and icons by level.</summary>
public struct BuildingPrefabLazyLoad : IFieldObjectSettings
{
    public string? RuntimeKey;
}

public struct GuiImageLazyLoad
    : IFieldObjectSettings, IResourceSettings, IIslandSettings, IAvatarSettings, ICharacterSettings, IFriendSettings,
        ILibraryItemSettings, IPuzzleSettings
{
    public Vector2 Offset;
    public string? RuntimeKey;
}

/// <summary>A sprite of an atlas.</summary>
public struct GuiAtlasImageLazyLoad : IFieldObjectSettings, IResourceSettings, IIslandSettings, ICharacterSettings
{
    public string? RuntimeKey;
    public Vector2 Offset;

    /// <summary>Percent on top of the full size.</summary>
    public Vector2 ScaleOffset;
}

/// <summary>The pictures on both sides of an event island's window, by key.</summary>
public struct IslandImageSettings : IIslandSettings
{
    public string? LeftBackground;
    public string? RightBackground;
}

/// <summary>The picture of a reward that deserves one of its own, by key.</summary>
public struct SpecialIcon : IFieldObjectSettings
{
    public string? Sprite;
}

/// <summary>The settings of a friend's two portraits.</summary>
public struct FriendCharacter : IFriendSettings
{
    public Settings Normal;
    public Settings Happy;
}

/// <summary>The quest that begins with the island.</summary>
public struct RunQuest : IIslandSettings
{
    public Guid Quest;
}
