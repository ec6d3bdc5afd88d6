using System.Numerics;

namespace VazuZududuv;

/// <summary>Where the cells that an object covers lie in the world.</summary>
public static class Footprints
{
    /// <summary>The middle of an object that stands on the cell.</summary>
    public static Vector2 MiddleOf(this Field field, Cell cell, Size size) => field.FieldToWorldPosition(cell, size.x * 0.5f, size.y * 0.5f);

    /// <summary>The middle of an object, from the origin of its view.</summary>
    public static Vector2 MiddleOf(this Field field, Size size) => field.FieldToWorldPosition(new Vector2(size.x, size.y) * 0.5f);
}
