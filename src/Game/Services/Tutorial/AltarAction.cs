/*
 * Points a hand from an altar item to the drop zone, then watches one slot until it is filled.
 */
namespace VazuZududuv.Tutorial;

/// <summary>Shows how a dish is laid on the altar.</summary>
public class AltarAction : DragAction
{
    AltarSlot? _firstSlot;

    protected override void OnBegin()
    {
        if (Windows.TryGet(out AltarDialog? dialog) && ShowHand<AltarItem, AltarDropZone>(dialog))
            _firstSlot = dialog.Object.GetInChildren<AltarSlot>();
        else
            Complete();
    }

    protected override void OnUpdate()
    {
        // This runs before the disturbance check, so closing the dialog completes the step.
        if (!Windows.HasWindow(typeof(AltarDialog)) || !_firstSlot.Exists() || _firstSlot.IsFill)
            Complete();
    }

    protected override void OnEnd() => _firstSlot = null;
}
