namespace VazuZududuv;

/// <summary>
/// The clans' window. A member gets the chat and the members, anybody else the form for a new clan, and both the search.
/// It turns from one layout to the other by itself.
/// </summary>
public partial class ClansDialog : SingletonWindowBehaviour
{
    [Field] Tabs tabs = null!;
    [Field] Tab createClanTab = null!;
    [Field] DialogTab chatTab = null!;
    [Field] DialogTab clanTab = null!;
    [Field] Tab _searchTab = null!;
    [Field] Label headerText = null!;

    /// <summary>Stands beside the chat and beside the members.</summary>
    [Field] SceneObject _clanCard = null!;
    [Field] Button clanButton = null!;
    [Field] AvatarGui clanAvatarGui = null!;
    [Field] Label clanName = null!;

    [Field] SceneObject _membersPage = null!;
    [Field] OptimizedScroll clanContainer = null!;
    [Field] Label clanMembersCountText = null!;
    [Field] SceneObject clanActiveState = null!;
    [Field] Button clanRequests = null!;
    [Field] ClansDialogClanItem clansDialogClanItem = null!;

    IReadOnlyList<Server.ClanMember>? clanMembers;
    (int Online, int All) _shownMembers = (-1, -1);

    static Server.ClansService Clans => Game.Server.Clans;

    static bool IsMember => Clans.TryGetCurrentMember(out _) && Clans.TryGetCurrentClan(out _);

    bool ShowsClan => clanTab.Object.Active;

    /// <summary>The player may have looked up from what he is writing.</summary>
    protected override bool IsWorthKeeping => new[] { chatInputText, createClanName, createClanDescription }.Any(static input => input.Text.Length > 0);

    protected override void OnCreated()
    {
        base.OnCreated();
        tabs.OnTabChanged += OnTabChanged;
        clanTab.SetContent(_membersPage);
        clanButton.Init(OnClanClick, addDefaultSound: true);
        clanRequests.Init(OnClanRequestsClick, addDefaultSound: true);
        BindChat();
        BindForm();
        BindSearch();
    }

    public void Open() => Enqueue(WindowPriority.Low);

    protected override void OnOpen()
    {
        chatTab.Counter!.Init(() => chatTab.IsActive ? 0 : ClanNews.Unread());
        clanTab.Counter!.Init(ClanNews.JoinRequests);
        OnTabChanged(0);
        Refresh();
        Clans.RefreshMembers();
    }

    public void Refresh()
    {
        if (!IsOpen)
            return;
        var isMember = IsMember;

        // A member's search keeps to his language, and the list of languages has no way back to all of them.
        if (ShowsClan && !isMember)
            searchLanguage = null;
        createClanTab.Object.Active = !isMember;
        chatTab.Object.Active = clanTab.Object.Active = isMember;
        if (isMember)
            ShowClan();
        else
            ShowForm();
        ShowSearch();
    }

    void ShowClan()
    {
        Clans.TryGetCurrentClan(out var clan);
        Clans.TryGetCurrentMembers(out clanMembers);
        clanAvatarGui.Init(clan.Avatar);
        clanName.Text = clan.Tittle;
        RefreshState();
        clanContainer.Init(this, clanMembers, clansDialogClanItem, RefreshState);
        clanContainer.Sort<Server.ClanMember>(static (a, b) => (a.Role?.Priority ?? int.MaxValue, a.ID).CompareTo((b.Role?.Priority ?? int.MaxValue, b.ID)));
        chatPool = Game.Server.Chat.ClanMessages;
        OnChatFilterChanged(chatFilterDropdown.Value);
        (searchLanguage, searchNameText.Text) = (Texts.Language, "");
        if (tabs.SelectedTab != clanTab)
            tabs.SelectTab(chatTab, fast: true);
    }

    /// <summary>Counts the members. When the clan is gone, so are its lists.</summary>
    public void RefreshState()
    {
        if (!IsMember)
        {
            (clanMembers, chatPool) = (null, null);
            clanContainer.Init(this, clanMembers, clansDialogClanItem);
            chatMessages.Init<Behaviour, Server.ChatMessage>(this, null, chatItemTemplate);
            Turn();
            return;
        }
        var (online, all) = (0, clanMembers!.Count);
        for (var i = 0; i < all; i++)
            if (Game.Server.TryGetUserFromCache(clanMembers[i].UserPublicId, out var user) && user.Online)
                online++;
        if (_shownMembers == (online, all))
            return;
        _shownMembers = (online, all);
        clanActiveState.Active = all < Clans.MaximumClanMembers;
        chatOnlineCountText.Text = $"{online}/{all}";
        clanMembersCountText.Text = ClanTexts.Seats(all);
    }

    /// <summary>The player has joined or left, so what the last search has counted is wrong.</summary>
    void Turn()
    {
        if (!IsOpen || ShowsClan == IsMember)
            return;
        Forget();
        Refresh();
    }

    protected override void OnFrame()
    {
        if (!IsOpen)
            return;
        if (ShowsClan)
            RefreshState();
        else
            Turn();
        if (!ShowsClan)
            return;
        clanRequests.Object.Active = ClanNews.JoinRequests() > 0;
        FollowChat();
    }

    void OnTabChanged(int index)
    {
        headerText.Text = tabs[index].Object.GetInChildren<Label>(includeInactive: true)!.Text;
        _clanCard.Active = tabs[index] == chatTab || tabs[index] == clanTab;
    }

    static void OnClanClick() => GetInstance<ClanInfoDialog>().Open();

    static void OnClanRequestsClick() => GetInstance<ClanRequestsDialog>().Open();
}
