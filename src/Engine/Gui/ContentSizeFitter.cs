/*
 * Sets an element's size to what GuiLayout.Preferred measures, one axis per pass, before a layout
 * group on the same object arranges its children for that axis.
 */
namespace Engine;

/// <summary>Makes its rectangle as large as its content would like it.</summary>
public sealed class ContentSizeFitter : LayoutPart
{
    [Field] public bool Width { get; set; } = true;
    [Field] public bool Height { get; set; } = true;

    internal bool Fits(Axis axis) => axis == Axis.Horizontal ? Width : Height;

    internal void Fit(Axis axis)
    {
        if (!Fits(axis))
            return;
        var size = GuiLayout.Preferred(Object, axis);
        if (axis == Axis.Horizontal)
            Object.Gui!.SetWidth(size);
        else
            Object.Gui!.SetHeight(size);
    }
}
