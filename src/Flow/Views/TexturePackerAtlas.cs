using System.Numerics;
using Engine;

namespace Flow;

/// <summary>Names sprites by Guids that stay when the pictures are packed anew.</summary>
public sealed class TexturePackerAtlas : DataAsset
{
    public sealed class Item : IFieldGroup
    {
        [Field] public Guid Guid;
        [Field] public Sprite? Sprite;
    }

    [Field] Item[] sprites = [];

    Dictionary<Guid, Sprite?>? byGuid;

    public Sprite? Find(SerializableGuid guid)
    {
        if (byGuid == null)
        {
            byGuid = [];
            foreach (var item in sprites)
                byGuid[item.Guid] = item.Sprite;
        }
        return byGuid.GetValueOrDefault(guid);
    }

    /// <summary>In design pixels; nothing for an unknown sprite.</summary>
    public Vector2 GetSpriteSize(SerializableGuid guid) => Find(guid)?.Size ?? Vector2.Zero;
}

/// <summary>Shows a sprite of such an atlas.</summary>
public sealed class TexturePackerRenderer : SpriteRenderer
{
    [Field] TexturePackerAtlas? atlas;
    [Field] Guid packed;

    protected override void OnCreated()
    {
        if (atlas != null && packed != Guid.Empty)
            SetSprite(atlas, packed);
    }

    /// <summary>An unknown sprite leaves the picture as it was.</summary>
    public void SetSprite(TexturePackerAtlas? atlas, SerializableGuid sprite) => Sprite = atlas?.Find(sprite) ?? Sprite;
}
