/*
 * Lets the player choose an avatar and a frame from two lists, of which one is shown at a time,
 * and previews the pair before it is saved. Open builds both lists, fills their containers and
 * shows the avatars. A click on an item comes back through OnSelectItem, which moves the mark,
 * redraws the preview and decides whether saving is allowed. Which list is active tells what kind
 * an item is, so the lists have to be switched before an item is selected. Subclasses supply the
 * lock rules and take the pair when it is previewed or saved.
 */
namespace VazuZududuv;

/// <summary>Chooses a picture and a frame for it, each out of the settings that have a certain component.</summary>
public abstract class AvatarDialog<TAvatarDescription, TFrameDescription> : WindowBehaviour, IAvatarDialog
    where TAvatarDescription : BalanceDescription
    where TFrameDescription : BalanceDescription
{
    protected readonly record struct Entry<T>(Guid Guid, Sprite? Picture, T Description, bool IsLocked);

    [Field] Button? avatarButton;
    [Field] Button? frameButton;
    [Field] Button saveButton = null!;
    [Field] AvatarGui avatarGui = null!;
    [Field] Label? requiredText;
    [Field] SceneObject avatarsRectTransform = null!;
    [Field] SceneObject avatarsContainer = null!;
    [Field] SceneObject framesRectTransform = null!;
    [Field] SceneObject framesContainer = null!;

    /// <summary>The tab whose list is shown, and the other one.</summary>
    [Field] Sprite? normalButton;
    [Field] Sprite? pressedButton;
    [Field] AvatarDialogItem itemTemplate = null!;

    AvatarDialogItem? selectedAvatar;
    AvatarDialogItem? selectedFrame;
    /// <summary>
    /// The pair that Open was given. A locked choice falls back to it on saving.
    /// </summary>
    Guid currentAvatar;
    Guid currentFrame;

    protected List<Entry<TAvatarDescription>> Avatars { get; private set; } = [];
    protected List<Entry<TFrameDescription>> Frames { get; private set; } = [];

    protected override void OnCreated()
    {
        avatarButton?.Init(OnAvatarClick, addDefaultSound: true);
        frameButton?.Init(OnFrameClick, addDefaultSound: true);
        saveButton.Init(OnSaveClick, addDefaultSound: true);
    }

    public void Open(Guid avatar, Guid frame)
    {
        (currentAvatar, currentFrame) = (avatar, frame);
        // The preview needs both halves before the first selection, which replaces one and reads
        // the other back from it.
        avatarGui.Init(avatar, frame);
        Avatars = FindAll<TAvatarDescription>(IsAvatarLock);
        Frames = FindAll<TFrameDescription>(IsFrameLock);
        // The hook runs between finding and filling, so a subclass that sorts or trims the lists
        // in place changes what is shown.
        OnAvatarsInitialized();
        selectedAvatar = Fill(avatarsContainer, Avatars, avatar);
        selectedFrame = Fill(framesContainer, Frames, frame);
        OnAvatarClick();
        Enqueue(WindowPriority.OnTopUltimate);
    }

    /// <summary>
    /// The lock check gets no label here: only its answer is wanted, not the reasons.
    /// </summary>
    protected static List<Entry<T>> FindAll<T>(Func<T, Label?, bool> isLocked) where T : BalanceDescription =>
    [
        .. from found in Game.Settings.Group().Enumerate<Settings, GuiImageLazyLoad, T>()
           select new Entry<T>(found.Component1.Value, found.Component2.Sprite, found.Component3, isLocked(found.Component3, null)),
    ];

    /// <returns>The item of the current choice; null when that isn't among them.</returns>
    AvatarDialogItem? Fill<T>(SceneObject container, List<Entry<T>> entries, Guid current) =>
        container.Fill(itemTemplate, entries, (item, entry) =>
        {
            // Init clears both marks, so they can only be set after it.
            item.Init(this, entry.Guid, entry.Picture, entry.IsLocked);
            item.IsCurrent = item.IsSelect = entry.Guid == current;
        }).Find(static item => item.IsCurrent);

    public void OnAvatarClick() => ShowList(isAvatars: true);

    public void OnFrameClick() => ShowList(isAvatars: false);

    void ShowList(bool isAvatars)
    {
        ShowTab(avatarButton, isAvatars);
        ShowTab(frameButton, !isAvatars);
        (avatarsRectTransform.Active, framesRectTransform.Active) = (isAvatars, !isAvatars);
        // Selecting the tab's remembered item again redoes its lock check, since the save button
        // and the reasons follow the tab in view.
        OnSelectItem(isAvatars ? selectedAvatar : selectedFrame);
    }

    void ShowTab(Button? tab, bool isChosen)
    {
        if (tab == null)
            return;
        tab.Object.Get<Image>()!.Sprite = isChosen ? normalButton : pressedButton;
        WordTab.Paint(tab.Object.GetInChildren<Label>(includeInactive: true)!, isChosen);
    }

    /// <summary>The list that is shown tells whether it is an avatar or a frame.</summary>
    public virtual void OnSelectItem(AvatarDialogItem? item)
    {
        var isAvatar = avatarsRectTransform.Active;
        // A ref, so that the assignment below changes the field of the right kind.
        ref var selected = ref isAvatar ? ref selectedAvatar : ref selectedFrame;
        selected?.IsSelect = false;
        selected = item;
        // Reasons and button are reset before the null check, so a tab without a choice shows no
        // old reasons and can be saved.
        requiredText?.Text = "";
        AllowSaving(true);
        if (item == null)
            return;

        item.IsSelect = true;
        avatarGui.Init(isAvatar ? item.Guid : avatarGui.CurrentAvatar, isAvatar ? avatarGui.CurrentFrame : item.Guid);
        OnAvatarChanged(avatarGui.CurrentAvatar, avatarGui.CurrentFrame);
        // The lock rule is asked again, although the item knows its state, because this time it
        // has to write the reasons into the label.
        AllowSaving(!(isAvatar
            ? IsAvatarLock(Avatars.Find(entry => entry.Guid == item.Guid).Description, requiredText)
            : IsFrameLock(Frames.Find(entry => entry.Guid == item.Guid).Description, requiredText)));
    }

    void AllowSaving(bool isAllowed)
    {
        saveButton.Interactable = isAllowed;
        saveButton.Object.Get<Image>()!.Material = isAllowed ? null : Game.Settings.Materials.ImageGrayscale;
    }

    public void OnSaveClick()
    {
        SetCurrentAvatar(Choice(selectedAvatar, currentAvatar), Choice(selectedFrame, currentFrame));
        Close();
    }

    /// <summary>
    /// No selection gives the empty Guid, and a locked one gives the current choice. If a locked
    /// avatar is picked and then an open frame on the other tab, saving is allowed and stores the
    /// old avatar with the new frame.
    /// </summary>
    static Guid Choice(AvatarDialogItem? selected, Guid current) => selected == null ? Guid.Empty : selected.IsLock ? current : selected.Guid;

    protected virtual void OnAvatarsInitialized() { }

    /// <param name="requiredText">Gets the reasons.</param>
    protected abstract bool IsAvatarLock(TAvatarDescription avatar, Label? requiredText);

    protected abstract bool IsFrameLock(TFrameDescription frame, Label? requiredText);

    /// <summary>The preview shows another pair.</summary>
    protected abstract void OnAvatarChanged(Guid avatar, Guid frame);

    protected abstract void SetCurrentAvatar(Guid avatar, Guid frame);
}
