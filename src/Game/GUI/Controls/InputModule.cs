namespace VazuZududuv;

/// <summary>Scrolls up and down, but lets a list around it have sideways drags.</summary>
public sealed class VerticalDrag : Behaviour;

/// <summary>Decides whose a drag is that begins on a <see cref="VerticalDrag"/>.</summary>
public sealed class InputModule : PointerModule
{
    protected override void ProcessDrag(PointerEvent pointer)
    {
        if (!pointer.IsDragging && pointer.Dragged is { Parent: { } above } dragged && dragged.Get<VerticalDrag>() != null)
        {
            var way = pointer.PressPosition - pointer.Position;
            if (way.Length() < EventSystem.DragThreshold)
                return;
            if (MathF.Abs(way.X) > 2 * MathF.Abs(way.Y) && EventSystem.FindHandler(above, PointerEventKind.Drag) is { } other)
            {
                pointer.Dragged = other;
                EventSystem.Send(other, PointerEventKind.PotentialDrag, pointer);
            }
        }
        base.ProcessDrag(pointer);
    }
}
