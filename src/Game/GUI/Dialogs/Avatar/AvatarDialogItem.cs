namespace VazuZududuv;

/// <summary>An avatar or a frame to choose. A locked one can be looked at, too.</summary>
public class AvatarDialogItem : Behaviour, IGuiBehaviour
{
    const float LockedAlpha = 0.5f;

    [Field] Button button = null!;
    [Field] Image image = null!;
    [Field] SceneObject select = null!;
    [Field] SceneObject current = null!;
    [Field] SceneObject? locked;

    IAvatarDialog dialog = null!;

    public Guid Guid { get; private set; }
    public bool IsSelect { get => select.Active; set => select.Active = value; }
    public bool IsCurrent { get => current.Active; set => current.Active = value; }

    /// <summary>It holds also where the template has no mark for it.</summary>
    public bool IsLock
    {
        get;
        set
        {
            field = value;
            if (locked != null)
                (locked.Active, image.Color) = (value, Color.White.WithAlpha(value ? LockedAlpha : 1));
        }
    }

    protected override void OnCreated() => button.Init(() => dialog.OnSelectItem(this), addDefaultSound: true);

    public void Init(IAvatarDialog owner, Guid guid, Sprite? sprite, bool isLock) =>
        (dialog, Guid, image.Sprite, IsLock, IsSelect, IsCurrent) = (owner, guid, sprite, isLock, false, false);
}
