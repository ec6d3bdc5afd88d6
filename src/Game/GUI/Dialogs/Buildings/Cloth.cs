namespace VazuZududuv;

/// <summary>A workbench's cloth. Its dishes are laid out once, so that none moves up when another is dragged away.</summary>
public sealed class Cloth : Behaviour, IGuiBehaviour
{
    const float Rim = 52;
    const float Spacing = 20;

    [Field] float _narrowest = 480;
    [Field] float _widest = 1800;

    /// <summary>Makes the cloth as wide as the dishes need. Many move closer together.</summary>
    public void RebuildLayout()
    {
        var row = Object.GetInChildren<HorizontalLayout>(includeInactive: true)!;
        var (count, width) = (0, 2 * Rim);
        foreach (var dish in row.Object.Children)
            if (dish.Active)
                (count, width) = (count + 1, width + dish.Gui!.Size.X);
        var gaps = Math.Max(count - 1, 1);
        row.Spacing = Math.Min(Spacing, (_widest - width) / gaps);
        Object.Gui!.SizeDelta = Object.Gui.SizeDelta with { X = Math.Max(width + gaps * row.Spacing, _narrowest) };
        row.Enabled = true;
        GuiLayout.Rebuild(row.Object);
        row.Enabled = false;
    }
}
