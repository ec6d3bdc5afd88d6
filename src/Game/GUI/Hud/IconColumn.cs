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

    /// <summary>Of all its columns.</summary>
    public float Width { get; private set; }

    protected override void OnFrameEnd()
    {
        var rows = Math.Max((int)(Object.Gui!.Size.Y / _step.Y), 1);
        var count = 0;
        foreach (var group in Object.Children)
            foreach (var icon in group.Children)
                if (icon.IsActive)
                {
                    var (column, row) = Math.DivRem(count++, rows);
                    icon.Gui!.AnchoredPosition = -_step * new Vector2(column + 0.5f, row + 0.5f);
                }
        Width = (count + rows - 1) / rows * _step.X;
    }
}
