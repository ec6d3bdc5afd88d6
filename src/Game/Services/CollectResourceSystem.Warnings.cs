/*
 * ExplainFullStorage chooses by the entity and the open window. Anything but a building gets a
 * popup and is selected. For a building, an open production window gives way to the storage or the
 * altar; with no window open, its own production window opens with the message. ShowStorageWarning
 * is the popup alone, and also tells the caller whether selecting would get in the way.
 */
namespace VazuZududuv;

// What the player hears of a full storage, and where he is led.
public static partial class CollectResourceSystem
{
    static void ExplainFullStorage(Entity entity, StorageType storageType)
    {
        var gui = Game.Gui!;
        if (!entity.Has<BuildingBalance>())
        {
            ShowStorageWarning(storageType, out var blockSelect);
            if (!blockSelect && !entity.Has<BaseFieldGui>() && !entity.Has<Select>())
                SelectSystem.SelectEntity(entity);
        }
        else if (gui.WindowManager.TryGet<ProductionWindow>(out var window))
        {
            window.Close();
            ShowStorageWarning(storageType, out _);
            // The kitchen's window leads to the altar, any other to the storage. With no altar
            // placed, only the popup is left.
            if (window.OwnerEntity.GetId() != ProductionWindow.KitchenId)
                Game.FieldView!.Gui!.OnStorageClick(hintForUpgrade: true);
            else if (FindPlaced(Game.Settings.FieldEntities.Altar) is { IsNull: false } altar)
                SelectSystem.SelectEntity(altar);
        }
        else if (!gui.WindowManager.HasOpen())
        {
            window = SingletonWindowBehaviour.GetInstance<ProductionWindow>();
            window.Show(entity);
            // The window is given the key, while the popup gets the text already looked up.
            window.ShowMessage(GetStorageWarningKey(storageType));
            Game.Settings.Sounds.Game.WrongAction.Play(fadeIn: true);
        }
    }

    /// <summary>A building of that kind that stands on the present island; null when there is none.</summary>
    public static Entity FindPlaced(Guid building)
    {
        // Buildings that were put away are listed here too, so they have to be skipped.
        foreach (var entity in Game.CurrentWorld.Buildings[(Settings)building])
            if (!entity.Has<InStorage>())
                return entity;
        // Callers test IsNull, as FindPlaced gives back an empty entity.
        return Entity.Null;
    }

    /// <param name="blockSelect">An arrow leads to the altar that was put away, and no window must hide it.</param>
    public static void ShowStorageWarning(StorageType storageType, out bool blockSelect)
    {
        blockSelect = false;
        var gui = Game.Gui!;
        gui.ShowPopupMessage(GetStorageWarningText(storageType));
        Game.Settings.Sounds.Game.WrongAction.Play(fadeIn: true);
        if (storageType != StorageType.Dishes)
            return;
        // Only dishes come this far. If no altar is in storage, the loop does nothing and
        // blockSelect stays false.
        foreach (var (_, altar) in Game.CurrentWorld.Group<AltarSettings, InStorage>().Enumerate<Settings>())
        {
            gui.WindowManager.ClearQueue();
            gui.Hints.Add(new Hints.Building(altar.Value));
            blockSelect = true;
        }
    }

    public static string GetStorageWarningText(StorageType storageType) => Strings.Get(GetStorageWarningKey(storageType));

    static string GetStorageWarningKey(StorageType storageType) => storageType == StorageType.Dishes ? "common/no_space_in_altar" : "common/nospaceinstorage";
}
