namespace VazuZududuv;

// What a scene is made of that lays out its objects itself. Each view in it is named by the id of its kind.

/// <summary>The laid-out objects and clouds of an island, as a template.</summary>
public sealed class FieldPrefab : Behaviour
{
    [Field] SceneObject? fogContainer;
    [Field] SceneObject? objectsContainer;

    public SceneObject? FogContainer => fogContainer;
    public SceneObject? ObjectsContainer => objectsContainer;
}

/// <summary>What a version of the map adds to the layout, and what it takes away.</summary>
public sealed class VersionContainer : Behaviour
{
    [Field] public int Version;
    [Field] public SceneObject? DestroyObjects;
    [Field] public SceneObject? NewObjects;
}

/// <summary>Moves a laid-out object by whole steps in the drawing order.</summary>
public sealed class EditorSortingOffset : Behaviour
{
    [Field] int offset;

    public int Offset => offset;

    public void SetOffset(int value) => offset = value;
}

/// <summary>Marks the place in a scene where its objects stand.</summary>
public sealed class FieldObjects : Behaviour;

/// <summary>The colour behind the field.</summary>
public sealed class FieldBackground : Behaviour
{
    [Field] Color color;

    protected override void OnEnabled() => Camera.Main?.Background = color;
}

/// <summary>The painted ground that objects are laid out on.</summary>
public sealed class FieldBackgroundEditor : Behaviour
{
    [Field] public TexturePackerRenderer? _background;
    [Field] public SpriteRenderer? _backgroundSprite;
}
