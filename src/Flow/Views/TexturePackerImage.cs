using System.Numerics;
using Engine;

namespace Flow;

/// <summary>Shows a sprite of a <see cref="TexturePackerAtlas"/> in the interface, where it fills its rectangle.</summary>
public sealed class TexturePackerImage : GuiGraphic
{
    [Field] TexturePackerAtlas? _atlas;
    [Field] Guid packed;

    /// <summary>Without a known sprite nothing is shown.</summary>
    public void SetSprite(TexturePackerAtlas? atlas, SerializableGuid sprite)
    {
        (_atlas, packed) = (atlas, sprite);
        MarkChanged();
    }

    protected override void Describe(QuadList quads)
    {
        if (_atlas?.Find(packed) is not { } sprite)
            return;
        // The pixel that lies on the rectangle's own origin.
        var (rect, scale) = (Gui.Rect, Gui.Rect.Size / sprite.Size);
        _atlas.Describe(sprite, quads, Material, DrawnColor, new Vector2(-rect.X, rect.Top) / scale, scale);
    }
}
