/*
 * Fills one row of the list of join requests and sends the player's answer to the server. The row
 * doesn't remove itself after an answer: the list is bound to the clan service's queries, and the
 * dialog closes when these are empty.
 */
namespace VazuZududuv;

/// <summary>A player who asks to join, and the two answers.</summary>
public class ClanRequestsDialogItem : Behaviour, IGuiBehaviour, IOptimizedScrollItem<ClanRequestsDialog, Server.ClanQuery>
{
    [Field] Label levelText = null!;
    [Field] Label nameText = null!;
    [Field] Label langText = null!;
    [Field] AvatarGui avatarGui = null!;
    [Field] Button acceptButton = null!;
    [Field] Button rejectButton = null!;

    Server.ClanQuery query;

    protected override void OnCreated()
    {
        acceptButton.Init(OnAcceptClick, addDefaultSound: true);
        rejectButton.Init(OnRejectClick, addDefaultSound: true);
    }

    public void Init(ClanRequestsDialog parent, Server.ClanQuery item, int index)
    {
        // Kept for the buttons, whose handlers run later and need the whole query. They don't use
        // the user, so a row without one can still be answered, with its name and level left
        // empty.
        query = item;
        var user = item.User.User;
        levelText.Text = user == null ? "" : Strings.Number(user.UserLevel);
        nameText.Text = user?.Name ?? "";
        langText.Text = ClanTexts.Language(user?.Language);
        avatarGui.Init(user?.Avatar);
    }

    void OnAcceptClick() => ServerWait.For((done, failed) => Game.Server.Clans.AcceptQuery(query, done, failed));

    void OnRejectClick() => ServerWait.For((done, failed) => Game.Server.Clans.RemoveQuery(query, done, failed));
}
