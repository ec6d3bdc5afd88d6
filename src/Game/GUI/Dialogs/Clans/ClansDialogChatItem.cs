/*
 * Lays out one chat message in a scrolling list as a notice, a text bubble or a help request.
 * GetSize gives the row's height and Init fills the row; both go by the message type and take the
 * words from GetText, so the height fits what is drawn. The text label serves for measuring as
 * well as for showing, so Init writes a text message into it again whatever GetSize has left
 * there. For a help request Init keeps the request it has looked up, and a tap on the help button
 * pays into that one.
 */
using System.Numerics;
using Newtonsoft.Json.Linq;
using static VazuZududuv.Server;

namespace VazuZududuv;

/// <summary>A line of the chat: what a member says, what he asks for, or a notice of what has happened in the clan.</summary>
public class ClansDialogChatItem : Behaviour, IGuiBehaviour, IOptimizedScrollItem<Behaviour, ChatMessage>, IOptimizedScrollItemDynamicSize<ChatMessage>
{
    const string quoteColor = "feaf23";
    /// <summary>
    /// Init searches the finished text for this exact tag to decide whether the slate is needed, so
    /// coloured words have to be made with it.
    /// </summary>
    const string QuoteTag = $"<color=#{quoteColor}>";
    const string HelpCategory = "ClanHelp";

    /// <summary>From the row's edge to its bubble, and from the bubble's edge to its words.</summary>
    const float Indent = 128, Inset = 26;
    /// <summary>
    /// GetSize wraps the words at WidestText and PlaceBubble limits the bubble by it; were the two
    /// to differ, the measured height would no longer fit the drawn lines.
    /// </summary>
    const float WidestText = 740, RequestWidth = 820;
    const float RequestHeight = 158, NoticeHeight = 48;

    /// <summary>What a bubble has besides its text: the sender's name and the rims.</summary>
    const float AroundText = 64;

    [Field] Image _bubble = null!;
    [Field] Sprite _otherBubble = null!, _ownBubble = null!, _requestBubble = null!;
    [Field] Sprite _otherTail = null!, _ownTail = null!, _requestTail = null!;
    [Field] Label text = null!;
    [Field] SceneObject _sender = null!;
    [Field] Label userName = null!;
    [Field] Label roleText = null!;
    [Field] Color _otherInk, _ownInk;

    /// <summary>Lies under words with a quote in them, whose yellow can't be read on paper.</summary>
    [Field] SceneObject _slate = null!;
    [Field] Color _paperInk, _slateInk;

    [Field] AvatarGui leftAvatar = null!;
    [Field] AvatarGui rightAvatar = null!;
    [Field] Image leftArrowTransform = null!;
    [Field] Image rightArrowTransform = null!;

    [Field] SceneObject _notice = null!;
    [Field] Label _noticeText = null!;

    [Field] SceneObject requestTransform = null!;
    [Field] Label _requestName = null!;
    [Field] ProgressBar requestProgress = null!;
    [Field] EntityImage requestResourceImage = null!;
    [Field] ResourceValueGui requestResourceStorrageCount = null!;
    [Field] TimeGui requestTime = null!;
    [Field] Button helpButton = null!;

    /// <summary>
    /// Filled anew by ShowRequest for each help message, and copied by OnHelpClick before a payment
    /// begins.
    /// </summary>
    HelpRequest helpRequest;

    /// <summary>
    /// GetSize and Init both ask this, so a type added here gets the notice's height and layout
    /// together. It needs its own case in GetText as well, or it is worded like an ordinary
    /// message.
    /// </summary>
    public static bool IsNotice(ChatMessage message) =>
        message.Type is ChatMessageType.ClanEnter or ChatMessageType.ClanLeave or ChatMessageType.ClanRole or ChatMessageType.ClanDelete;

    /// <summary>With colour tags of the game's own, and none of the sender's.</summary>
    public static string GetText(ChatMessage message) => message.Type switch
    {
        ChatMessageType.ClanEnter => Strings.Get("gui/clans/chat/clanenter"),
        ChatMessageType.ClanLeave => Strings.Get("gui/clans/chat/clanleave"),
        ChatMessageType.ClanDelete => Strings.Get("gui/clans/chat/delete"),
        ChatMessageType.ClanRole => Strings.Get("gui/clans/chat/changerole",
            ("role", ClanTexts.Role(Game.Server.Clans.Roles.FirstOrDefault(role => role.ID == Number(message.Data, "new_role")))),
            ("value", RichText.Plain(Word(message.Data?["user"] as JObject, "name")))),
        _ => Strings.CorrectEmoji(Addressee(message) + Quote(message.Text)),
    };

