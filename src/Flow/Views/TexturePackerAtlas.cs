using System.Numerics;
using Engine;

namespace Flow;

/// <summary>
/// Sprites that were cut into pieces, so that what is empty in them takes no room in a texture, and what has one colour
/// needs none. All pixels count from the upper left corner.
/// </summary>
public sealed class TexturePackerAtlas : DataAsset
{
    public enum TextureSize { _32 = 32, _64 = 64, _128 = 128, _256 = 256, _512 = 512, _1024 = 1024, _2048 = 2048 }

    public sealed class SerializableSprite : IFieldGroup
    {
        [Field] public Guid guid;
        [Field] public int width;
        [Field] public int height;

        /// <summary>The size in which it is shown; 0: as it was packed.</summary>
        [Field] public int realWidth;
        [Field] public int realHeight;

        // What there is to see lies within these.
        [Field] public int rectMinX;
        [Field] public int rectMinY;
        [Field] public int rectMaxX;
        [Field] public int rectMaxY;

        [Field] public SerializableSubSprite[] subSprites = [];
        [Field] public SerializableColorRect[] rects = [];

        public Vector2 Size => new(width, height);
        public Vector2 RealSize => new(realWidth != 0 ? realWidth : width, realHeight != 0 ? realHeight : height);
    }

    /// <summary>The pieces that come from one texture.</summary>
    public sealed class SerializableSubSprite : IFieldGroup
    {
        [Field] public int textureIndex;
        [Field] public SerializableFrame[] frames = [];
    }

    /// <summary>A piece: its place in the sprite, its place in the texture, and its size.</summary>
    public sealed class SerializableFrame : IFieldGroup
    {
        [Field] public int left;
        [Field] public int top;
        [Field] public int textureLeft;
        [Field] public int textureTop;
        [Field] public int textureWidth;
        [Field] public int textureHeight;
    }

    public sealed class SerializableColorRect : IFieldGroup
    {
        [Field] public int left;
        [Field] public int top;
        [Field] public int width;
        [Field] public int height;
        [Field] public Color color;
    }

    // How it was packed, and from what. Drawing depends on none of it.
    [Field] public TextureSize MaxTextureSize { get; private set; } = TextureSize._2048;
    [Field] public int Accuracy { get; private set; } = 100;
    [Field] public int Scale { get; private set; } = 100;
    [Field] public bool Optimize { get; private set; } = true;
    [Field] public Guid[] SerializedItems { get; private set; } = [];

    /// <summary>Whole pictures, loaded when the first sprite needs them.</summary>
    [Field] AssetReference<Sprite>[] textures = [];
    [Field] SerializableSprite[] serializableSprites = [];

    Dictionary<Guid, int>? spritesCache;

    public static bool TryGetFrame(TexturePackerAtlas? atlas, SerializableGuid guid, out int index)
    {
        index = 0;
        return atlas != null
            && (atlas.spritesCache ??= atlas.serializableSprites.Index().ToDictionary(static sprite => sprite.Item.guid, static sprite => sprite.Index)).TryGetValue(guid, out index);
    }

    public SerializableSprite? Find(SerializableGuid guid) => TryGetFrame(this, guid, out var index) ? serializableSprites[index] : null;

    /// <summary>In design pixels; nothing for an unknown sprite.</summary>
    public Vector2 GetSpriteSize(SerializableGuid guid) => Find(guid)?.RealSize ?? Vector2.Zero;

    /// <summary>Writes the sprite as quads.</summary>
    /// <param name="pivot">The sprite's pixel that lies on the origin.</param>
    /// <param name="scale">Units for each packed pixel, negative where it is mirrored.</param>
    internal void Describe(SerializableSprite sprite, QuadList quads, Material? material, Color color, Vector2 pivot, Vector2 scale)
    {
        foreach (var part in sprite.subSprites)
            if (textures[part.textureIndex].Asset is { } texture)
                foreach (var frame in part.frames)
                    if (Filled(texture, frame) is { Width: > 0, Height: > 0 } piece)
                    {
                        var place = Place(frame.left + piece.X - frame.textureLeft, frame.top + piece.Y - frame.textureTop, piece.Width, piece.Height, pivot, scale);
                        quads.Add(texture.Texture, material, place, Cut(texture, piece), color.ToPremultipliedBytes());
                    }
        foreach (var rect in sprite.rects)
            quads.Add(null, material, Place(rect.left, rect.top, rect.width, rect.height, pivot, scale), default, (color * rect.color).ToPremultipliedBytes());
    }

    /// <summary>Mirrored rectangles have a negative width or height, so that their corners stay with their pixels.</summary>
    internal static Rect Place(float left, float top, float width, float height, Vector2 pivot, Vector2 scale) =>
        new(scale.X * (left - pivot.X), scale.Y * (pivot.Y - top - height), scale.X * width, scale.Y * height);

    /// <summary>
    /// The pixels of a piece that the texture has. It may lie in another one without its empty margins, and there its
    /// neighbours stand in their place.
    /// </summary>
    static Rect Filled(Sprite texture, SerializableFrame frame)
    {
        var (filled, size) = (texture.Filled, texture.Size);
        return new Rect(frame.textureLeft, frame.textureTop, frame.textureWidth, frame.textureHeight)
            .Intersect(new Rect(filled.X * size.X, (1 - filled.Top) * size.Y, filled.Width * size.X, filled.Height * size.Y));
    }

    static Rect Cut(Sprite texture, Rect piece)
    {
        var scale = texture.Uv.Size / texture.Filled.Size;
        var start = texture.Uv.Min - texture.Filled.Min * scale;
        scale /= texture.Size;
        return new Rect(start.X + piece.X * scale.X, start.Y + (texture.Size.Y - piece.Y - piece.Height) * scale.Y, piece.Width * scale.X, piece.Height * scale.Y);
    }
}
