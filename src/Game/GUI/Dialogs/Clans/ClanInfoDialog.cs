/*
 * Shows the details of the current clan and offers one of two buttons, depending on the player's
 * rank. Both buttons lead to OnLeaveClick, which picks the question by rank and sends the request
 * after confirmation. OnFrame watches the membership, so the dialog closes without the request
 * having to report back to it.
 */
namespace VazuZududuv;

/// <summary>The player's clan, and the way out of it: a member leaves, the leader ends it.</summary>
public class ClanInfoDialog : SingletonWindowBehaviour
{
    [Field] AvatarGui avatarGui = null!;
    [Field] Label clanName = null!;
    [Field] Label clanDescription = null!;
    [Field] Label membersCount = null!;
    [Field] Label type = null!;
    [Field] Label level = null!;
    [Field] Label lang = null!;
    [Field] Label id = null!;
    [Field] Button leaveButton = null!;
    [Field] Button deleteButton = null!;

    static Server.ClansService Clans => Game.Server.Clans;

    /// <summary>
    /// False also for a player without a clan or without a role.
    /// </summary>
    static bool IsLeader => Clans.TryGetCurrentMember(out var member) && member.Role is { Priority: 1 };

    protected override void OnCreated()
    {
        base.OnCreated();
        leaveButton.Init(OnLeaveClick, addDefaultSound: true);
        deleteButton.Init(OnLeaveClick, addDefaultSound: true);
    }

    public void Open()
    {
        // Without a clan the labels stay untouched and the window is queued all the same; OnFrame
        // closes it when it finds no current member.
        if (Clans.TryGetCurrentClan(out var clan))
        {
            avatarGui.Init(clan.Avatar);
            (clanName.Text, clanDescription.Text) = (clan.Tittle, clan.Description);
            membersCount.Text = ClanTexts.Seats(clan.MembersCount);
            type.Text = ClanTexts.Type(clan.Type);
            level.Text = Strings.Number(clan.Level);
            lang.Text = ClanTexts.Language(clan.Language);
            id.Text = Strings.Number(clan.ID);
        }
        ShowWayOut();
        Enqueue(WindowPriority.OnTop);
    }

    void ShowWayOut() => (leaveButton.Object.Active, deleteButton.Object.Active) = (!IsLeader, IsLeader);

    protected override void OnFrame()
    {
        // The buttons are chosen anew each frame, since the rank can change while the dialog is
        // open.
        if (Clans.TryGetCurrentMember(out _))
            ShowWayOut();
        else
            Close();
    }

    void OnLeaveClick()
    {
        // The rank is kept from the moment of asking. If a member is made leader before he
        // confirms, false no longer equals IsLeader in Leave and nothing is sent.
        var isLeader = IsLeader;
        if (isLeader)
            ClanMessageDialog.Confirm("gui/clans/message/delete_text", "gui/clans/message/delete_header", () => Leave(isLeader));
        else
            ClanMessageDialog.Confirm("gui/clans/message/leave_own_text", "gui/clans/message/leave_own_header", () => Leave(isLeader));
    }

    /// <summary>The dialog closes by itself once the player has no clan.</summary>
    /// <param name="asLeader">Who is made the leader while he is asked about leaving hasn't agreed to end the clan.</param>
    static void Leave(bool asLeader)
    {
        if (Clans.TryGetCurrentMember(out _) && asLeader == IsLeader)
            ServerWait.For(asLeader ? Clans.DestroyCurrentClan : Clans.LeaveCurrentClan);
    }
}