    /// <summary>
    /// Colours the lines that begin with '&gt;' and drops that sign; a '&gt;' further along a line
    /// changes nothing. For example "&gt;hi", newline, "ok" becomes a coloured "hi" and a plain
    /// "ok", each with a newline after it, which is why the callers trim the end.
    /// </summary>
    static string Quote(string text) => !text.Contains('>') ? RichText.Plain(text)
        : string.Concat(text.Split('\n').Select(static line => (line.StartsWith('>') ? Colored(line[1..]) : RichText.Plain(line)) + "\n"));

    /// <summary>
    /// Puts the name of the one replied to before the words, as in "Ann, ". The cached name goes
    /// before the one sent with the message, and a missing or negative id gives no name at all.
    /// </summary>
    static string Addressee(ChatMessage message) =>
        message.Type == ChatMessageType.Reply && message.Data?["payload"] is JObject reply && Number(reply, "replyUserID") is >= 0 and var id
            ? Colored((Game.Server.TryGetUserFromCache(id, out var user) ? user.Name : Word(reply, "replyUserName")) + ", ")
            : "";

    /// <summary>
    /// The words are made plain before the tag is put round them, so the tag can't be closed early
    /// from within.
    /// </summary>
    static string Colored(string text) => $"{QuoteTag}{RichText.Plain(text)}</color>";

    // A message's data is whatever its sender has put there.
    static string Word(JObject? data, string key) => (data?[key] as JValue)?.Value as string ?? "";

    /// <summary>
    /// Gives -1 for missing data, a missing key or anything but a whole number, so callers take a
    /// negative value as absent.
    /// </summary>
    static long Number(JObject? data, string key) => (data?[key] as JValue)?.Value switch { long number => number, int number => number, _ => -1 };

    protected override void OnCreated() => helpButton.Init(OnHelpClick, addDefaultSound: true);

    /// <summary>
    /// Measures with this row's own text label, so a call overwrites the label's words. The width
    /// stays the parent's.
    /// </summary>
    public Vector2 GetSize(ChatMessage item, Vector2 parentSize)
    {
        if (item.Type == ChatMessageType.Help || IsNotice(item))
            return parentSize with { Y = IsNotice(item) ? NoticeHeight : RequestHeight };
        // Quote ends each line with a newline; untrimmed, the last one would add an empty line to
        // the bubble. Init trims in the same way.
        text.Text = GetText(item).TrimEnd();
        // Words that measure to nothing still get one line's height: with a font size of 30 the
        // row is 30 + 64 = 94 high.
        return parentSize with { Y = Math.Max(text.HeightAt(WidestText), text.FontSize) + AroundText };
    }

