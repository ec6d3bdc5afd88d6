namespace VazuZududuv;

/// <summary>Lays one of a dropped dish on the altar. The dish itself always goes back to the cloth.</summary>
public sealed class AltarDropZone : DropBehaviour
{
    public override bool OnDrop(DragGUI droppedObject, DropBehaviour? oldDropZone)
    {
        droppedObject.Object.Get<AltarItem>()!.OnDropped();
        return false;
    }
}
