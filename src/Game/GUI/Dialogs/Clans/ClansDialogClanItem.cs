/*
 * Fills a member's row from two sources: the member record gives the id and role, the user cache
 * gives the name, level, avatar and last visit. The tap handler is bound once in OnCreated and
 * reads Member at the moment of the tap, so it follows whatever Init has set last. Between calls
 * of Init, OnFrame keeps only the count of help given up to date.
 */
namespace VazuZududuv;

/// <summary>A member in the list of the player's clan.</summary>
public class ClansDialogClanItem : Behaviour, IGuiBehaviour, IOptimizedScrollItem<ClansDialog, Server.ClanMember>
{
    [Field] Image backgroundImage = null!;
    [Field] Button button = null!;
    [Field] Label levelText = null!;
    [Field] Label nameText = null!;
    [Field] Label roleText = null!;
    [Field] Label responsesCountText = null!;
    [Field] Label onlineText = null!;
    [Field] SceneObject _onlineLight = null!;
    [Field] AvatarGui avatarGui = null!;
    [Field] Sprite backgroundSprite = null!;
    [Field] Sprite playerBackgroundSprite = null!;

    /// <summary>
    /// The count now on the label, which OnFrame compares with the current one so that the text is
    /// written only on a change.
    /// </summary>
    int responses;

    public ClansDialog Dialog { get; private set; } = null!;
    public Server.ClanMember Member { get; private set; }

    /// <summary>
    /// A member without an id, or one with no responses on record, counts as 0.
    /// </summary>
    int Given => Member.UserPublicId != null && Game.Server.Help.TryGetUserResponses(Member.UserPublicId, out var given) ? given : 0;

    protected override void OnCreated() =>
        button.Init(() => SingletonWindowBehaviour.GetInstance<ClanMemberInfoDialog>().Open(Member.UserPublicId), addDefaultSound: true);

    public void Init(ClansDialog parent, Server.ClanMember item, int index)
    {
        (Dialog, Member) = (parent, item);
        // A user who isn't cached leaves the name, level and last visit blank; the role still
        // shows, as it comes from the member record.
        Game.Server.TryGetUserFromCache(item.UserPublicId, out var user);
        backgroundImage.Sprite = item.UserPublicId == Game.Server.PublicId ? playerBackgroundSprite : backgroundSprite;
        levelText.Text = user == null ? "" : Strings.Number(user.UserLevel);
        nameText.Text = user?.Name ?? "";
        roleText.Text = ClanTexts.Role(item.Role);
        avatarGui.Init(user?.Avatar);
        onlineText.Text = user == null ? "" : LastSeen(user);
        _onlineLight.Active = user is { Online: true };
        responsesCountText.Text = Strings.Number(responses = Given);
    }

    static string LastSeen(Server.User user)
    {
        if (user.Online)
            return Strings.Get("gui/clans/member/online");
        // Without the server's time the days can't be counted, so the label stays empty.
        if (!Game.Server.TryGetTime(out var now))
            return "";
        // LastOnline is in seconds since the Unix epoch. A visit 216000 seconds ago gives 2.5
        // days, shown as 2 because the cast drops the fraction.
        var days = ((now - DateTime.UnixEpoch).TotalSeconds - user.LastOnline) / TimeSpan.SecondsPerDay;
        return days < 1 ? Strings.Get("gui/clans/member/last day") : Strings.Get("gui/clans/member/last days", ("value", Strings.Number((int)days)));
    }

    protected override void OnFrame()
    {
        if (Given != responses)
            responsesCountText.Text = Strings.Number(responses = Given);
    }
}