    public void Init(Behaviour parent, ChatMessage item, int index)
    {
        // A sender who isn't in the cache leaves user null, and his name then falls back to an
        // empty text.
        Game.Server.TryGetUserFromCache(item.UserID, out var user);
        var (isOwn, isNotice, isRequest) = (item.UserID == Game.Server.UserId, IsNotice(item), item.Type == ChatMessageType.Help);
        (_notice.Active, _bubble.Object.Active) = (isNotice, !isNotice);
        leftAvatar.Object.Active = leftArrowTransform.Object.Active = !isNotice && !isOwn;
        rightAvatar.Object.Active = rightArrowTransform.Object.Active = !isNotice && isOwn;
        if (isNotice)
        {
            // The text for a changed role already names the member; the other notices get the name
            // put before them.
            _noticeText.Text = item.Type == ChatMessageType.ClanRole ? GetText(item) : $"{RichText.Plain(user?.Name ?? "")} {GetText(item)}";
            // Words 300 wide give a notice of 300 + 104 = 404, and the widest possible is 740 +
            // 104 = 844.
            _notice.Gui!.SizeDelta = _notice.Gui.SizeDelta with { X = Math.Min(_noticeText.NaturalSize.X, WidestText) + 4 * Inset };
            return;
        }

        (isOwn ? rightAvatar : leftAvatar).Init(user?.Avatar);
        (userName.Text, userName.Color, roleText.Text) = (user?.Name ?? "", isOwn ? _ownInk : _otherInk, ClanTexts.RoleOf(user));
        roleText.Object.Active = roleText.Text.Length > 0;
        (text.Object.Active, requestTransform.Active) = (!isRequest, isRequest);
        // A request's look goes before the side it stands on, so the player's own request has the
        // request sprite too.
        _bubble.Sprite = isRequest ? _requestBubble : isOwn ? _ownBubble : _otherBubble;
        leftArrowTransform.Sprite = rightArrowTransform.Sprite = isRequest ? _requestTail : isOwn ? _ownTail : _otherTail;
        if (isRequest)
            ShowRequest(item.DataID);
        else
            text.Text = GetText(item).TrimEnd();
        // A request doesn't write the text label, which may still hold the words of a former
        // message, so the type has to be asked as well.
        _slate.Active = !isRequest && text.Text.Contains(QuoteTag);
        text.Color = _slate.Active ? _slateInk : _paperInk;
        // Comes last because the width is taken from the labels' natural sizes, which depend on
        // the texts set above.
        PlaceBubble(isOwn, isRequest);
    }

    /// <summary>It is as wide as its words, and stands on its sender's side.</summary>
    void PlaceBubble(bool isOwn, bool isRequest)
    {
        // The bubble has to hold the wider of two things: the words, or the sender's name and role
        // with a gap between them.
        var words = Math.Max(text.NaturalSize.X, userName.NaturalSize.X + roleText.NaturalSize.X + Inset);
        // Words 300.4 wide round up to 301, plus 1 and two insets of 26 make 354. A text bubble
        // ends at 740 + 52 = 792; a request has its fixed width.
        var width = isRequest ? RequestWidth : Math.Min(MathF.Ceiling(words) + 1, WidestText) + 2 * Inset;
        var gui = _bubble.Gui;
        gui.SizeDelta = gui.SizeDelta with { X = width };
        // The player's own bubble is counted back from the row's far edge: in a row 1200 wide, a
        // bubble of 354 gets X = 1200 - 26 - 128 - 354 = 692.
        gui.AnchoredPosition = gui.AnchoredPosition with { X = isOwn ? Object.Gui!.SizeDelta.X - Inset - Indent - width : Indent };

        // The name stands over the words, or over the request's own.
        _sender.Gui!.AnchoredPosition = isRequest ? new Vector2(_requestName.Gui.AnchoredPosition.X, -16) : new Vector2(Inset, -12);
        _sender.Gui.SizeDelta = _sender.Gui.SizeDelta with { X = isRequest ? width / 2 : width - 2 * Inset };
    }

    void ShowRequest(long id)
    {
        if (!Game.Server.Help.TryGetRequest(id, out helpRequest))
        {
            // Init has already switched this block on, so it is hidden again when the request
            // can't be found; the bubble with its sender stays.
            requestTransform.Active = false;
            return;
        }
        _requestName.Text = Strings.Get("gui/clans/chat/needs", ("value", Strings.Name(helpRequest.Resource)));
        requestProgress.SetValues(helpRequest.Received, helpRequest.Count, softText: false, softBar: false);
        requestResourceImage.Init(helpRequest.Resource);
        requestResourceStorrageCount.Initialize(Resource.GetEntity(helpRequest.Resource, init: true));
        requestTime.Init(helpRequest.End, isActive: true);
        // Help is offered only on another member's request, and only while it still lacks
        // something.
        helpButton.Object.Active = helpRequest.UserID != Game.Server.UserId && helpRequest.Received < helpRequest.Count;
    }

    void OnHelpClick()
    {
        // The row may show another message by the time the player has bought what he lacks.
        var request = helpRequest;
        // The amount of 1 is given to the payment, the help and its price, and the three have to
        // agree. The price is worked out when the help is sent, not at the tap.
        CheckedPayment.Pay(HelpCategory, request.Resource, 1, () => ClansDialog.IsRequestValid(request.ID), () =>
            ServerWait.For((done, failed) => Game.Server.Help.Help(request, 1, done, failed, Deal.Price(request.Resource, 1, HelpCategory))));
    }
}
