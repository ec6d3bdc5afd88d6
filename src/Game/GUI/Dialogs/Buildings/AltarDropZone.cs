namespace VazuZududuv;

/// <summary>Lays one of a dropped dish on the altar. The dish itself always goes back to the cloth.</summary>
public sealed class AltarDropZone : DropBehaviour
{
    public override bool OnDrop(DragGUI droppedObject, DropBehaviour? oldDropZone)
    {
        var item = droppedObject.Object.Get<AltarItem>()!;
        item.Dialog.Offer(item);
        return false;
    }
}
