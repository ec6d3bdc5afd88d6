using System.Numerics;
using Engine;

namespace Flow;

/// <summary>Shows a sprite of a <see cref="TexturePackerAtlas"/> in the interface, where it fills its rectangle.</summary>
public sealed class TexturePackerImage : GuiGraphic
{
    [Field] TexturePackerAtlas? _atlas;
    [Field] Guid packed;

    [Field] public bool FlipX { get; set { if (field != value) { field = value; MarkChanged(); } } }
    [Field] public bool FlipY { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Without a known sprite nothing is shown.</summary>
    public void SetSprite(TexturePackerAtlas? atlas, SerializableGuid sprite)
    {
        if (_atlas == atlas && packed == (Guid)sprite)
            return;
        (_atlas, packed) = (atlas, sprite);
        MarkChanged();
    }

    protected override void Describe(QuadList quads)
    {
        if (_atlas?.Find(packed) is not { } sprite)
            return;
        var (rect, scale) = (Gui.Rect, Gui.Rect.Size / sprite.Size);
        // The pixel that lies on the rectangle's own origin: a flipped sprite fills the same rectangle.
        var origin = new Vector2(FlipX ? rect.Right : -rect.X, FlipY ? -rect.Y : rect.Top) / scale;
        _atlas.Describe(sprite, quads, Material, DrawnColor, origin, scale * new Vector2(FlipX ? -1 : 1, FlipY ? -1 : 1));
    }
}
