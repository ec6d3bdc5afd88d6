using System.Numerics;

namespace VazuZududuv;

/// <summary>An element that can be dragged onto the drop zones of its dialog. When none takes it, it goes back.</summary>
public sealed class DragGUI : Behaviour, IGuiBehaviour, IPotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IPoolRecycleHandler
{
    readonly List<DropBehaviour> dropZones = [];
    readonly List<GuiGraphic> _hits = [];

    /// <summary>Where the element belongs; null while it is there.</summary>
    SceneObject? transformBeginParent;
    Vector2 transformBeginAnchoredPosition;
    Vector3 _beginScale;
    int siblingIndex;
    DropBehaviour? dropZoneBegin;

    // In the space of the element's parent during the drag, which keeps still when the camera moves.
    Vector2 transformBeginPosition;
    Vector2 pointerBeginPosition;

    /// <summary>False also while the element is on its way back.</summary>
    [Field] public bool IsDragable { get; set; } = true;

    public bool IsDragging { get; private set; }

    public void OnPotentialDrag(PointerEvent pointer)
    {
        if (IsDragging)
            OnEndDrag(pointer);
        else if (IsDragable)
            Object.GetInParents<ScrollView>()?.StopMotion();
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        if (!IsDragable)
            return;
        IsDragging = true;
        (transformBeginParent, transformBeginAnchoredPosition, siblingIndex) = (Object.Parent, Object.Gui!.AnchoredPosition, Object.SiblingIndex);
        _beginScale = Object.LocalScale;
        dropZoneBegin = Object.GetInParents<DropBehaviour>();

        // At the top of the dialog no mask cuts it off, and it passes in front of everything.
        var top = Object.GetInParents<Window>()?.Object ?? Object.GetInParents<Canvas>()!.Object;
        Object.SetParent(top, keepWorldPlacement: true);
        transformBeginPosition = Object.LocalPosition.XY();
        pointerBeginPosition = top.Gui!.ScreenToLocal(pointer.PressPosition);

        dropZones.Clear();
        top.GetAllInChildren(dropZones, includeInactive: true);
        foreach (var zone in dropZones)
            if (zone.CanDrop(this, dropZoneBegin))
                zone.Activate();
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!IsDragging)
            return;
        if (Input.TouchCount > 1)
            OnEndDrag(pointer);
        else
            Object.LocalPosition = new Vector3(transformBeginPosition + Object.Parent!.Gui!.ScreenToLocal(pointer.Position) - pointerBeginPosition, 0);
    }

    public void OnEndDrag(PointerEvent pointer)
    {
        if (!IsDragging)
            return;
        StopDragging();
        if (!TryDrop(pointer.Position))
            ResetPosition();
    }

    void StopDragging()
    {
        IsDragging = false;
        foreach (var zone in dropZones)
            if (zone.Exists())
                zone.Deactivate();
    }

    bool TryDrop(Vector2 pixel)
    {
        Canvas.Raycast(pixel, _hits);
        foreach (var hit in _hits)
            if (hit.Object.Get<DropBehaviour>() is { } zone && zone != dropZoneBegin && dropZones.Contains(zone)
                && zone.CanDrop(this, dropZoneBegin) && zone.OnDrop(this, dropZoneBegin))
                return true;
        return false;
    }

    /// <summary>Sends the element back to where its drag began. It lands in the next frame.</summary>
    public void ResetPosition()
    {
        if (transformBeginParent == null)
            return;
        if (IsDragging)
            StopDragging();
        IsDragable = false;
        Tween.Start(this, 0, static _ => { }).Unscaled().WhenDone(() =>
        {
            IsDragable = true;
            GoBack();
        });
    }

    /// <summary>A slot that is recycled in the middle of a drag must not be handed out without its element.</summary>
    public void OnPoolRecycled()
    {
        Tween.CompleteAll(this);
        if (IsDragging)
            StopDragging();
        GoBack();
    }

    void GoBack()
    {
        if (transformBeginParent.Exists())
        {
            Object.SetParent(transformBeginParent, keepWorldPlacement: true);
            Object.SiblingIndex = siblingIndex;
            Object.LocalScale = _beginScale;
            Object.Gui!.AnchoredPosition = transformBeginAnchoredPosition;
        }
        transformBeginParent = null;
    }
}
