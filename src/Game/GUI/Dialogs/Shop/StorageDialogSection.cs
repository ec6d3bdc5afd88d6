namespace VazuZududuv;

/// <summary>The cards below one tab of the shop. Only those in view exist.</summary>
public class StorageDialogSection : Behaviour, IGuiBehaviour
{
    [Field] OptimizedScroll _list = null!;

    /// <summary>One for each card that is in view without scrolling. Those that no card takes show as bare places.</summary>
    [Field] SceneObject _places = null!;

    /// <summary>The kinds in the order of their cards.</summary>
    List<Guid> _kinds = [];

    public SceneObject Content => _list.ScrollRect.Content!;

    public void Show<TItem>(ShopDialog dialog, List<TItem> items, IOptimizedScrollItem<ShopDialog, TItem> template, Converter<TItem, Guid> getKind)
    {
        _kinds = items.ConvertAll(getKind);
        _list.Init(dialog, items, template);
        foreach (var (index, place) in _places.GetAllInChildren<Image>(includeInactive: true).Index())
            place.Enabled = index >= items.Count;
    }

    public bool Has(Guid kind) => _kinds.Contains(kind);

    /// <summary>Brings the card of a kind into view.</summary>
    public IShopSlot ShowSlot(Guid kind) => _list.JumpTo(_kinds.IndexOf(kind)).Get<IShopSlot>()!;
}
