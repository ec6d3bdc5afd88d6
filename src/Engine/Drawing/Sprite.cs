using System.Numerics;

namespace Engine;

/// <summary>A rectangle of a texture with what is needed to place it.</summary>
public sealed class Sprite : Living
{
    public required string Name { get; init; }
    public required Texture Texture { get; init; }

    /// <summary>Where it lies in the texture, from 0 to 1; (X, Y) is the lower left corner.</summary>
    public required Rect Uv { get; init; }

    /// <summary>Its size as drawn, in design pixels, with its empty margins. The texture may hold it finer.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>The point that lies on the object's position, as a fraction from the lower left corner. May lie outside.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>The parts that never stretch: left, bottom, right, top, in design pixels. All 0: not sliced.</summary>
    public Vector4 Border { get; init; }

    /// <summary>
    /// The part of its rectangle that the texture fills, as fractions. Things of the world leave their empty margins out
    /// of the texture, interface art keeps them.
    /// </summary>
    public Rect Filled { get; init; } = new(0, 0, 1, 1);

    /// <summary>The cells that it stands on; 0 for what stands on none.</summary>
    public Vector2 Footprint { get; init; }

    /// <summary>
    /// How far it reaches to the left and to the right in bands of equal height, the lowest first, in bytes across the
    /// texture's width. Empty when nobody needs to know.
    /// </summary>
    public byte[] Outline { get; init; } = [];

    /// <summary>A point of the picture with a name, in world units from the pivot.</summary>
    public readonly record struct Mark(string Name, Vector2 Place);

    /// <summary>Where others may add to the picture: smoke to a chimney, sails to a hub.</summary>
    public Mark[] Marks { get; init; } = [];

    public float PixelsPerUnit { get; init; } = 100;

    /// <summary>Where its texture is drawn in world units, round the pivot.</summary>
    public Rect WorldRect
    {
        get
        {
            var size = Size / PixelsPerUnit;
            return PlaceIn(new Rect(-Pivot.X * size.X, -Pivot.Y * size.Y, size.X, size.Y));
        }
    }

    /// <summary>A point, in world units from the pivot, lies on what the picture shows and not beside it.</summary>
    public bool Covers(Vector2 point)
    {
        var rect = WorldRect;
        if (!rect.Contains(point) || Outline.Length == 0)
            return rect.Contains(point);
        var band = Math.Min((int)((point.Y - rect.Y) / rect.Height * (Outline.Length / 2)), Outline.Length / 2 - 1);
        var x = (point.X - rect.X) / rect.Width * byte.MaxValue;
        return x >= Outline[band * 2] && x <= Outline[band * 2 + 1];
    }

    /// <summary>Where its texture is drawn when the whole sprite, margins included, takes this rectangle.</summary>
    public Rect PlaceIn(Rect whole) =>
        new(whole.X + Filled.X * whole.Width, whole.Y + Filled.Y * whole.Height, Filled.Width * whole.Width, Filled.Height * whole.Height);
}
