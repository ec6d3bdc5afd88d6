namespace VazuZududuv.Tutorial;

/// <summary>Shows how an order is given. The window's own backdrop keeps the player from the HUD meanwhile.</summary>
public class CookAction : DragAction
{
    ProductionSlot? _firstSlot;

    protected override bool IsDisturbed => base.IsDisturbed || !Windows.HasWindow(typeof(ProductionWindow));

    protected override void OnBegin()
    {
        if (Windows.TryGet(out ProductionWindow? window) && ShowHand<ProductionItem, ProductionDropZone>(window))
            _firstSlot = window.Object.GetInChildren<ProductionSlot>();
        else
            End();
    }

    protected override void OnUpdate()
    {
        if (_firstSlot.Exists() && _firstSlot.IsProgress || Windows.HasWindow(typeof(NoResourcesDialog)))
            Complete();
    }

    protected override void OnEnd() => _firstSlot = null;
}
