using System.Numerics;

namespace VazuZududuv;

/// <summary>A child of a dialog's root that covers the screen and holds still, while the dialog grows and shrinks.</summary>
public sealed class FullScreen : Behaviour, IGuiBehaviour
{
    protected override void OnFrameEnd()
    {
        if (Object.Parent is not { Parent.Gui: { } screen, LocalScale.X: > 0 and var scale } dialog)
            return;
        Object.LocalScale = new Vector3(1 / scale, 1 / scale, 1);
        Object.Gui!.SizeDelta = screen.Size;
        Object.Gui.AnchoredPosition = -dialog.Gui!.AnchoredPosition / scale;
    }
}
