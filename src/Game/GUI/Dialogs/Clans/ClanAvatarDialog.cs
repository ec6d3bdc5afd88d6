namespace VazuZududuv;

/// <summary>Chooses the emblem of a new clan and the flag that it lies on. All of them can be had.</summary>
public class ClanAvatarDialog : AvatarDialog<ClanAvatarDescription, ClanAvatarFrameDescription>
{
    [Field] Label avatarName = null!;

    AvatarGui targetGui = null!;

    public void Open(AvatarGui target)
    {
        targetGui = target;
        OnAvatarChanged(target.CurrentAvatar, target.CurrentFrame);
        Open(target.CurrentAvatar, target.CurrentFrame);
    }

    protected override bool IsAvatarLock(ClanAvatarDescription avatar, Label? requiredText) => false;

    protected override bool IsFrameLock(ClanAvatarFrameDescription frame, Label? requiredText) => false;

    protected override void OnAvatarChanged(Guid avatar, Guid frame)
    {
        if (Game.Settings.TryGet(avatar, out ID id))
            avatarName.Text = Strings.Get("gui/clansavatar/avatar/" + id.Value);
    }

    protected override void SetCurrentAvatar(Guid avatar, Guid frame) => targetGui.Init(avatar, frame);
}
