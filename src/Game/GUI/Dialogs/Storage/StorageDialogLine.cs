/*
 * Fills one shelf with a cell for each good in its array; an empty array, used as padding, gives
 * none.
 */
namespace VazuZududuv;

/// <summary>A shelf of the storage.</summary>
public class StorageDialogLine : Behaviour, IGuiBehaviour, IOptimizedScrollItem<StorageDialog, Entity[]>
{
    [Field] StorageItem itemTemplate = null!;
    [Field] SceneObject _items = null!;

    public void Init(StorageDialog parent, Entity[] item, int index) => _items.Fill(itemTemplate, item, (cell, good) => cell.Init(parent, good));
}
