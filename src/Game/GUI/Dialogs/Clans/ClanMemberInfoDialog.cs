/*
 * Presents a fellow member and the actions that the player's rank permits on him. Open resolves
 * clan, user and member from the caches, and ShowWhatMayBeDone derives the buttons from the two
 * ranks. OnFrame repeats that when either role changes and closes the dialog when either
 * membership ends. Each action asks first, except the visit, then looks the member up again and
 * runs its request through ServerWait. A smaller priority number means a higher rank, with 1 for
 * the leader.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>A member of the player's clan: his island can be visited, and those above him may change his rank or send him away.</summary>
public class ClanMemberInfoDialog : SingletonWindowBehaviour
{
    const int Leader = 1;

    /// <summary>How often the former leader tries to step down before he leaves the clan with two.</summary>
    const int StepDownTries = 2;

    [Field] AvatarGui avatarGui = null!;
    [Field] AvatarGui clanAvatarGui = null!;
    [Field] Label level = null!;
    [Field] Label memberName = null!;
    [Field] Label _roleText = null!;
    [Field] Label clanName = null!;
    [Field] Label id = null!;
    [Field] SceneObject changeRoleTransform = null!;
    [Field] Button downButton = null!;
    [Field] Button upButton = null!;
    [Field] Button guestButton = null!;
    [Field] Button leaveButton = null!;
    [Field] Label leaveButtonText = null!;

    string publicId = "";
    Server.Clan clan;
    Server.ClanMember clanMember;
    Server.ClanRole? _playerRole;

    static Server.ClansService Clans => Game.Server.Clans;

    /// <summary>
    /// Someone without a role ranks below everybody who has one.
    /// </summary>
    static int PriorityOf(Server.ClanMember member) => member.Role?.Priority ?? int.MaxValue;

    protected override void OnCreated()
    {
        base.OnCreated();
        downButton.Init(OnDownClick, addDefaultSound: true);
        upButton.Init(OnUpClick, addDefaultSound: true);
        leaveButton.Init(OnLeaveClick, addDefaultSound: true);
        guestButton.Init(OnGuestClick, addDefaultSound: true);
    }

    public void Open(string publicId)
    {
        this.publicId = publicId;
        // All three lookups must succeed. Otherwise the dialog is destroyed, as it hasn't been
        // queued yet and so has no opening to undo.
        if (!Clans.TryGetCurrentClan(out clan) || !Game.Server.TryGetUserFromCache(publicId, out var user) || !Clans.TryGetMember(publicId, out clanMember))
        {
            Object.Destroy();
            return;
        }
        avatarGui.Init(user.Avatar);
        clanAvatarGui.Init(clan.Avatar);
        (memberName.Text, level.Text, id.Text, clanName.Text) = (user.Name ?? "", Strings.Number(user.UserLevel), publicId, clan.Tittle);
        if (Clans.TryGetCurrentMember(out var player))
            ShowWhatMayBeDone(player);
        Enqueue(WindowPriority.OnTop);
    }

    void ShowWhatMayBeDone(Server.ClanMember player)
    {
        _playerRole = player.Role;
        // Strictly above: priority 2 may act on 3, but not on another 2.
        var (isSame, isAbove) = (player.ID == clanMember.ID, PriorityOf(player) < PriorityOf(clanMember));
        _roleText.Text = ClanTexts.Role(clanMember.Role);
        changeRoleTransform.Active = !isSame && player.Role is { ChangeRole: true };
        upButton.Interactable = isAbove;
        // Moving down also needs a role below the present one, so the lowest rank can't be
        // lowered.
        downButton.Interactable = isAbove && Clans.Roles.Any(role => role.Priority > PriorityOf(clanMember));
        guestButton.Interactable = publicId != Game.Server.PublicId;
        // One's own membership needs no permission to end; another's needs both the higher rank
        // and the right to cancel.
        leaveButton.Object.Active = isSame || isAbove && player.Role is { CancelMembership: true };
        leaveButtonText.Key = isSame ? "gui/clans/about/leave" : "gui/clans/member/leave";
        // A leader can't leave from here. He has to hand over the clan first, or end it in the
        // clan's own dialog.
        leaveButton.Interactable = !isSame || PriorityOf(player) != Leader;
    }

    /// <summary>Others change ranks and leave while the dialog is open.</summary>
    protected override void OnFrame()
    {
        if (!Clans.TryGetCurrentMember(out var player) || !Clans.TryGetMember(publicId, out var member))
            Close();
        else if (member.Role != clanMember.Role || player.Role != _playerRole)
        {
            // The new member is stored before the buttons are worked out, because they compare
            // against this field. It also stops the same change from being noticed on the next
            // frame.
            clanMember = member;
            ShowWhatMayBeDone(player);
        }
    }

    // ---- ranks

    void OnUpClick()
    {
        // The rank is fixed when the question is asked, so the answer does what the text said even
        // if the rank changes meanwhile. From 3 the member rises to 2; from 2 the next step is the
        // leadership, which has its own warning.
        var asked = PriorityOf(clanMember);
        if (asked == Leader + 1)
            ClanMessageDialog.Confirm("gui/clans/message/owner_text", "gui/clans/message/owner_header", () => RoleUp(asked));
        else
            ClanMessageDialog.Confirm("gui/clans/message/up_text", "gui/clans/message/up_header", () => RoleUp(asked));
    }

    void OnDownClick() => ClanMessageDialog.Confirm("gui/clans/message/down_text", "gui/clans/message/down_header", () => ChangeRole(PriorityOf(clanMember) + 1));

    /// <param name="from">The rank that the player was asked about.</param>
    void RoleUp(int from)
    {
        if (from == Leader + 1)
            ChangeOwner();
        else
            ChangeRole(from - 1);
    }

    static bool TryGetRole(int priority, [NotNullWhen(true)] out Server.ClanRole? role) => (role = Clans.Roles.FirstOrDefault(role => role.Priority == priority)) != null;

    void ChangeRole(int priority)
    {
        // The member is looked up again, since he may have left while the question was open. If he
        // or the role is missing, no request is sent.
        if (TryGetRole(priority, out var role) && Clans.TryGetMember(publicId, out var member))
            ServerWait.For((done, failed) => Clans.UpdateMemberRole(member, role, _ => done(), failed), CloseIfThere);
    }

    void ChangeOwner()
    {
        // Everything needed is gathered before the first request, including the heir's former
        // role, which the old leader takes over.
        if (!Clans.TryGetCurrentLeader(out var leader) || !TryGetRole(Leader, out var highest) || !Clans.TryGetMember(publicId, out var heir) || heir.Role is not { } former)
            return;
        ServerWait.For((done, failed) =>
        {
            // The heir is raised first, so that a failure leaves the old leader in place and the
            // clan is never without one.
            Clans.UpdateMemberRole(heir, highest, _ => StepDown(StepDownTries), failed);

            // With 2 tries, the first failure calls StepDown(1), whose failure is passed on to
            // failed. Each path ends in done or failed, which is what the wait depends on.
            void StepDown(int tries) => Clans.UpdateMemberRole(leader, former, _ => done(), tries > 1 ? _ => StepDown(tries - 1) : failed);
        }, CloseIfThere);
    }

    void OnLeaveClick() => ClanMessageDialog.Confirm("gui/clans/message/leave_text", "gui/clans/message/leave_header", () =>
    {
        if (Clans.TryGetMember(publicId, out var member))
            ServerWait.For((done, failed) => Clans.RemoveFromClan(member, done, failed), CloseIfThere);
    });

    void CloseIfThere()
    {
        // The dialog may be gone by the time the answer arrives, for instance because OnFrame saw
        // that the member had been removed.
        if (this.Exists())
            Close();
    }

    // ---- visits

    void OnGuestClick()
    {
        // Carries the answer from the request to the completion step, as done takes no argument.
        // It is set before done is called, so the later read finds it filled.
        JToken? island = null;
        ServerWait.For((done, failed) => Game.Server.Visit.Visit(publicId, answer =>
        {
            island = answer;
            done();
        }, failed), () =>
        {
            // An answer that can't be read as a world ends in a message, and the player stays
            // where he is.
            if (GuestWorld.Read(island!) is not { } world)
            {
                GetInstance<MessageDialog>().Open(Strings.Errors.Error, "errors/clans/island_refused", TextAlignment.Center, null, WindowPriority.OnTop);
                return;
            }
            // Sent before the change of view, while the current world's name is still that of the
            // world he sets out from.
            SendVisitAnalyticsEvent();
            world.HostId = publicId;
            Game.ToGuestView(world);
        });
    }

    void SendVisitAnalyticsEvent()
    {
        if (Clans.TryGetCurrentMember(out var player))
            Analytics.Event("clan_friend_visited",
                ("hard_balance", Resource.GetValue(Game.Settings.Resources.Hard)), ("energy_balance", Resource.GetValue(Game.Settings.Resources.Energy)),
                ("island", Game.GetCurrentWorldName()), ("members_count", clan.MembersCount), ("player_id", player.UserPublicId), ("friend_id", publicId), ("clan_name", clan.Tittle));
    }
}
