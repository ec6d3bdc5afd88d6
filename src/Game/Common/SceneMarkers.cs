namespace VazuZududuv;

// Marks that whoever lays out a scene puts on its objects.

/// <summary>A canvas that stays where it is while the others follow the camera.</summary>
public sealed class CanvasIgnoreScale : Behaviour;

/// <summary>Serves only to lay out a scene, and removes itself in the game.</summary>
public class DestroyableEditorComponent : Behaviour
{
    protected override void OnCreated() => Destroy();
}

/// <summary>A picture that shows an object's place while a scene is laid out, and that the player never sees.</summary>
public sealed class EditorFieldObjectIcon : Behaviour
{
    protected override void OnCreated()
    {
        Object.LocalScale = default;
        Object.Get<SpriteRenderer>()?.Sprite = Game.Settings.Sprites.TransparentPixel;
    }
}

// The game reads none of the following.

public sealed class EditorPrefab : Behaviour
{
    [Field] public AssetReference<SceneObject>? prefabReference;
}

public sealed class ObjectOfferGiver : Behaviour
{
    [Field] public string OfferId = "";
}

public sealed class ObjectQuestRequirement : Behaviour
{
    [Field] public QuestSettings? Quest;
}

public sealed class Tag : Behaviour
{
    [Field] public string TagName = "";
}

public sealed class ZoneTag : Behaviour
{
    [Field] public ZoneType Type;
}

public sealed class InitialLevel : Behaviour
{
    [Field] public int Level = 1;
}

public sealed class InitialBuildStage : Behaviour;

public sealed class BombInspector : Behaviour;
