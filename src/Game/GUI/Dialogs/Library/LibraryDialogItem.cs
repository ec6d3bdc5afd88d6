/*
 * Shows one entry and reports clicks on it to the dialog, which owns the selection. Views are
 * recycled by the scrolling list, so Init sets everything anew and takes up the selection again if
 * its entry is the selected one. A view that is recycled while selected makes the dialog drop its
 * reference.
 */
namespace VazuZududuv;

/// <summary>An entry in the library's list: locked, new or read.</summary>
public class LibraryDialogItem : Behaviour, IGuiBehaviour, IPoolRecycleHandler
{
    [Field] StateLook _card = null!;
    [Field] Button _button = null!;
    [Field] EntityImage entityImage = null!;
    [Field] Label _title = null!;

    /// <summary>The level that a locked entry waits for.</summary>
    [Field] Label text = null!;
    [Field] SceneObject selectTransform = null!;
    [Field] SceneObject markTransform = null!;

    LibraryDialog dialog = null!;
    bool isLocked;

    public Entity Entity { get; private set; }
    public LibraryItemDescription Description { get; private set; } = null!;
    public bool IsOpened => !isLocked && LibraryDialog.IsOpened(Description);

    public bool IsSelected
    {
        get => selectTransform.Active;
        set
        {
            selectTransform.Active = value;
            // Locked goes before chosen, so a locked card keeps its look whatever the value.
            _card.State = isLocked ? LookState.Locked : value ? LookState.Chosen : LookState.Open;
        }
    }

    protected override void OnCreated() => _button.Init(OnClick, addDefaultSound: true);

    public void Init(LibraryDialog owner, Entity entity, LibraryItemDescription descr)
    {
        (dialog, Entity, Description, isLocked) = (owner, entity, descr, LibraryDialog.IsLocked(descr));
        entityImage.Init(entity);
        text.Text = isLocked ? $"{Strings.Get("common/level")} {Strings.Number(descr.PlayerLevel)}" : "";
        _title.Text = !isLocked && LibraryDialog.KeyOf(entity) is { } key ? Strings.Get(key) : "";
        markTransform.Active = !isLocked && !IsOpened;
        // Must follow the assignment of isLocked, from which the setter derives the card's look.
        IsSelected = false;
        if (!isLocked && (dialog.SelectedDescription ?? descr) == descr)
            dialog.SetSelected(this);
    }

    void OnClick()
    {
        if (isLocked)
            Motion.Refuse(_card.Object);
        else
            dialog.SetSelected(this);
    }

    public void OnPoolRecycled()
    {
        // Only the view is forgotten. The dialog keeps the entry, so Init selects it again when it
        // scrolls back into sight.
        if (IsSelected)
            dialog.SetSelected(null);
    }
}
