namespace VazuZududuv;

/// <summary>A place on which a <see cref="DragGUI"/> can be let go. Its own object must take touches.</summary>
public abstract class DropBehaviour : Behaviour, IGuiBehaviour
{
    /// <summary>The highlight that shows while something that fits is being dragged. A zone with a group of its own is there only then.</summary>
    [Field] protected CanvasGroup? canvas;

    public bool IsActive { get; private set; }

    public virtual bool CanDrop(DragGUI droppedObject, DropBehaviour? oldDropZone) => true;

    /// <returns>Whether the zone took the element. If so, what becomes of the element is up to the zone.</returns>
    public abstract bool OnDrop(DragGUI droppedObject, DropBehaviour? oldDropZone);

    public void Activate()
    {
        IsActive = true;
        canvas ??= Object.Get<CanvasGroup>();
        if (canvas == null)
            return;
        canvas.Object.Active = true;
        canvas.Alpha = 0;
        canvas.DOAlpha(1);
    }

    public void Deactivate()
    {
        IsActive = false;
        canvas?.DOAlpha(0);
    }

    protected override void OnFrame()
    {
        if (!IsActive && canvas is { Alpha: <= 0 })
            canvas.Object.Active = false;
    }
}
