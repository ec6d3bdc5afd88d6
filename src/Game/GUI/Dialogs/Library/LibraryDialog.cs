/*
 * Lists the library's entries by category and shows the page of the selected one, paying energy
 * when it is first opened. OnOpen selects the first unread entry, builds the rows and shows the
 * page. From then on the list's items call SetSelected, both on a click and when they are filled.
 * Which entries are read is kept in the Library component of the home world's singleton, and the
 * selection is kept here, apart from the views that scrolling recycles.
 */
namespace VazuZududuv;

/// <summary>What the player may read about the islands. Each page pays some energy, once.</summary>
public class LibraryDialog : WindowBehaviour, IFieldGui
{
    const int ItemsInLine = 3;

    /// <summary>A row of the list: a category's header, or some of its entries.</summary>
    public sealed record Item(string? Header, (Entity Entity, LibraryItemDescription Description)[] Items);

    [Field] OptimizedScroll scroll = null!;
    [Field] EntityImage entityImage = null!;
    [Field] Label nameText = null!;
    [Field] Label descrText = null!;
    [Field] Button openButton = null!;
    [Field] Label takeValue = null!;
    [Field] SceneObject _readMark = null!;
    [Field] LibraryDialogLine lineTemplate = null!;

    /// <summary>Null while the selected entry is scrolled out of sight.</summary>
    LibraryDialogItem? selectedItem;
    /// <summary>
    /// The building that the dialog was opened from, kept because FieldPanel needs it at closing.
    /// </summary>
    Entity buildingEntity;
    /// <summary>
    /// Tells Hide whether the window has got as far as OnOpen or has only been queued.
    /// </summary>
    bool _wasOpened;

    public Entity SelectedEntity { get; private set; }
    public LibraryItemDescription? SelectedDescription { get; private set; }

    static int Reward => Game.BalanceManager.Settings.LibraryReward;

    /// <summary>
    /// Null until the home world has a Library component; readers take that as nothing opened yet.
    /// </summary>
    static HashSet<Guid>? OpenItems => Game.HomeWorld.Singleton.Match(out Library library) ? library.OpenItems : null;

    public static bool IsOpened(LibraryItemDescription entry) => OpenItems?.Contains(entry.AssetGuid) == true;

    /// <summary>
    /// The level itself is enough: an entry for level 5 is locked at 4 and free at 5.
    /// </summary>
    public static bool IsLocked(LibraryItemDescription entry) => Game.PlayerProfile.GetPlayerLevel() < entry.PlayerLevel;

    /// <summary>An entry that the dialog doesn't show could never be opened, and doesn't count.</summary>
    public static bool HasNewItems(HashSet<Guid>? openedItems) =>
        Game.Settings.Library.Categories.SelectMany(EntriesOf).Any(entry => !IsLocked(entry.Description) && openedItems?.Contains(entry.Description.AssetGuid) != true);

    static IEnumerable<(Entity Entity, LibraryItemDescription Description)> EntriesOf(string category)
    {
        // Entries whose asset has no entity in the settings are passed over, both in the list and
        // in the search for new ones.
        foreach (var (_, entry) in Game.BalanceManager.LibraryBalance)
            if (entry.Category == category && Game.Settings.TryGet((Settings)(Guid)entry.AssetGuid, out Entity entity))
                yield return (entity, entry);
    }

    /// <summary>The key of an entry's title; null when it has no texts.</summary>
    public static string? KeyOf(Entity entry) => entry.Match(out LocalizationID id) ? "library/" + id.Value : null;

    protected override void OnCreated() => openButton.Init(OnOpenClick, addDefaultSound: true);

    public void Show(Entity entity) => Open(entity);

    public void Hide() => FieldPanel.Hide(this, _wasOpened);

    public void Open(Entity building)
    {
        buildingEntity = building;

        // Without its sign the reward would look like a price.
        takeValue.Text = "+" + Strings.Number(Reward);
        Enqueue(WindowPriority.Low);
        Analytics.DialogOpen("library", "");
    }

    protected override void OnOpen()
    {
        _wasOpened = true;
        FieldPanel.OnOpen(this);
        // Both start off, so neither shows when there is no page. ShowPage then turns on exactly
        // one of them.
        openButton.Object.Active = _readMark.Active = false;
        var rows = ListRows();

        // The page that the bubble has called the player for lies open.
        var unread = rows.SelectMany(static row => row.Items).FirstOrDefault(static entry => !IsLocked(entry.Description) && !IsOpened(entry.Description));
        (SelectedEntity, SelectedDescription) = unread;
        // The selection must be set before this, because each item compares itself with it while
        // being filled. With nothing unread the selection is null, and the first unlocked item to
        // be filled selects itself.
        scroll.Init(this, rows, lineTemplate);
        if (SelectedDescription == null)
            return;
        ShowPage();
        // Headers count as rows here. The rows at 0 to 2 need no jump, and -1 for a row not found
        // fails the test as well.
        if (rows.FindIndex(row => row.Items.Contains(unread)) is > 2 and var index)
            scroll.JumpTo(index);
    }

    static List<Item> ListRows()
    {
        var rows = new List<Item>();
        foreach (var category in Game.Settings.Library.Categories)
        {
            // Seven entries make rows of 3, 3 and 1. Entries of the same level are ordered by key,
            // not by title, so the order is the same in every language.
            var lines = EntriesOf(category)
                .OrderBy(static entry => entry.Description.PlayerLevel).ThenBy(static entry => KeyOf(entry.Entity), StringComparer.Ordinal)
                .Chunk(ItemsInLine).Select(static entries => new Item(null, entries)).ToList();
            // A category without entries gets no header either.
            if (lines.Count > 0)
                rows.AddRange([new Item(category, []), .. lines]);
        }
        return rows;
    }

    /// <summary>Null lets go of the entry's view, and leaves its page open.</summary>
    public void SetSelected(LibraryDialogItem? item)
    {
        // The old view must let go first, or two items would look chosen at once.
        selectedItem?.IsSelected = false;
        selectedItem = item;
        if (item == null)
            return;
        item.IsSelected = true;
        (SelectedEntity, SelectedDescription) = (item.Entity, item.Description);
        ShowPage();
    }

    void ShowPage()
    {
        entityImage.Init(SelectedEntity);
        if (KeyOf(SelectedEntity) is { } key)
            (nameText.Text, descrText.Text) = (Strings.Get(key), Strings.Get(key + "_descr"));
        _readMark.Active = IsOpened(SelectedDescription!);
        openButton.Object.Active = !_readMark.Active;
    }

    public void OnOpenClick()
    {
        // An entry that has been opened pays nothing more, which keeps the reward to one payment.
        if (SelectedDescription is not { } entry || IsOpened(entry))
            return;
        var energy = Game.Settings.Resources.Energy;
        Resource.Add(energy, Reward, "library", IncomeSource.Reward, UpdateMode.Model);
        Game.Gui!.DropProfit.Drop(openButton.Object.Position, energy, Reward);

        var opened = OpenItems ?? [];
        opened.Add(entry.AssetGuid);
        // The entry is added before this, so HasNewItems no longer counts it. The stored flag is
        // thus right for the entries that remain.
        Game.HomeWorld.Singleton.Set(new Library(opened, HasNewItems(opened)));
        // Must follow the Set above, since it reads the stored entries to swap the button for the
        // read mark.
        ShowPage();
        // Filling the item again removes its mark for a new entry. It matches the selection, so it
        // selects itself once more.
        selectedItem?.Init(this, SelectedEntity, entry);
        Game.Save();
    }

    protected override void OnClosing() => FieldPanel.OnClosing(buildingEntity);
}
