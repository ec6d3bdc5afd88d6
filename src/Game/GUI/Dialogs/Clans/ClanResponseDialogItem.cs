/*
 * Shows one donor with the resource and the summed amount that the dialog has worked out. An
 * unknown user leaves level, name and role empty, but the gift is still shown.
 */
namespace VazuZududuv;

/// <summary>A member who has helped, and with how much.</summary>
public class ClanResponseDialogItem : Behaviour, IGuiBehaviour
{
    [Field] Label levelText = null!;
    [Field] Label userText = null!;
    [Field] Label roleText = null!;
    [Field] Label countText = null!;
    [Field] AvatarGui avatarGui = null!;
    [Field] EntityImage resourceImage = null!;

    public void Init(Server.User? user, Guid resource, int count)
    {
        levelText.Text = user == null ? "" : Strings.Number(user.UserLevel);
        userText.Text = user?.Name ?? "";
        roleText.Text = ClanTexts.RoleOf(user);
        countText.Text = Strings.Number(count);
        avatarGui.Init(user?.Avatar);
        resourceImage.Init(resource);
    }
}
