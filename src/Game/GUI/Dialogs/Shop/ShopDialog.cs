namespace VazuZududuv;

/// <summary>Lets the player pick a building or a decoration, new or put away. It charges nothing: the field does, when the object is placed.</summary>
public class ShopDialog : WindowBehaviour
{
    static Guid _markedToOpen;

    [Field] Tabs tabs = null!;
    [Field] StorageDialogSection _buildingsSection = null!;
    [Field] StorageDialogSection _decorSection = null!;
    [Field] StorageDialogSection _storageSection = null!;
    [Field] StorageDialogSection _additionalDecorSection = null!;
    [Field] ShopBuildingSlot _itemTemplate = null!;
    [Field] StorageSlot _storageTemplate = null!;
    [Field] ObjectsCounter _storageCounter = null!;

    IShopSlot? _selectedItem;
    Hint? _hint;

    public Tabs Tabs => tabs;

    /// <summary>The next shop that opens points at this kind.</summary>
    public static void MarkToOpen(Guid settings) => _markedToOpen = settings;

    public void Open()
    {
        if (Game.FieldView!.IsSellMode)
            Game.FieldView.CancelBuild();
        else
            Game.FieldView.CancelMove();
        Enqueue(WindowPriority.Low);
    }

    protected override void OnOpen()
    {
        foreach (var kind in EnumUtils.GetValues<ShopTab.Tab>())
            if (tabs.TryGet(kind, out var tab))
                tab.SetContent(GetSection(kind).Object);
        var available = SetContent(ShopTab.Tab.Buildings);
        tabs.SelectTab(available < 1 ? 1 : 0, fast: true, force: false);
        SetContent(ShopTab.Tab.Decor);
        SetContent(ShopTab.Tab.AdditionalDecor);
        SetStorageContent();

        if (_markedToOpen != Guid.Empty && ShowItem(_markedToOpen, fast: true) is { } picture)
            Game.Gui!.Hints.Add(_hint = new Hint(picture, 90));
        _markedToOpen = Guid.Empty;
    }

    StorageDialogSection GetSection(ShopTab.Tab tab) => tab switch
    {
        ShopTab.Tab.Buildings => _buildingsSection,
        ShopTab.Tab.Decor => _decorSection,
        ShopTab.Tab.Storage => _storageSection,
        _ => _additionalDecorSection,
    };

    /// <returns>For how many kinds there is room.</returns>
    int SetContent(ShopTab.Tab tab)
    {
        var entries = ShopCatalogue.GetEntries(tab);
        GetSection(tab).Show(this, entries, _itemTemplate, static entry => entry.Settings);
        return entries.Count(static entry => entry.HasRoom);
    }

    void SetStorageContent()
    {
        if (!tabs.TryGet(ShopTab.Tab.Storage, out var tab))
            return;
        var stored = ShopCatalogue.GetStored();
        tab.Object.Active = stored.Count > 0;
        _storageCounter.Init<InStorage>(static () => Game.CurrentWorld);
        _storageSection.Show(this, stored, _storageTemplate, static kind => kind.Entity.Match(out Settings settings) ? settings.Value : Guid.Empty);
    }

    /// <summary>Turns to the card of a kind and gives its picture; null when the shop has none.</summary>
    /// <param name="fast">The tab changes without its animation.</param>
    public SceneObject? ShowItem(Guid settings, bool fast)
    {
        foreach (var kind in (ReadOnlySpan<ShopTab.Tab>)[ShopTab.Tab.Buildings, ShopTab.Tab.Decor, ShopTab.Tab.AdditionalDecor])
            if (GetSection(kind).Has(settings) && !(_storageSection.Has(settings) && IsSoldOut(kind, settings)))
                return TurnTo(kind, settings, fast);
        return ShowStorageItem(settings, fast);
    }

    /// <summary>Whoever has all there are, but has put some away, needs those.</summary>
    static bool IsSoldOut(ShopTab.Tab tab, Guid settings) => ShopCatalogue.GetEntries(tab).Exists(entry => entry.Settings == settings && entry.IsComplete);

    /// <summary>The same among what the player has put away.</summary>
    public SceneObject? ShowStorageItem(Guid settings, bool fast)
    {
        if (_storageSection.Has(settings))
            return TurnTo(ShopTab.Tab.Storage, settings, fast);
        Log.Error("Объект на складе не найден");
        return null;
    }

    SceneObject? TurnTo(ShopTab.Tab kind, Guid settings, bool fast)
    {
        if (!tabs.TryGet(kind, out var tab))
        {
            Log.Info("Вкладка не найдена");
            return null;
        }
        tabs.SelectTab(tab, fast);
        return GetSection(kind).ShowSlot(settings).GetImageTransform();
    }

    /// <summary>A second tap on the selected card, or null, leaves none selected.</summary>
    public void OnItemSelect(IShopSlot? item)
    {
        _selectedItem?.OnSelected(false);
        _selectedItem = item == _selectedItem ? null : item;
        _selectedItem?.OnSelected(true);
    }

    /// <summary>Hands a kind, or a stored object, to the field. The HUD stays away until it is placed.</summary>
    public void Pick(Entity entity)
    {
        Game.FieldView!.Gui!.Hide(false);
        Game.FieldView.PrepareBuild(entity);
        Close();
    }

    protected override void OnClosing() => _hint?.Hide();

    public static void Forget() => _markedToOpen = Guid.Empty;
}
