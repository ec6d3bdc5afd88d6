using System.Numerics;
using Engine;

namespace Flow;

/// <summary>Shows a sprite of a <see cref="TexturePackerAtlas"/> in the world.</summary>
public sealed class TexturePackerRenderer : SpriteRenderer
{
    const float UnitsPerPixel = 0.01f;

    [Field] TexturePackerAtlas? _atlas;
    [Field] Guid packed;

    /// <summary>The point on the object's position, as a fraction from the upper left corner.</summary>
    [Field] Vector2 pivot = new(0.5f);

    TexturePackerAtlas.SerializableSprite? _shown;

    protected override void OnCreated() => SetSprite(_atlas, packed);

    /// <summary>An unknown sprite leaves the picture as it was.</summary>
    public void SetSprite(TexturePackerAtlas? atlas, SerializableGuid sprite)
    {
        packed = sprite;
        if (atlas?.Find(sprite) is not { } found || found == _shown)
            return;
        (_atlas, _shown) = (atlas, found);
        MarkChanged();
    }

    public override Rect Bounds => Place(_shown is { } s ? new Rect(s.rectMinX, s.rectMinY, s.rectMaxX - s.rectMinX, s.rectMaxY - s.rectMinY) : default).Transform(Object.LocalToWorld);

    /// <summary>The point lies on a piece, not in the empty room between them.</summary>
    public override bool Covers(Vector2 point)
    {
        if (_shown == null)
            return false;
        foreach (var part in _shown.subSprites)
            foreach (var frame in part.frames)
                if (Covers(frame.left, frame.top, frame.textureWidth, frame.textureHeight, point))
                    return true;
        foreach (var rect in _shown.rects)
            if (Covers(rect.left, rect.top, rect.width, rect.height, point))
                return true;
        return false;
    }

    bool Covers(int left, int top, int width, int height, Vector2 point)
    {
        var pixel = point / Scale;
        pixel = Pivot + new Vector2(pixel.X, -pixel.Y);
        return new Rect(left, top, width, height).Contains(pixel);
    }

    protected override void Describe(QuadList quads)
    {
        if (_shown != null)
            _atlas!.Describe(_shown, quads, Material, Color, Pivot, Scale);
    }

    Vector2 Pivot => pivot * _shown!.Size;

    Vector2 Scale => _shown!.RealSize / _shown.Size * UnitsPerPixel * new Vector2(FlipX ? -1 : 1, FlipY ? -1 : 1);

    Rect Place(Rect pixels) => _shown == null ? default : TexturePackerAtlas.Place(pixels.X, pixels.Y, pixels.Width, pixels.Height, Pivot, Scale);
}
