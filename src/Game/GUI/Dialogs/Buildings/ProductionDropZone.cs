namespace VazuZududuv;

/// <summary>Turns a dropped recipe into an order. The recipe itself always goes back to the cloth.</summary>
public sealed class ProductionDropZone : DropBehaviour
{
    public override bool OnDrop(DragGUI droppedObject, DropBehaviour? oldDropZone)
    {
        var item = droppedObject.Object.Get<ProductionItem>()!;
        var building = item.BuildingEntity;
        if (Resource.IsLocked(item.ProducedResource.Guid))
            item.Window.RefuseLocked();
        else if (!ProductionQueue.IsFull(building))
            AddToQueue(building, item);
        else if (new Multi<ProductionSession>(building)[0] is { IsDone: false } first)
            OpenHasteConfirmDialog(first, item);
        else
        {
            building.Set(new Collect());
            AddToQueue(building, item);
        }
        return false;
    }

    public static void AddToQueue(Entity building, ProductionItem item) => ProductionQueue.Order(building, item.ProducedResource, () =>
    {
        if (Game.Gui!.WindowManager.TryGet<ProductionWindow>(out var window))
            window.UpdateQueue();
    });

    /// <summary>Offers to end the running order of a full queue, so that the dropped recipe can follow.</summary>
    public static void OpenHasteConfirmDialog(ProductionSession first, ProductionItem item)
    {
        var building = item.BuildingEntity;
        if (!first.IsProgress || !CanLeave() || ProductionSlot.GetHastingResource(building, hard: false) is not { } price)
        {
            item.Window.ShowMessage("gui/production/queue_full");
            return;
        }
        if (!Resource.Has(price))
            price = ProductionSlot.GetHastingResource(building, hard: true)!;

        var dialog = SingletonWindowBehaviour.GetInstance<ConfirmProductionHaste>();
        dialog.Open(building.GetId() ?? "", price.Guid, price.Count, () => IsRunning() && CanLeave(), OnPaid, OnNeedless);
        dialog.ShowProduct(first.Revenue.Guid);

        bool IsRunning() => ProductionQueue.FindRunning(building, first) >= 0;

        // With no room for what it makes, the order would keep its place. The Larder may fill up while the player is asked.
        bool CanLeave() => Resource.CanAdd(first.Revenue.Guid, first.Revenue.Count);

        void OnPaid()
        {
            ProductionQueue.Haste(building, first, price.Guid, price.Count);
            AddWhenCollected();
        }

        void OnNeedless()
        {
            if (IsRunning())
                item.Window.ShowMessage("gui/production/queue_full");
            else
                AddWhenCollected();
        }

        void AddWhenCollected()
        {
            building.Set(new Collect());
            Game.CurrentWorld.CallNextFrame(() => AddToQueue(building, item));
        }
    }
}
