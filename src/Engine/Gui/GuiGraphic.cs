using System.Numerics;

namespace Engine;

/// <summary>A drawn element of the interface: it fills its object's rectangle and takes its sorting from the canvas above.</summary>
public abstract class GuiGraphic : Renderer, IGuiBehaviour
{
    /// <summary>Off: taps go to whatever lies behind.</summary>
    [Field] public bool IsRaycastTarget { get; set; } = true;

    /// <summary>Multiplied into the colour while a button or the like shows its state. Stays out of what others set and read.</summary>
    internal Color Tint { get; set { if (field != value) { field = value; MarkChanged(); } } } = Color.White;

    /// <summary>The colour to describe the look with.</summary>
    protected Color DrawnColor => Color * Tint;

    public GuiRect Gui => Object.Gui!;

    /// <summary>The canvas that decides where it is drawn.</summary>
    public Canvas? Canvas => Object.Scope.Canvas;

    public override int SortingLayerId
    {
        get => Canvas?.SortingLayerId ?? SortingLayer.Ui;
        set => throw new NotSupportedException("The canvas decides where an interface element is drawn.");
    }

    public override int Order
    {
        get => Canvas?.Order ?? 0;
        set => throw new NotSupportedException("The canvas decides where an interface element is drawn.");
    }

    public override Rect Bounds => Gui.WorldRect;

    /// <summary>The look changed, and with it the room that it would like.</summary>
    protected void MarkMeasured()
    {
        MarkChanged();
        Object.WishChanged();
    }

    /// <summary>The element lies under this point of the world, as the camera sees it. One seen edge-on covers nothing.</summary>
    public virtual bool Covers(Vector2 point) => Gui.TryGetLocal(point, out var local) && Gui.Rect.Contains(local);

    /// <summary>It shows at this window pixel, unless something lies over it there. Whether it takes touches doesn't matter.</summary>
    public bool ShowsAt(Vector2 pixel) =>
        IsRunning && Color.A * InheritedAlpha > 0 && Object.Scope.Camera is { IsDestroyed: false } camera
        && camera.ScreenToWorld(pixel) is var point && Clip?.Contains(point) != false && Covers(point);
}
