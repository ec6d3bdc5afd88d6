/*
 * Runs the chat page of the clans' window: choosing what is listed, sending lines and opening the
 * dialog for a help request. ShowClan sets chatPool, and it is null while the player has no clan.
 * While the clan is shown, FollowChat runs every frame and rebuilds the list when the filter's
 * result has changed in size. The static filters also serve the count of unread lines.
 */
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

// The chat, with the members' requests for help in it.
public partial class ClansDialog
{
    [Field] SceneObject _chatPage = null!;
    [Field] Dropdown chatFilterDropdown = null!;
    [Field] Button chatRequestButton = null!;
    [Field] TextInput chatInputText = null!;
    [Field] Button _sendButton = null!;
    [Field] OptimizedScroll chatMessages = null!;
    [Field] Label chatOnlineCountText = null!;
    [Field] ClansDialogChatItem chatItemTemplate = null!;
    [Field] SceneObject _emptyChat = null!;

    /// <summary>Takes the button's place while the player's request is open.</summary>
    [Field] SceneObject _askedNote = null!;

    Server.IMessagePool? chatPool;
    Predicate<Server.ChatMessage> _chatFilter = ChatAllFilter;

    /// <summary>
    /// Ordinary messages always pass; a help message passes only while its request can still be
    /// answered.
    /// </summary>
    public static bool ChatAllFilter(Server.ChatMessage message) => ChatMessagesFilter(message) || IsRequestValid(message.DataID);

    public static bool ChatRequestsFilter(Server.ChatMessage message) => !ChatMessagesFilter(message) && IsRequestValid(message.DataID);

    public static bool ChatMessagesFilter(Server.ChatMessage message) => message.Type != Server.ChatMessageType.Help;

    /// <summary>
    /// An unknown request isn't valid. A known one is until its end is reached or it is full: 3 of
    /// 5 passes, 5 of 5 doesn't. While the server's time is unknown, the end is left out of
    /// account.
    /// </summary>
    public static bool IsRequestValid(long id) =>
        Game.Server.Help.TryGetRequest(id, out var request) && !(Game.Server.TryGetTime(out var now) && now >= request.End) && request.Received < request.Count;

    void BindChat()
    {
        chatTab.SetContent(_chatPage);
        chatFilterDropdown.SetOptions([Strings.Get("gui/clans/chat/filter all"), Strings.Get("gui/clans/chat/filter requests"), Strings.Get("gui/clans/chat/filter messages")]);
        chatFilterDropdown.Changed += OnChatFilterChanged;
        chatRequestButton.Init(OnChatRequestClick, addDefaultSound: true);
        chatInputText.MaxLength = Server.ChatService.LongestMessage;
        chatInputText.Submitted += OnChatsubmit;
        _sendButton.Init(() => OnChatsubmit(chatInputText.Text), addDefaultSound: true);
    }

    /// <summary>
    /// The values follow the order of the options in BindChat: 1 is requests, 2 is messages,
    /// anything else is all. It is also called with the unchanged value, to bind the list again
    /// after the pool or the result has changed.
    /// </summary>
    void OnChatFilterChanged(int value)
    {
        _chatFilter = value switch { 2 => ChatMessagesFilter, 1 => ChatRequestsFilter, _ => ChatAllFilter };
        chatMessages.Init<Behaviour, Server.ChatMessage>(this, chatPool?.Messages, chatItemTemplate, filter: _chatFilter);
    }

    /// <summary>
    /// Needs a chatPool. OnFrame calls this only after RefreshState has run and the clan is still
    /// shown.
    /// </summary>
    void FollowChat()
    {
        chatRequestButton.Object.Active = Game.Server.Help.UserRequestsCount == 0;
        _askedNote.Active = !chatRequestButton.Object.Active;

        // A request may become known after its message, and the list asks the filter only when a message comes.
        var (messages, count) = (chatPool!.Messages, 0);
        for (var i = 0; i < messages.Count; i++)
            if (_chatFilter(messages[i]))
                count++;
        // If a request runs out, the filter may pass 11 messages while the list still holds 12;
        // binding again takes the old one away.
        if (count != chatMessages.ItemsCount)
            OnChatFilterChanged(chatFilterDropdown.Value);
        _emptyChat.Active = count == 0;
    }

    /// <summary>
    /// The pool is marked whichever tab is open, but ClanNews only while the chat is in view, so
    /// the tab's counter keeps counting for a player who is looking at the members.
    /// </summary>
    protected override void OnFrameEnd()
    {
        chatPool?.MarkReaded();
        if (chatPool != null && chatTab.IsActive)
            ClanNews.MarkRead();
    }

    void OnChatsubmit(string text)
    {
        if (string.IsNullOrWhiteSpace(text) || chatPool == null)
            return;
        // Emptied before the answer comes, so the player can go on writing. If sending fails, the
        // text is put back in front of what he has typed since, so neither is lost.
        chatInputText.Text = "";
        chatPool.Send(new JObject { ["body"] = text }, null, _ =>
        {
            if (this.Exists())
                chatInputText.Text = text + chatInputText.Text;
        });

        // Enter gives the keyboard back, but who has written a line mostly has another.
        Delay.NextFrame(chatInputText.Focus, this);
    }

    void OnChatRequestClick() => GetInstance<ClanRequestDialog>().Open(this);

    /// <summary>Takes away a filter that would hide the request which the player has just made.</summary>
    public void ShowRequests()
    {
        if (chatFilterDropdown.Value == 2)
            chatFilterDropdown.Value = 0;
    }
}
