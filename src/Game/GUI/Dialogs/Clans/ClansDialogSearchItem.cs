/*
 * Shows a clan from the search and works out whether the player may enter it. ShowWayIn sets the
 * look, the button and its caption together from the player's own clan, his level, the seats and
 * any query he has sent. Init calls it for a new clan, OnFrame when the query has appeared or
 * gone, and OnEnterClick once the server has answered.
 */
namespace VazuZududuv;

/// <summary>A clan that the search has found, with the way into it.</summary>
public class ClansDialogSearchItem : Behaviour, IGuiBehaviour, IOptimizedScrollItem<ClansDialog, Server.Clan>
{
    [Field] StateLook _look = null!;
    [Field] AvatarGui avatarGui = null!;
    [Field] Label nameText = null!;
    [Field] Label typeText = null!;
    [Field] Label countText = null!;
    [Field] Label requiredLevelText = null!;
    [Field] Button enterButton = null!;
    [Field] Label _enterText = null!;

    ClansDialog dialog = null!;
    Server.Clan clan;
    /// <summary>
    /// What ShowWayIn last found; OnFrame compares it with the current answer to see whether the
    /// row must be drawn again.
    /// </summary>
    bool _hasQuery;

    static Server.ClansService Clans => Game.Server.Clans;

    protected override void OnCreated() => enterButton.Init(OnEnterClick, addDefaultSound: true);

    public void Init(ClansDialog parent, Server.Clan item, int index)
    {
        (dialog, clan) = (parent, item);
        avatarGui.Init(clan.Avatar);
        nameText.Text = clan.Tittle;
        typeText.Text = ClanTexts.Type(clan.Type);
        countText.Text = ClanTexts.Seats(clan.MembersCount);
        requiredLevelText.Text = Strings.Get("gui/map_level_required", ("level", Strings.Number(clan.Level)));
        ShowWayIn();
    }

    void ShowWayIn()
    {
        var hasClan = Clans.TryGetCurrentClan(out var own);
        var isTooHigh = Game.PlayerProfile.GetPlayerLevel() < clan.Level;
        var needsConsent = clan.Type == Server.ClanType.Confirm;
        _hasQuery = Clans.HasQuery(clan);
        // A query counts as waiting only where the clan has to consent.
        var isAsked = needsConsent && _hasQuery;
        // The player's own clan is shown as done even if its required level is now above his.
        _look.State = hasClan && own.ID == clan.ID ? LookState.Done : isTooHigh ? LookState.Locked : LookState.Open;
        enterButton.Interactable = !hasClan && !isTooHigh && !isAsked && !ClansDialog.IsFull(clan);
        // The first match wins, so a clan already asked says so even when it is full.
        _enterText.Key = isAsked ? "gui/clans/search/asked" : ClansDialog.IsFull(clan) ? "gui/clans/search/full" : needsConsent ? "gui/clans/search/ask" : "gui/clans/search/join";
    }

    /// <summary>The clan may turn the player down while he looks at it.</summary>
    protected override void OnFrame()
    {
        if (_hasQuery != Clans.HasQuery(clan))
            ShowWayIn();
    }

    void OnEnterClick()
    {
        // Both are copied, since the row may show another clan by the time the server answers.
        var (asked, window) = (clan, dialog);
        ServerWait.For((done, failed) => Clans.CreateQuery(asked, done, failed), () =>
        {
            ShowAgain();
            // Only a clan of the free type refreshes the whole window, and only if the window
            // still exists by then.
            if (asked.Type == Server.ClanType.Free && window.Exists())
                window.Refresh();
        }, ShowAgain);

        void ShowAgain()
        {
            // The answer may come after the row is gone; if it is there, it is drawn for whichever
            // clan it shows now.
            if (this.Exists())
                ShowWayIn();
        }
    }
}
