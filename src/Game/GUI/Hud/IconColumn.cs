using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Stands the icons of all groups below it under each other from the upper right, without gaps for those that are off. What
/// finds no room goes on in a column further left. The groups fill the same rectangle, and each fades and is switched by itself.
/// </summary>
public sealed class IconColumn : Behaviour, IGuiBehaviour
{
    /// <summary>From one column to the next, and from one icon to the next.</summary>
    [Field] Vector2 _step;

    int _rows = 1;
    int _count;

    /// <summary>
    /// How many columns there are so far below the upper edge. Just below its last icon a column still counts in part, so that
    /// what keeps clear of the icons slides past and doesn't jump.
    /// </summary>
    public float ColumnsAt(float depth)
    {
        var (columns, icons) = Math.DivRem(_count, _rows);
        return columns + (icons > 0 ? Math.Clamp(1 - 4 * (depth / _step.Y - icons), 0, 1) : 0);
    }

    protected override void OnFrameEnd()
    {
        (_rows, _count) = (Math.Max((int)(Object.Gui!.Size.Y / _step.Y), 1), 0);
        foreach (var group in Object.Children)
            foreach (var icon in group.Children)
                if (icon.IsActive)
                {
                    var (column, row) = Math.DivRem(_count++, _rows);
                    icon.Gui!.AnchoredPosition = -_step * new Vector2(column + 0.5f, row + 0.5f);
                }
    }
}
