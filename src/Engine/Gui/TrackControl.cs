namespace Engine;

/// <summary>Something that a hand moves along its object's length: to the right, or up.</summary>
public abstract class TrackControl : Control, IDragHandler
{
    [Field] private protected SceneObject? _handle;

    private protected TrackControl() => PressedDepth = 0;

    [Field] public Axis Axis { get; set; }

    public override void OnPointerDown(PointerEvent pointer)
    {
        base.OnPointerDown(pointer);
        if (IsInteractable)
            OnGrabbed(FractionOf(pointer));
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (IsInteractable)
            OnPulled(FractionOf(pointer));
    }

    private protected virtual void OnGrabbed(float at) => OnPulled(at);

    private protected abstract void OnPulled(float at);

    float FractionOf(PointerEvent pointer)
    {
        var rect = Object.Gui!.Rect;
        var place = (Object.Gui.ScreenToLocal(pointer.Position) - rect.Min) / rect.Size;
        return GuiLayout.Of(place, Axis);
    }

    /// <summary>Stretches a part over a stretch of the length, keeping its own size and place across.</summary>
    private protected void Place(SceneObject? part, float from, float to)
    {
        if (part?.Gui is not { } gui)
            return;
        if (Axis == Axis.Horizontal)
            (gui.AnchorMin, gui.AnchorMax) = (gui.AnchorMin with { X = from }, gui.AnchorMax with { X = to });
        else
            (gui.AnchorMin, gui.AnchorMax) = (gui.AnchorMin with { Y = from }, gui.AnchorMax with { Y = to });
    }
}
