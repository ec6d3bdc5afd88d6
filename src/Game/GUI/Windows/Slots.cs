namespace VazuZududuv;

/// <summary>Shows a list as slots: <c>_goods.Fill(_slotTemplate, goods, (slot, good) => slot.Show(good))</c>.</summary>
public static class Slots
{
    /// <summary>
    /// Replaces the container's children by a slot for each item. A slot may have shown something else before, so it
    /// binds its buttons when it is created, and <paramref name="show"/> sets all that can differ.
    /// </summary>
    /// <param name="template">A piece (<c>slotTemplate="Pieces/ResourceSlot"</c>), or an inactive element of the dialog.</param>
    public static List<TSlot> Fill<TSlot, TItem>(this SceneObject container, TSlot template, IEnumerable<TItem> items, Action<TSlot, TItem> show) where TSlot : Behaviour
    {
        foreach (var child in container.Children.ToArray())
            if (child != template.Object)
            {
                // What the pool didn't make goes only at the end of the frame, and must take no room until then.
                child.Active = false;
                Pool.RecycleInstance(child);
            }

        var slots = new List<TSlot>();
        foreach (var item in items)
        {
            // An element of the dialog goes with the dialog, so its copies would wait in the pool for ever.
            var slot = template.Object.IsTemplate ? Pool.GetInstance(template, container) : SceneObject.Copy(template, container);
            show(slot, item);
            slots.Add(slot);
        }
        return slots;
    }
}
