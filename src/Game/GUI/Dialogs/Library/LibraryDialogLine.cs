/*
 * Draws one row of the scrolling list, as a category header or as a group of entries, and tells
 * the scroll its height.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A row of the library's list: a header, or up to three entries.</summary>
public class LibraryDialogLine : Behaviour, IGuiBehaviour, IOptimizedScrollItem<LibraryDialog, LibraryDialog.Item>, IOptimizedScrollItemDynamicSize<LibraryDialog.Item>
{
    const float HeaderHeight = 24;
    const float EntriesHeight = 236;

    [Field] Label text = null!;
    [Field] SceneObject _items = null!;
    [Field] LibraryDialogItem itemTemplate = null!;

    public Vector2 GetSize(LibraryDialog.Item item, Vector2 parentSize) => parentSize with { Y = item.Header != null ? HeaderHeight : EntriesHeight };

    public void Init(LibraryDialog parent, LibraryDialog.Item item, int index)
    {
        // One layout serves both kinds: a header row has an empty Items array and so no slots, and
        // a row of entries has no header text.
        text.Text = item.Header != null ? Strings.Get("library/" + item.Header) : "";
        _items.Fill(itemTemplate, item.Items, (slot, entry) => slot.Init(parent, entry.Entity, entry.Description));
    }
}
